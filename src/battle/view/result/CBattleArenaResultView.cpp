/*
 * Shows the result of an arena battle and counts the points up from the old state to the new one.
 * storeOldData() takes the old figures from the save and setData() keeps the reply; both have to
 * come before start(), which shows the result. The old values are written first, then a single
 * sequence runs the counters and the floor's bar, announces the rewards and at last shows the
 * button to go on.
 */
#include "battle/view/result/CBattleArenaResultView.h"

#include "battle/CBattleInnerManager.h"
#include "data/Arena.h"
#include "data/CData.h"
#include "shell/dialogs/CArenaRewardPopup.h"
#include "shell/effects/CAudio.h"
#include "state/CSave.h"
#include "toolkit/DataStore.h"
#include "toolkit/Format.h"
#include "toolkit/Parts.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

using engine::Object;
using Vel::NodeRef;

namespace {

constexpr float FLOOR_BAR = 452;
constexpr const char* GROUPED = "#,0";

// A floor reaches from the points it needs itself to those the next floor needs.
LevelSpan spanOfFloor(int floor) {
    return {CData::I()->getArenaFloorExp(1, floor), CData::I()->getArenaFloorExp(1, floor + 1)};
}

} // namespace

Object& CBattleArenaResultView::frameObject() const {
    return *object().find("frame");
}

LevelGauge CBattleArenaResultView::floorGauge() const {
    return {frameObject().find("total_point/bar"), frameObject().find("next_point"), FLOOR_BAR};
}

// To be called while the save still holds the state before the battle, or the counters would start
// where they end. Without a record the members keep their values.
void CBattleArenaResultView::storeOldData(const std::string& arenaId) {
    m_strArenaId = arenaId;
    const auto record = CSave::I()->getArenaDetail(arenaId);
    if (!record) return;
    m_nOldAllPoint = record->point_all;
    m_nOldFloor = record->step;
    m_nOldSequence = record->win_sequence;
    m_nOldPeriodPoint = record->point;
}

void CBattleArenaResultView::setData(Vel::DataRef reply, const std::vector<Combatant*>&) {
    m_Data = std::move(reply);
}

void CBattleArenaResultView::start() {
    // Everything is hidden first: showBanner() brings back the pair that fits the outcome, and the
    // button returns at the end of the sequence in ShowResult().
    for (const char* part : {"next_button", "win", "win2", "lose", "lose2"})
        parts::show(object(), part, false);
    if (m_Data) ShowResult();
}

void CBattleArenaResultView::ShowResult() {
    if (!loseFlag) CAudio::I()->playBGM(Audio::BGM::TITLE, false); // calm, until the player leaves
    showBanner();
    showPoints();
    // makePointAnim() is called while this sequence is being built, so the gauge is set to its old
    // state at once and stands there during the first half second. The button comes last, so that
    // the player cannot go on before the points have been counted.
    runAction(Vel::Sequence::create({
        Vel::Wait::create(0.5f),
        makePointAnim(),
        Vel::Callback::create(this, [this] { showRewardPopup(); }),
        Vel::SetActive::create(object().find("next_button"), true),
    }));
}

// The banner, and a ghost of it that flies towards the player.
void CBattleArenaResultView::showBanner() {
    const std::string name = loseFlag ? "lose" : "win";
    parts::show(object(), name, true);
    parts::show(object(), name + "2", true);
    // The picture without the "2" is the one that grows and fades within a quarter of a second;
    // the one with the "2" stays.
    Object* const ghost = object().find(name);
    runAction(Vel::Spawn::create({
        Vel::Sequence::create({Vel::ScaleTo::create(ghost, {1.1f, 1.1f, 1}, 0.15f, Vel::Ease::CUBE_OUT),
            Vel::ScaleTo::create(ghost, {1, 1, 1}, 0.15f, Vel::Ease::QUART_IN)}),
        Vel::FadeTo::create(ghost, 0, 0.25f),
        Vel::ScaleTo::create(ghost, {3, 3, 3}, 0.25f),
    }));
}

