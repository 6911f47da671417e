/*
 * Fills one row of the mission list from a mission and the player's record of it, and sends a tap
 * up the object tree with that mission. UpdateData has to store a mission before showProgress
 * reads it; a tap before then does nothing.
 */
#include "mission/CMissonNode.h"

#include "data/Mission.h"
#include "net/CResource.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"

#include <algorithm>

namespace {

// Of the bar: with nothing done, and what a done mission adds.
constexpr float MIN_LENGTH = 6, MAX_LENGTH = 292;

} // namespace

void CMissonNode::UpdateData(const ListItem& item) {
    const auto mission = item.as<const CTMission>();
    if (!mission || mission == m_Data) return;
    m_Data = mission;
    parts::setPicture(object(), "content/icon/item",
        CResource::I()->getItemIcon(mission->itemId, mission->itemType, CResource::normal));
    parts::write(object(), "content/num", mission->itemNum);
    parts::write(object(), "content/data/title", mission->name);
    parts::write(object(), "content/data/contents", mission->description);
    showProgress();
}

void CMissonNode::showProgress() {
    const auto record = CSave::I()->GetPlayerMission(m_Data->id);
    const int done = record ? record->progress : 0, needed = m_Data->conditionNum;
    const bool isCleared = record && record->isCleared;
    parts::write(object(), "content/data/achievement", std::to_string(done) + "/" + std::to_string(needed));
    parts::setPicture(object(), "content", isCleared ? Complete : InProgress);
    parts::show(object(), "content/complete", isCleared);
    // Progress below 1 counts as new, and so does a mission without a record.
    parts::show(object(), "content/new", done < 1);
    // Progress 3 of 4 gives 0.75, so the bar is 6 + 219 = 225 wide. Progress beyond the goal stays
    // at 298, and a goal of 0 counts as full instead of being divided by.
    const float rate = needed > 0 ? std::min(float(done) / float(needed), 1.f) : 1;
    parts::setWidth(object(), "content/Gauge/bar", MIN_LENGTH + MAX_LENGTH * rate);
}

void CMissonNode::pushNode() {
    if (m_Data) object().sendUp("SelectListNodeCallback", ListItem(m_Data));
}
