/*
 * Fills the rows of the reward list, one kind for steps reached by points and one for places in
 * the ranking. Both take a pointer to a step and leave the row as it is if the item is something
 * else.
 */
#include "arena/CArenaRewardNode.h"

#include "arena/ArenaStanding.h"
#include "arena/StepRewards.h"
#include "data/CData.h"
#include "toolkit/Format.h"
#include "toolkit/Parts.h"

void CArenaRewardNode::UpdateData(const ListItem& item) {
    const auto step = item.as<const CTStepRewardChild>();
    if (!step) return;
    parts::write(object(), "needPoint", Vel::grouped(step->min));
    parts::show(object(), "clear", isReceived(*step, CData::I()->getArenaCategory()));
    showRewards(object(), *step);
}

void CRankingArenaRewardNode::UpdateData(const ListItem& item) {
    const auto step = item.as<const CTStepRewardChild>();
    if (!step) return;
    const std::vector<int>& borders = CData::I()->getArenaRankPointList();
    // A negative idx becomes a huge size_t, so it fails the same check as one past the end and
    // shows "--".
    const size_t index = size_t(step->idx);
    parts::write(object(), "rank", rankRange(*step));
    parts::write(
        object(), "needPoint", (index < borders.size() ? std::to_string(borders[index]) : "--") + "pt");
    // A range without a lower end has no last place to name, so the text is emptied.
    parts::write(object(), "pointRank", isOpenBelow(*step) ? "" : std::to_string(step->max) + "位の");
    showRewards(object(), *step);
}
