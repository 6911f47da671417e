// A scroll view in which a button can still be held: a finger that rests after moving a little counts as a
// long press.
#pragma once

#include "engine/ui/ScrollView.h"

class CScrollRectEx : public engine::ScrollView {
public:
    void dragBegin(const engine::PointerEvent& event) override;
    void drag(const engine::PointerEvent& event) override;
    void dragEnd(const engine::PointerEvent& event) override;
    void frame() override;
    REFLECT(CScrollRectEx)

private:
    engine::Ref<engine::Object> clickedObject; // none when nothing is being timed
    engine::Vec2 startPos, nowPos;             // in screen pixels
    double pressedAt_ = 0;
};
