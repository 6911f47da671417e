// One step of an action: a move, a wait, a call, or steps put together. An Action runs it, tick by tick.
//
// Ticks are promised, since screens time themselves by them. A node that lasts d seconds
//     on its 1st tick    starts, and uses up no time
//     from the 2nd on    goes on by each frame's time, at most to d
//     one tick later     ends: its progress is exactly 1
// and is dropped on the tick after that.
//
// Frames between two ticks (see engine::Time) only carry on what is on its way.
#pragma once

#include "engine/Object.h"
#include "toolkit/Ease.h"

#include <memory>

namespace Vel {

class Node;
using NodeRef = std::shared_ptr<Node>;

class Node {
public:
    virtual ~Node() = default;

    // Makes the node new, with a new id. The object may be none.
    void init(engine::Ref<engine::Object> node, float endTime, Ease ease);

    // One frame of so many seconds.
    void advance(float delta);

    // One tick, or a frame in between. Kinds of nodes call this one first, then use their progress.
    virtual void update(float delta);

    // Started, and with time left: it moves on between ticks too.
    virtual bool isOnItsWay() const { return m_bStart && m_fTime < m_fEndTime; }

    // The first tick: where a node looks at what it is about to change.
    virtual void start() {}

    bool isEnd() const { return m_bEnd; }
    void End();     // at once, without another update
    void Restart(); // from the first tick on, under the same id
    void togglePause() { m_bPause = !m_bPause; }

    int getId() const { return m_nId; } // above 0, and never given twice
    engine::Object* getNode() const { return m_Node.get(); }

    // Late nodes run after all components of the frame.
    bool isLateTick() const { return lateTick; }
    void setLateTick(bool late) { lateTick = late; }

protected:
    float m_fTime = 0; // seconds since the start
    float m_fETime =
        0; // the progress: 0 at the start, 1 at the end, and on its way what the ease makes of it
    float m_fEndTime = 0; // how long it lasts

private:
    friend class Action;

    engine::Ref<engine::Object> m_Node;
    int m_nId = 0;
    Ease m_Ease = Ease::LINEAR;
    bool lateTick = false;
    bool m_bStart = false;
    bool m_bEnd = false;
    bool m_bPause = false;
    bool failed_ = false; // it has thrown once, and that is in the log
};

// A node of a kind, ready to be set up further.
template <class Kind>
std::shared_ptr<Kind> makeNode(engine::Ref<engine::Object> node, float endTime, Ease ease) {
    auto made = std::make_shared<Kind>();
    made->init(std::move(node), endTime, ease);
    return made;
}

// The same for nodes that end by their own rule, not by time.
template <class Kind>
std::shared_ptr<Kind> makeNode(engine::Ref<engine::Object> node = nullptr) {
    return makeNode<Kind>(std::move(node), 1, Ease::LINEAR);
}

} // namespace Vel
