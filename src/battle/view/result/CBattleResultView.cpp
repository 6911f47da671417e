/*
 * Fills the result screen from the save, the battle tables and the reply, then plays it as one
 * sequence: stars, rank experience, closing button, notices. setOldPlayerData keeps rank and
 * experience from before the reply, because makeExpAnim runs from them to what the save holds
 * later. setData has to come before ShowResult, which reads the rewards and units, and ShowResult
 * before startAnim, which reads the stars. EndBattleResult hands over to the battle's ending and
 * removes the screen.
 */
#include "battle/view/result/CBattleResultView.h"

#include "battle/CBattleInnerManager.h"
#include "data/Battle.h"
#include "data/CData.h"
#include "data/Event.h"
#include "data/Item.h"
#include "data/Quest.h"
#include "data/TableTexts.h"
#include "engine/ui/Button.h"
#include "net/CResource.h"
#include "shell/dialogs/CArenaRewardPopup.h"
#include "shell/dialogs/Confirm.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/Maths.h"
#include "toolkit/Parts.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

#include <algorithm>

using engine::Object;
using Vel::NodeRef;

namespace {

constexpr float RANK_BAR = 188, UNIT_BAR = 108;
constexpr int REWARD_COLUMNS = 5;
constexpr float REWARD_CELL = 115, REWARD_ROW = 112;

// The table gives the total needed to leave a rank, so rank 5 begins at the entry for 4 and ends
// at the entry for 5.
LevelSpan spanOfRank(int rank) {
    return {CData::I()->getNeedExpNextRankFull(rank - 1), CData::I()->getNeedExpNextRankFull(rank)};
}

LevelSpan spanOfLevel(const CSaveCard& card) {
    // An empty span makes LevelGauge show an empty bar and 0 to go.
    if (card.level >= card.maxLevel) return {}; // its table may go on
    return {CData::I()->getNeedExpNextLevelFull(card.level - 1, card.tid),
        CData::I()->getNeedExpNextLevelFull(card.level, card.tid)};
}

std::string nameOfDifficulty(int difficulty) {
    constexpr const char* names[] = {"", "Normal", "Hard", "Elite", ""};
    // A number outside 0 to 4 would read past the array, so it falls back to 1, Normal.
    return names[difficulty >= 0 && difficulty <= 4 ? difficulty : 1];
}

// How much a campaign raises the units' experience. One for the whole mid map goes before one for the quest,
// and that before one for the battle.
float unitExpFactor(const CTBattleData& battle) {
    const CData& data = *CData::I();
    // The first match ends the search, so campaigns are not multiplied together. A magnitude of
    // 150 gives 1.5, and no match gives 1.
    for (const auto& campaigns : {data.GetCampaignDataByMidmapId(battle.midmapId),
             data.GetCampaignDataByQuestId(battle.questId), data.GetCampaignDataByBattleId(battle.id)})
        for (const CTCampaign* campaign : campaigns)
            if (campaign->type == CAMPAIGN_TYPE::CHARA_EXP) return float(campaign->magnitude) / 100;
    return 1;
}

} // namespace

Object& CBattleResultView::frameObject() const {
    return *object().find("result/bg/frame");
}

LevelGauge CBattleResultView::rankGauge() const {
    return {frameObject().find("rank_bar"), frameObject().find("next_exp"), RANK_BAR};
}

// --- what it is given ---

void CBattleResultView::setOldPlayerData() {
    m_nOldPlayerRank = CSave::I()->getRank();
    m_nOldPlayerExp = CSave::I()->getExp();
}

void CBattleResultView::setData(CBattleResultData data, std::vector<Combatant*> userUnits) {
    m_Data = std::move(data);
    m_UserUnits = std::move(userUnits);
}

// --- filling it ---

void CBattleResultView::ShowResult(
    const std::string& title, const std::string& info, bool star1, bool star2, bool star3, int difficulty) {
    stars_ = {star1, star2, star3};
    const Object& frame = frameObject();
    parts::write(frame, "QuestTitle", title);
    parts::write(frame, "Quest", info);
    parts::write(frame, "Difficulty", nameOfDifficulty(difficulty));
    parts::write(frame, "rank", std::to_string(m_nOldPlayerRank));
    rankGauge().set(spanOfRank(m_nOldPlayerRank), m_nOldPlayerExp);

    const CTBattleData* const battle = CData::I()->getActiveMapBattleData();
    const CTBattleDetail* const detail =
        battle ? CData::I()->GetBattleDetail(battle->id, difficulty) : nullptr;
    // Without an active battle, or without details for this difficulty, the missions, units and
    // gained rank experience are left as they are; the rewards are still filled in.
    if (detail) {
        parts::write(frame, "add_exp", "+" + std::to_string(detail->player_exp));
        const std::string* const missions[] = {&detail->mission1, &detail->mission2, &detail->mission3};
        for (size_t i = 0; i < 3; ++i) {
            const CTQuestMission* const mission = CData::I()->GetQuestMission(*missions[i]);
            parts::write(
                frame, "Mission" + std::to_string(i + 1) + "Title", mission ? mission->description : "???");
        }
        setUnits(*battle, *detail);
    }
    setRewardItems();
    showStepRewards();
}

