// Brings touches to the objects of the world: units, map icons, the character at home. It lies behind the
// interface as an image that catches what nothing above it takes, and looks through the camera named "Inner
// Camera" for the object there. All LSPREventers on that object are told.
#pragma once

#include "engine/Newest.h"
#include "engine/draw/Camera.h"
#include "engine/touch/PointerTarget.h"

#include <cstdint>

class LInnerTouchManager : public engine::Component, public engine::PressTarget, public engine::DragTarget {
public:
    // The newest one; none for some frames of a scene change.
    static LInnerTouchManager* I() { return engine::Newest<LInnerTouchManager>::get(); }

    // To be called when a scene with a camera of its own has come.
    void ResetInnerCamera();

    // Whether the image takes touches.
    void raycastTargetOn() { setRaycastTarget(true); }
    void raycastTargetOff() { setRaycastTarget(false); }

    // Whether the world shows at that point of the screen, and nothing of the interface lies over it.
    bool isInFront(engine::Vec2 screen) const;

    // From screen pixels to design pixels.
    static engine::Vec3 calcScreen(engine::Vec3 position);

    void created() override;
    void pointerDown(const engine::PointerEvent& event) override;
    void pointerUp(const engine::PointerEvent& event) override;
    void drag(const engine::PointerEvent& event) override;

    REFLECT(LInnerTouchManager)

private:
    engine::Object* objectAt(engine::Vec2 screen) const;
    void leaveSelected(engine::Vec2 position);
    void setRaycastTarget(bool takes);

    engine::Ref<engine::Camera> m_InnerCamera;
    engine::Ref<engine::Object> m_SelectedObject; // pressed last, until it is released or left
    engine::Vec2 m_TouchedPosition;
    double m_lTouchedTime = 0;
    int m_prevTapObject = 0; // the receiver of the last tap, by its instance id
    std::int64_t m_prevTapTime = 0;
};
