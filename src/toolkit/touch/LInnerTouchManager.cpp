/*
 * Finds the world object under a touch through the inner camera and passes the touch to the
 * LSPREventers on it. A press picks m_SelectedObject, a drag tells of moves and leaves that object
 * once the finger is off it, and the release decides between tap, double tap and neither. For this
 * the press and the last tap are remembered between events.
 */
#include "toolkit/touch/LInnerTouchManager.h"

#include "engine/draw/Arrivals.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/Screen.h"
#include "engine/touch/BoxCollider.h"
#include "engine/touch/Input.h"
#include "toolkit/Clock.h"
#include "toolkit/Log.h"
#include "toolkit/touch/LSPREventer.h"

using engine::Object;
using engine::PointerEvent;
using engine::Vec2;

namespace {

constexpr std::int64_t TOUCH_TAP_TIME_MS = 200;
constexpr std::int64_t TOUCH_DOUBLE_TAP_MS = 200; // from the first tap to the second release
// In design pixels, for both places compared have gone through calcScreen.
constexpr float TOUCH_TAP_DISTANCE = 40;

// What one of them does may destroy the others.
template <class Call>
void forEachReceiver(const Object& object, Call&& call) {
    for (LSPREventer* receiver : object.all<LSPREventer>())
        if (receiver->isAlive()) call(*receiver);
}

} // namespace

void LInnerTouchManager::created() {
    engine::Newest<LInnerTouchManager>::set(*this);
    ResetInnerCamera();
}

// If no such object is found, the camera known so far stays in use.
void LInnerTouchManager::ResetInnerCamera() {
    if (const Object* found = Object::findAnywhere("Inner Camera"))
        m_InnerCamera = found->get<engine::Camera>();
    m_SelectedObject = nullptr;
}

void LInnerTouchManager::setRaycastTarget(bool takes) {
    if (auto* image = object().get<engine::Image>()) image->takesPointer = takes;
}

bool LInnerTouchManager::isInFront(Vec2 screen) const {
    const auto graphics = engine::Screen::graphicsAt(screen);
    return !graphics.empty() && &graphics.front()->object() == &object();
}

engine::Vec3 LInnerTouchManager::calcScreen(engine::Vec3 position) {
    return Vel::Action::touch_position(position.xy());
}

Object* LInnerTouchManager::objectAt(Vec2 screen) const {
    if (!m_InnerCamera) return nullptr;
    const auto* hit = engine::BoxCollider::at(m_InnerCamera->toWorld(screen));
    return hit && engine::Arrivals::isSeen(hit->object()) ? &hit->object() : nullptr;
}

void LInnerTouchManager::pointerDown(const PointerEvent& event) {
    Object* hit = objectAt(event.position);
    if (!hit) return;
    const Vec2 position = calcScreen(event.position).xy();
    // The press is noted only inside the loop, so an object without receivers is not selected.
    // Here interact is not asked.
    forEachReceiver(*hit, [&](LSPREventer& receiver) {
        receiver.onSPRDown(position);
        m_SelectedObject = hit;
        m_lTouchedTime = event.pressTime;
        m_TouchedPosition = position;
    });
}

// Moves go to whatever lies under the finger, pressed or not, and only then is the pressed object
// left. On a screen twice as high as the design, a movement of 10 pixels is told as 20.
void LInnerTouchManager::drag(const PointerEvent& event) {
    if (!m_InnerCamera) return;
    const Vec2 position = calcScreen(event.position).xy();
    // Larger on larger screens; flicks are measured by it.
    const Vec2 move = event.movement * (engine::Screen::size().y / engine::Canvas::design.y);
    Object* hit = objectAt(event.position);
    if (hit)
        forEachReceiver(*hit, [&](LSPREventer& receiver) {
            if (receiver.interact) receiver.onSPRMove(position, move);
        });
    if (m_SelectedObject && m_SelectedObject != hit) leaveSelected(position);
}

void LInnerTouchManager::leaveSelected(Vec2 position) {
    forEachReceiver(*m_SelectedObject, [&](LSPREventer& receiver) {
        if (!receiver.interact) return;
        receiver.onSPRUp(position);
        m_SelectedObject = nullptr;
    });
}

void LInnerTouchManager::pointerUp(const PointerEvent& event) {
    Object* hit = objectAt(event.position);
    const Vec2 position = calcScreen(event.position).xy();
    if (m_SelectedObject && m_SelectedObject != hit)
        leaveSelected(position); // it moved away below the finger
    if (!hit) return;
    const bool isNear = (position - m_TouchedPosition).length() <= TOUCH_TAP_DISTANCE;
    // Both times are in seconds. 0.2004 rounds to 200 ms and is still short enough for a tap.
    const std::int64_t held = std::lround((engine::Input::pointer().liftTime - m_lTouchedTime) * 1000);
    const std::int64_t now = Vel::C::UnixTime();
    forEachReceiver(*hit, [&](LSPREventer& receiver) {
        if (!receiver.interact) return;
        receiver.onSPRUp(position);
        m_SelectedObject = nullptr;
        if (!isNear) return;
        const bool isSoon = std::abs(now - m_prevTapTime) <= TOUCH_DOUBLE_TAP_MS; // the clock may be set back
        // After a tap at 1000 ms, a near release on the same receiver at 1150 is a double tap, and
        // one at 1250 is judged as a new tap.
        if (isSoon && m_prevTapObject == receiver.instanceId()) {
            Vel::C::LOG("DoubleTap");
            receiver.onSPRDoubleTap(position);
            // So a third quick release can only be a single tap again.
            m_prevTapObject = 0;
        } else if (held <= TOUCH_TAP_TIME_MS) {
            receiver.onSPRTap(position);
            m_prevTapObject = receiver.instanceId();
            m_prevTapTime = now;
        }
    });
}