void CBattleResultView::setUnits(const CTBattleData& battleData, const CTBattleDetail& detail) {
    const float factor = unitExpFactor(battleData);
    const CTMidMapData* const midMap = CData::I()->GetMidMapData(battleData.midmapId);
    int place = 0;
    for (const Combatant* unit : m_UserUnits) {
        const auto card = CSave::I()->getCardData(unit->cardId);
        // The place is counted up only for units that have a card and are not support units, so
        // the rows fill without gaps. A unit for which there is no row is skipped.
        Object* const row =
            card && !unit->supportUnit ? frameObject().find("units/" + std::to_string(++place)) : nullptr;
        if (!row) continue;
        row->setActive(true);
        CResource::I()->getCharaIconSpriteAsync(unit->characterId, row->get<engine::Image>());
        parts::write(*row, "level", std::to_string(card->level));
        // Both parts are rounded down on their own: with 25 from the battle, 5 from the unit and a
        // factor of 1.5 it is 37 + 7 = 44, not 45.
        const int gained =
            Vel::C::floor(float(detail.unit_exp) * factor) + Vel::C::floor(factor * float(unit->addExp));
        parts::write(*row, "add_exp", "+" + std::to_string(gained));
        const LevelSpan level = spanOfLevel(*card);
        LevelGauge(row->find("exp_bar"), row->find("next_exp"), UNIT_BAR).set(level, card->exp);
        if (level.rate(card->exp) == 0) parts::write(*row, "next_exp", "0");
        if (midMap && midMap->isEvent) parts::show(*row, "sp_attack", CSave::I()->IsSpAttackCard(card->tid));
    }
}

void CBattleResultView::setRewardItems() {
    Object& content = *frameObject().find("items/Viewport/Content");
    content.setSize(
        {content.size().x, float(m_Data.rewards.size() / REWARD_COLUMNS) * REWARD_ROW + REWARD_ROW});
    std::int64_t money = 0;
    int place = 0;
    for (const Vel::DataRef& entry : m_Data.rewards) {
        const CTReward* const reward = CData::I()->getRewardData(entry->String("id"));
        // An unknown reward takes no place, so the grid has no hole.
        if (!reward) continue;
        const int campaign = entry->Int("campaign"), event = entry->Int("event");
        // The two bonuses are not combined: a campaign above 100 is used for the count, and the
        // event's only without one.
        const std::int64_t count = raisedCount(reward->num, campaign > 100 ? campaign : event);
        std::string text = std::to_string(count);
        if (campaign > 100) text = campaigned(text);
        text = "x" + text;
        // 150 becomes the factor 1.5, on a line of its own above the count.
        if (event > 100) text = "特効" + Vel::Value(float(event) / 100).text() + "倍\n" + text;
        addRewardCell(place++, *reward, text);
        if (reward->type == ITEM_TYPE::MONEY) money += count;
    }
    parts::write(frameObject(), "add_money", "+" + std::to_string(money));
}

void CBattleResultView::addRewardCell(int place, const CTReward& reward, const std::string& count) {
    // Cells run left to right in rows of five, and y goes down: place 7 is column 2, row 1, so x =
    // 2 * 115 + 56 = 286 and y = -115 - 56 = -171.
    const engine::Vec3 middle{float(place % REWARD_COLUMNS) * REWARD_CELL + 56,
        float(place / REWARD_COLUMNS) * -REWARD_CELL - 56, 0};
    Object* const cell = rewardCell.make(frameObject().find("items/Viewport/Content/parent"), middle, true);
    if (!cell) return;
    cell->setName("item" + reward.id);
    parts::setPicture(*cell, "icon", CResource::I()->getRewardSprite(&reward));
    parts::write(*cell, "icon/Num", count);
    auto& button = *cell->get<engine::Button>();
    button.setInteractable(reward.type == ITEM_TYPE::ITEM || reward.type == ITEM_TYPE::EQUIPMENT);
    // The id is captured by value, so that a later click does not depend on the reward passed in
    // here.
    if (reward.type == ITEM_TYPE::ITEM)
        button.click.add(this, [item = reward.iconId] { CSceneManager::I()->showItemDetailDialog(item); });
}

void CBattleResultView::showStepRewards() {
    CArenaRewardPopup::announce(stepRewardPopup, "イベント達成報酬", m_Data.eventStepReward);
}

// --- its course ---

