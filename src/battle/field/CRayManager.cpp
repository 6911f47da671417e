/*
 * Collects ray hits during a frame and in lateFrame() calls the callback of a single winner.
 */
#include "battle/field/CRayManager.h"

#include "engine/Object.h"

#include <algorithm>

void CRayManager::created() {
    if (I()) return object().destroy();
    engine::Newest<CRayManager>::set(*this);
}

void CRayManager::AddRayHit(float distance, int priority, onRaycastCB callback, int userParam) {
    m_RayhitList.push_back({distance, priority, std::move(callback), userParam});
}

void CRayManager::lateFrame() {
    // The list is emptied before the callback runs, so a hit added from there waits for the next
    // frame.
    const std::vector<RayHit> hits = std::exchange(m_RayhitList, {});
    const auto winner = std::ranges::max_element(
        hits, {}, [](const RayHit& hit) { return std::pair(hit.priority, -hit.distance); });
    if (winner != hits.end()) winner->callback(winner->userParam);
}
