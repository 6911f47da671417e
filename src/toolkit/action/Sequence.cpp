#include "toolkit/action/Sequence.h"

#include <algorithm>

namespace Vel {

template <class Kind>
static std::shared_ptr<Kind> compose(std::vector<NodeRef> actions) {
    auto made = makeNode<Kind>();
    for (NodeRef& action : actions) made->addAction(std::move(action));
    return made;
}

std::shared_ptr<Sequence> Sequence::create(std::vector<NodeRef> actionArgs) {
    return compose<Sequence>(std::move(actionArgs));
}
std::shared_ptr<Spawn> Spawn::create(std::vector<NodeRef> actionArgs) {
    return compose<Spawn>(std::move(actionArgs));
}

void Composite::addAction(NodeRef action) {
    if (action) m_Targets.push_back(std::move(action));
}

void Composite::start() {
    for (const NodeRef& target : m_Targets) target->Restart();
}

bool Composite::isOnItsWay() const {
    return std::ranges::any_of(m_Targets, &Node::isOnItsWay);
}

void Sequence::start() {
    Composite::start();
    m_nTargetIndex = 0;
}

void Sequence::update(float delta) {
    Node::update(0); // for the start; its own time stands still
    if (m_nTargetIndex == m_Targets.size()) {
        End();
    } else if (m_Targets[m_nTargetIndex]->isEnd()) {
        ++m_nTargetIndex;
    } else {
        m_Targets[m_nTargetIndex]->advance(delta);
    }
}

void Spawn::update(float delta) {
    Node::update(0);
    if (std::ranges::all_of(m_Targets, &Node::isEnd)) return End();
    for (std::size_t i = 0; i < m_Targets.size(); ++i) // a target may add more
        if (!m_Targets[i]->isEnd()) m_Targets[i]->advance(delta);
}

std::shared_ptr<Repeat> Repeat::create(NodeRef node, int count) {
    auto repeat = makeNode<Repeat>();
    repeat->m_Target = std::move(node);
    repeat->m_nRepeatCountMax = count;
    return repeat;
}

void Repeat::update(float delta) {
    if (m_nRepeatCountMax >= 1 && m_nRepeatCount >= m_nRepeatCountMax) {
        End();
    } else if (m_Target->isEnd()) {
        m_Target->Restart();
        ++m_nRepeatCount;
    } else {
        m_Target->advance(delta);
    }
}

} // namespace Vel