NodeRef CBattleResultView::makeStarAnim() const {
    // All the stars that were won light up at the same time. With none won the group stays empty.
    auto together = Vel::Spawn::create();
    for (size_t i = 0; i < stars_.size(); ++i) {
        Object* const star = frameObject().find("Star" + std::to_string(i + 1));
        if (!stars_[i] || !star) continue;
        Object* const glow = star->find("on");
        together->addAction(Vel::SetActive::create(star, true));
        together->addAction(Vel::FadeTo::create(glow, 0, 0.3f));
        together->addAction(Vel::ScaleTo::create(glow, {1.5f, 1.5f, 1}, 0.3f, Vel::Ease::QUAD_OUT));
    }
    return together;
}

NodeRef CBattleResultView::makeExpAnim() {
    auto course = Vel::Sequence::create();
    // The target is what the save holds at this moment, so the save has to be up to date before
    // startAnim.
    const int newRank = CSave::I()->getRank(), newExp = CSave::I()->getExp();
    // A lower rank than before leaves the gauge as ShowResult set it, with no run backwards.
    if (newRank < m_nOldPlayerRank) return course;
    const LevelGauge gauge = rankGauge();
    Object* const mark = frameObject().find("level_up02");
    int exp = m_nOldPlayerExp;
    for (int rank = m_nOldPlayerRank; rank < newRank; ++rank) {
        const LevelSpan span = spanOfRank(rank);
        // All full ranks share 0.5 s: from rank 5 to 7 each takes 0.25 s. The flash of 0.3 s after
        // each comes on top.
        const float seconds = 0.5f / float(newRank - m_nOldPlayerRank);
        course->addAction(gauge.run(span, exp, span.end, seconds, Vel::Ease::LINEAR, "##0"));
        // The end of one rank is the beginning of the next, so the bar drops to empty. That has to
        // happen before the next run, whose bar is given only its target.
        course->addAction(Vel::Callback::create(this, [this, gauge, rank] {
            parts::write(frameObject(), "rank", std::to_string(rank + 1));
            gauge.set(spanOfRank(rank + 1), spanOfRank(rank).end);
        }));
        course->addAction(Vel::Spawn::create(
            {Vel::SetActive::create(mark, true), Vel::FadeTo::create(mark->find("on"), 0, 0.3f)}));
        exp = span.end;
    }
    // With no new rank this is the only run, from the old experience; otherwise it begins at the
    // last border passed.
    course->addAction(gauge.run(spanOfRank(newRank), exp, newExp, 0.5f, Vel::Ease::CUBE_OUT));
    return course;
}

// Whether a fragment of a unit was won.
bool CBattleResultView::hasFragment() const {
    return std::ranges::any_of(m_Data.rewards, [](const Vel::DataRef& entry) {
        const CTReward* const reward = CData::I()->getRewardData(entry->String("id"));
        // The param is looked up as an item only for this type; unknown rewards and items count as
        // no fragment.
        if (!reward || reward->type != ITEM_TYPE::ITEM) return false;
        const CTItem* const item = CData::I()->GetItemData(reward->param);
        return item && item->type == ITEM_EFFECT_TYPE::FRAGMENT;
    });
}

void CBattleResultView::showNotice(bool isDue, const std::string& title, const std::string& message) {
    if (isDue) notice(title, message);
}

void CBattleResultView::startAnim(engine::Callback<void()> closable) {
    // makeStarAnim and makeExpAnim are called here, while the course is built, and not when their
    // turn comes. The callbacks read their data only when they run.
    runAction(Vel::Sequence::create({
        Vel::FadeTo::create(&frameObject(), 1, 0.2f),
        makeStarAnim(),
        makeExpAnim(),
        Vel::Wait::create(0.2f),
        Vel::Callback::create(this,
            [this, closable] {
                if (hasFragment())
                    CSceneManager::I()->ShowFunctionalTutorialHelp(
                        FUNCTIONAL_TUTORIAL_FLAG::FRAGMENT_GET, false);
                parts::show(object(), "result/bg/close", true);
                closable();
            }),
        Vel::Wait::create(0.2f),
        Vel::Callback::create(this,
            [this] {
                // The step stays in the course even when nothing is due; showNotice then does
                // nothing, and the waits remain.
                showNotice(m_Data.count > 0, "オプション報酬",
                    "オプション報酬を" + std::to_string(m_Data.count) + "つプレゼントに送付しました");
            }),
        Vel::Wait::create(0.2f),
        Vel::Callback::create(this,
            [this] {
                showNotice(m_Data.isLevelUp, "レベルアップ",
                    "レベルが" + std::to_string(m_Data.rank) + "になりました\r\nAP上限が" +
                        std::to_string(m_Data.stamina) + "になります");
            }),
    }));
}

void CBattleResultView::EndBattleResult() {
    CBattleInnerManager::I()->ending.DecideButtonInResult();
    object().destroy();
}