void CBattleArenaResultView::showPoints() {
    const Vel::DataStore& reply = *m_Data;
    const Object& frame = frameObject();
    showBonus("victory", !loseFlag, "sequenceBonus");
    showBonus("campaign", reply.contains("campaignBonus"), "campaignBonus");
    // A winner's ticket counts from 100, so a missing key or exactly 100 hides the row. For the
    // loser's ticket below, 0 does the same.
    showBonus("ticket", !loseFlag && reply.Int("arenaTicketBonus", 100) != 100, "arenaTicketBonus");
    showBonus("ticket2", loseFlag && reply.Int("arenaLoseTicketBonus") != 0, "arenaLoseTicketBonus");

    const int sequence = reply.Int("sequence");
    // No wins in a row leave the text empty, 1 gives "1勝中" and 3 gives "3連勝中".
    parts::write(frame, "consecutive_victories",
        sequence == 0 ? "" : std::to_string(sequence) + (sequence == 1 ? "勝中" : "連勝中"));
    const std::string rule = reply.String("specialRule");
    parts::show(frame, "rule_label", !rule.empty());
    parts::write(frame, "special_rule", rule);
    parts::write(frame, "floor", std::to_string(m_nOldFloor));
    // The points of this battle are final here, while the period and the total start with the old
    // values that makePointAnim() counts up from. The first pair is spelled out so that the type
    // of the others can be deduced.
    for (const auto& [part, points] :
        {std::pair("nowPoint/point/getpt_value", reply.Int("point")), {"nowPoint/sum", reply.Int("sumPoint")},
            {"period_point/getpt_value", m_nOldPeriodPoint}, {"total_point/num", m_nOldAllPoint}})
        parts::write(frame, part, Vel::formatNumber(points, GROUPED));
}

void CBattleArenaResultView::showBonus(const char* row, bool isShown, const char* key) {
    // The row "ticket2" names its number like that of "ticket": the path is
    // "nowPoint/ticket2/ticket_value".
    const std::string name = row, value = name == "ticket2" ? "ticket" : name;
    parts::show(frameObject(), "nowPoint/" + name, isShown);
    parts::show(frameObject(), "point_title/" + name, isShown);
    parts::write(
        frameObject(), "nowPoint/" + name + "/" + value + "_value", std::to_string(m_Data->Int(key)));
}

// --- the way up ---

NodeRef CBattleArenaResultView::makePointAnim() {
    const CTArenaData* const arena = CData::I()->getArenaData(m_strArenaId);
    const auto count = [this](const char* part, int from, int to) {
        return Vel::NumberTo::create(frameObject().find(part), from, to, 0.3f, GROUPED);
    };
    // An arena without a record has no top floor, so the bar then treats each floor as having
    // another above it.
    return Vel::Spawn::create({
        makeFloorAnim(arena ? arena->max_height : std::numeric_limits<int>::max()),
        count("total_point/num", m_nOldAllPoint, m_Data->Int("allPoint")),
        count("period_point/getpt_value", m_nOldPeriodPoint, m_Data->Int("periodPoint")),
    });
}

NodeRef CBattleArenaResultView::makeFloorAnim(int topFloor) {
    const int floor = m_Data->Int("floor"), points = m_Data->Int("allPoint");
    const LevelGauge gauge = floorGauge();
    const LevelSpan old = spanOfFloor(m_nOldFloor), reached = spanOfFloor(floor);
    const bool isTop = floor >= topFloor;
    // At the top with no floor gained there is nothing left to fill: the bar is full, 0 points are
    // missing, and no movement is returned.
    if (floor <= m_nOldFloor && isTop) {
        parts::write(frameObject(), "next_point", "0");
        gauge.setBar(1);
        return {};
    }
    gauge.set(old, m_nOldAllPoint, GROUPED);
    if (floor <= m_nOldFloor) return gauge.run(old, m_nOldAllPoint, points, 0.3f);
    // Say floor 3 spans 1000 to 1500 points and floor 4 spans 1500 to 2100, and the total goes
    // from 1400 to 1700. The bar runs to 1500, the text changes to 4, and the bar starts empty and
    // runs to 1700, a third of the way. Both halves take 0.15 seconds, as long together as the
    // counters. If several floors are gained, those in between are skipped.
    return Vel::Sequence::create({
        gauge.run(old, m_nOldAllPoint, old.end, 0.15f),
        Vel::Callback::create(this,
            [this, gauge, floor, isTop] {
                parts::write(frameObject(), "floor", std::to_string(floor));
                if (!isTop) gauge.setBar(0);
            }),
        isTop ? nullptr : gauge.run(reached, reached.begin, points, 0.15f),
    });
}

void CBattleArenaResultView::showRewardPopup() {
    const CTArenaData* const arena = CData::I()->getArenaData(m_strArenaId);
    // A reply without a list of rewards opens no popup. If the arena has no record, its name is
    // left empty.
    if (const auto rewards = m_Data->List<Vel::Value>("arenaRewards"))
        CArenaRewardPopup::announce(rewardPopup, arena ? arena->name : "", *rewards);
}

void CBattleArenaResultView::EndBattleResult() {
    CBattleInnerManager::I()->ending.DecideButtonInResult();
    object().destroy();
}
