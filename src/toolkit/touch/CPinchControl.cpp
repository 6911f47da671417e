/*
 * Compares the distance between two touches with that of the frame before and reports the
 * difference: from 200 to 230 it reports 30. A lastDistance of 0 means there was no pair, so the
 * first frame with two fingers only measures.
 */
#include "toolkit/touch/CPinchControl.h"

#include "engine/touch/Input.h"

void CPinchControl::SetCallback(engine::Living* owner, std::function<void(float)> callback) {
    onPinchedCallback.clear();
    onPinchedCallback.add(owner, std::move(callback));
}

void CPinchControl::frame() {
    if (!Pinchable || onPinchedCallback.empty()) return;
    const auto& touches = engine::Input::touches();
    const float before = lastDistance;
    lastDistance = touches.size() == 2 ? (touches[0].position - touches[1].position).length() : 0;
    if (touches.size() == 2 && before != 0) onPinchedCallback(lastDistance - before);
}
