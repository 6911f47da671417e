#include "toolkit/action/Action.h"

#include "engine/Log.h"
#include "engine/Time.h"

namespace Vel {

int Action::runAction(NodeRef node) {
    if (!node) return 0;
    const int id = node->getId();
    if (m_actionList) m_actionList->push_back(std::move(node));
    return id;
}

void Action::runActions(const std::vector<NodeRef>& nodes, std::vector<int>& ids) {
    for (const NodeRef& node : nodes)
        if (node) ids.push_back(runAction(node));
}

void Action::stopAction(int nId) {
    if (!m_actionList) return;
    for (const NodeRef& node : *m_actionList)
        if (node->getId() == nId) node->End();
}

void Action::stopAllAction() {
    if (!m_actionList) return;
    for (const NodeRef& node : *m_actionList) node->End();
}

void Action::start() {
    m_actionList.emplace();
}
void Action::frame() {
    UpdateAction(false);
}
void Action::lateFrame() {
    UpdateAction(true);
}
void Action::destroyed() {
    m_actionList.reset();
}

// Backwards, so that nodes which are added on the way wait for the next tick. A node may also destroy this
// runner, and with it the list.
void Action::UpdateAction(bool lateTick) {
    if (!m_actionList) return;
    const float delta = engine::Time::frameStep();
    for (std::size_t i = m_actionList->size(); m_actionList && i-- > 0;) {
        const NodeRef node = (*m_actionList)[i];
        if (node->isLateTick() != lateTick) continue;
        if (node->isEnd()) {
            m_actionList->erase(m_actionList->begin() + static_cast<std::ptrdiff_t>(i));
            continue;
        }
        try {
            node->update(delta);
        } catch (...) { // it is tried again on every tick, but logged once
            if (!node->failed) engine::logCaught("action on " + object().path());
            node->failed = true;
        }
    }
}

} // namespace Vel
