// Hands on the drags and pinches that runners (see Vel::Action) have noticed in a frame, and says whether
// runners may follow touches at all.
#pragma once

#include "engine/Callback.h"
#include "engine/Component.h"
#include "engine/Math.h"

#include <vector>

class CTouchManager : public engine::Component {
public:
    // Outlives every scene; none before it woke.
    static CTouchManager* I();

    void enableTouchEvent(bool enable) { m_bCanTouchEvent = enable; }
    void disableInnetwork(bool enable) { m_bDisableInNetwork = enable; }
    bool isEnableTouchEvent() const { return m_bCanTouchEvent && !m_bDisableInNetwork; }

    // They are called back after the frame hooks: every drag, but only the pinch of the highest priority.
    using onDragCB = engine::Callback<void(engine::Vec2 position, engine::Vec2 move)>;
    using onPinchCB = engine::Callback<void(engine::Vec2 center, float changeDistance)>;
    void AddDrag(onDragCB callback, engine::Vec2 pos, engine::Vec2 move, int priority);
    void AddPinch(onPinchCB callback, engine::Vec2 center, float distance, int priority);

    void created() override;
    void lateFrame() override;
    REFLECT(CTouchManager)

private:
    struct Pinch {
        float distance;
        engine::Vec2 center;
        int priority;
        onPinchCB callback;
    };
    struct Drag {
        engine::Vec2 move, pos;
        int priority; // not looked at: all drags are told
        onDragCB callback;
    };
    std::vector<Pinch> m_PinchList;
    std::vector<Drag> m_DragList;
    bool m_bCanTouchEvent = false, m_bDisableInNetwork = false;
};
