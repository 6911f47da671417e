#include "toolkit/action/Node.h"

#include "engine/Time.h"
#include "engine/draw/Arrivals.h"

#include <algorithm>

namespace Vel {

void Node::init(engine::Ref<engine::Object> node, float endTime, Ease ease) {
    static int NODE_ID = 0;
    m_nId = ++NODE_ID;
    m_Node = std::move(node);
    m_fEndTime = endTime;
    m_Ease = ease;
    lateTick = false;
    Restart();
}

void Node::advance(float delta) {
    if (engine::Time::isTick() || isOnItsWay()) update(delta);
}

void Node::update(float delta) {
    if (!m_bStart) {
        start();
        m_bStart = true;
        return;
    }
    if (m_fTime >= m_fEndTime) {
        End();
        m_fETime = 1;
        return;
    }
    if (m_bPause || (m_Node && !engine::Arrivals::isSeen(*m_Node))) return;
    m_fTime = std::min(m_fTime + delta, m_fEndTime);
    m_fETime = ActionEase::EaseFunc(m_Ease, m_fTime, m_fEndTime);
}

void Node::End() {
    m_bEnd = true;
    m_fTime = m_fEndTime;
}

void Node::Restart() {
    m_bStart = m_bEnd = m_bPause = false;
    m_fTime = m_fETime = 0;
}

} // namespace Vel
