/*
 * Draws a quest's icon from the player's records, and can be run again to bring it up to date.
 * SetMidmapIcon leads the work: it sets the title and the look for events, then opens or locks a
 * gauge for each of three difficulties. showRate fills the open ones, and showNext starts or ends
 * the movement of the mark.
 */
#include "quest/map/QuestIcon.h"

#include "data/CData.h"
#include "data/Quest.h"
#include "engine/draw/SpriteRenderer.h"
#include "net/CResource.h"
#include "quest/map/QuestMissions.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

using engine::Object;

namespace {

constexpr float EVENT_SCALE = 0.9f, EVENT_RISE = 0.1f;

void setSprite(const Object& whole, std::string_view part, engine::SpritePtr sprite) {
    whole.find(part)->get<engine::SpriteRenderer>()->sprite = std::move(sprite);
}

} // namespace

void QuestIcon::SetMidmapIcon(const std::string& questId) {
    const CTQuestData* quest = CData::I()->GetQuestData(questId);
    if (!quest) return object().setActive(false);
    const bool isNew = m_questId == "0";
    m_questId = questId; // which may be this very text

    Title->get<engine::SpriteRenderer>()->sprite = CResource::I()->getQuestIconTitleSprite(questId);
    const CTMidMapData* midmap = CData::I()->GetMidMapData(quest->midMapId);
    if (midmap && midmap->isEvent) {
        Piece->setActive(false);
        object().setScale({EVENT_SCALE, EVENT_SCALE, EVENT_SCALE});
        // Unlike the scale, the rise adds to what is there, so only the first call may apply it: a
        // height of 2 becomes 2.1 and is still 2.1 after UpdateIcon.
        if (isNew) object().setPosition(object().position() + engine::Vec3(0, EVENT_RISE, 0));
    }

    bool isNext = false;
    for (const int difficulty : {1, 2, 3}) {
        Object& gauge = *Progress->child(difficulty - 1);
        const auto progress = CSave::I()->GetQuestProgress(questId, difficulty);
        parts::show(gauge, "locked", !progress);
        parts::show(gauge, "perf", progress != nullptr);
        if (!progress) continue;
        isNext = difficulty == int(QUEST_DIFFICULTY::NORMAL) && !progress->clear;
        showRate(gauge, difficulty);
    }
    showNext(isNext);
}

void QuestIcon::showRate(Object& gauge, int difficulty) {
    // Cut off, not rounded: a share of 0.416 gives 41, and 0.999 gives 99, so an unfinished quest
    // doesn't pass for complete.
    const int rate = int(QuestMissions::of(m_questId, difficulty).share() * 100);
    if (rate >= 100) {
        const engine::SpritePtr complete[] = {
            ProgressNormalComplete, ProgressHardComplete, ProgressExtraComplete};
        gauge.get<engine::SpriteRenderer>()->sprite = complete[difficulty - 1];
        // SetMidmapIcon has just shown the digits, which give way to the complete picture.
        return parts::show(gauge, "perf", false);
    }
    // Below 10 the tens stay blank: 8 shows as 8, not 08.
    setSprite(gauge, "perf/tens", rate < 10 ? nullptr : Numbers[size_t(rate / 10)]);
    setSprite(gauge, "perf/ones", Numbers[size_t(rate % 10)]);
}

void QuestIcon::showNext(bool isNext) {
    Object* const mark = object().find("Next");
    // A repeated update would otherwise start a second loop beside the first.
    stopAction(newIconAnimId);
    if (isNext)
        newIconAnimId = runAction(Vel::Repeat::create(
            Vel::Sequence::create({Vel::MoveTo::create(mark, {1.47f, 0, -1}, 0.2f), Vel::Wait::create(0.1f),
                Vel::MoveTo::create(mark, {1.47f, -0.2f, -1}, 0.2f), Vel::Wait::create(1)})));
    parts::show(*Piece, "next", isNext);
    mark->setActive(isNext);
}
