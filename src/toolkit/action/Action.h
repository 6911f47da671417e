// The component that runs nodes, and the base of most screens and managers.
//
//     runAction(Vel::Sequence::create({
//         Vel::MoveTo::create(&object(), {0, 100}, 0.3f, Vel::Ease::QUAD_OUT),
//         Vel::Callback::create(this, [this] { showList(); }),
//     }));
#pragma once

#include "engine/Component.h"
#include "toolkit/action/Node.h"

#include <vector>

namespace Vel {

using BaseBehaviour = engine::Component;

class Action : public BaseBehaviour {
public:
    // Runs a node from the next tick on and returns its id; 0 for none. While the object is inactive, or has
    // not had its first frame yet, the node waits.
    int runAction(NodeRef node);
    // The same for a list; the ids are added to those given.
    void runActions(const std::vector<NodeRef>& nodes, std::vector<int>& ids);

    // Ends a node where it stands: what it was moving stays half-way. Nodes inside of others are not looked
    // for.
    void stopAction(int nId);
    void stopAllAction();

    // --- touch, in design pixels from the lower left ---

    // Follows the first finger or the mouse, and pinches, while CTouchManager lets runners do so.
    bool USE_TOUCH = false;

    virtual void onDrag(engine::Vec2 /*position*/, engine::Vec2 /*move*/) {}
    virtual void onDown(engine::Vec2 /*position*/) {}
    virtual void onUp(engine::Vec2 /*position*/) {}
    virtual void onTap(engine::Vec2 /*position*/) {} // after the up, when it was short and in one place
    // The change is a tenth of what the fingers came closer, in screen pixels.
    virtual void onPinch(engine::Vec2 /*center*/, float /*changeDistance*/) {}

    // From a point of the screen to the design, which is fitted into its middle. Beside the design it goes
    // on.
    static engine::Vec2 touch_position(engine::Vec2 screen);

    // Subclasses that have these of their own call them first.
    void frame() override;
    void lateFrame() override;
    void destroyed() override;

    REFLECT(Action)

protected:
    // For runners that follow touches whatever the switches say; to be called once in each frame.
    void updateTouches();

    // Below 0 they get none. Of all pinches in a frame only the one with the highest priority is told.
    int PinchPriority = -1, DragPriority = -1;

private:
    void UpdateAction(bool lateTick);
    void updatePinch();
    void SingleTouch();

    std::vector<NodeRef> m_actionList;

    engine::Vec2 mouseTouchedPos_{-1, -1}, mouseMovingPos_{-1, -1};
    double mouseHeldFrom_ = 0;
    bool mouseTouched_ = false;
    float interval = 0;      // between two fingers, in screen pixels
    bool isPinched_ = false; // until all fingers are lifted
};

} // namespace Vel
