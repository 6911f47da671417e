/*
 * Runs a stack of sub-screens and keeps the back button and the title picture in step with it.
 * Entering pushes a level with its callback. Back pops the top level and then runs that callback,
 * which may push another, and only afterwards settles button and title from what the stack holds.
 * The button and the title each keep the id of their last animation, so that a new one can stop
 * it.
 */
#include "shell/scenes/CGlobalNavigation.h"

#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "net/CResource.h"
#include "shell/overlay/CCommonAction.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

#include <utility>

using engine::Vec3;

namespace {

constexpr Vec3 BUTTON_IN{-320, -950}, BUTTON_OUT{-450, -950};
constexpr Vec3 TITLE_IN{0, 0}, TITLE_OUT{0, 300};

// The button stays in the lower left corner of screens that are wider or taller than the design.
Vec3 atCorner(Vec3 place) {
    // With a spare of 100 by 40, the place {-320, -950} becomes {-370, -990}.
    const engine::Vec2 spare = engine::Canvas::spare();
    return place - Vec3{spare.x / 2, spare.y};
}

} // namespace

void CGlobalNavigation::created() {
    engine::Newest<CGlobalNavigation>::set(*this);
}

void CGlobalNavigation::StackCallback(engine::Callback<void()> backCallback, TITLE title, std::string id) {
    if (title == gacha) return;
    // Only the step from an empty stack slides the button in; deeper levels find it there.
    if (stack_.empty()) slideBackButton(true);
    stack_.push_back({std::move(backCallback), title, std::move(id)});
    ChangeTitle();
}

void CGlobalNavigation::OpenPanel(CCommonAction& panel, TITLE title, engine::Callback<void()> gone) {
    panel.Show(CCommonAction::RIGHT);
    const auto leave = [panel = engine::Ref(&panel), gone] {
        if (!panel) return;
        panel->Hide(CCommonAction::RIGHT, panel->then([panel, gone] {
            if (panel) panel->object().destroy();
            gone();
        }));
    };
    StackCallback(panel.then(leave), title);
}

void CGlobalNavigation::OpenScreenOver(
    engine::Object& opener, engine::Object* screen, TITLE title, engine::Callback<void()> returned) {
    if (!screen) return;
    opener.setActive(false);
    const auto leave = [opener = engine::Ref(&opener), screen = engine::Ref(screen), returned] {
        if (screen) screen->destroy();
        // The screen is destroyed even when its opener is gone, but the callback runs only if
        // there is an opener to return to.
        if (!opener) return;
        opener->setActive(true);
        returned();
    };
    StackCallback({engine::nobody, leave}, title);
}

void CGlobalNavigation::Back() {
    if (!stack_.empty()) {
        // Taken off before the call, so that a sub-screen entered by the callback lands on what is
        // left and is not popped in place of this one. The move keeps the callback alive while it
        // runs.
        const Level left = std::move(stack_.back());
        stack_.pop_back();
        left.back(); // may enter another one
    }
    // Tested after the callback, since a level entered there still needs the button.
    if (stack_.empty()) slideBackButton(false);
    ChangeTitle();
}

void CGlobalNavigation::BackTo(size_t levels) {
    // The number of calls is fixed at the start: from three levels to one makes two calls, and if
    // the second callback enters a level, two are left.
    for (size_t left = stack_.size(); left > levels; --left) Back(); // one may enter another, which stays
}

void CGlobalNavigation::Pop() {
    if (stack_.empty()) return;
    stack_.pop_back();
    ChangeTitle();
}

void CGlobalNavigation::ResetStackCallback() {
    stack_.clear();
    // Must come before the placing below, or a slide still running would go on moving the button.
    stopAction(backButtonAnimationId);
    BackButton->setActive(false);
    BackButton->setPosition(atCorner(BUTTON_OUT));
    ChangeTitle();
}

void CGlobalNavigation::slideBackButton(bool in) {
    stopAction(backButtonAnimationId);
    // The player may give the window another shape while the button is there.
    const auto followCorner = [this, corner = atCorner({})]() mutable {
        // Adds only the change of the corner since the last call. If the spare width grows by 100,
        // the button moves 50 to the left.
        const Vec3 before = std::exchange(corner, atCorner({}));
        BackButton->setPosition(BackButton->position() + corner - before);
    };
    backButtonAnimationId = runAction(Vel::Sequence::create({Vel::SetActive::create(BackButton, true),
        Vel::MoveTo::create(BackButton, atCorner(in ? BUTTON_IN : BUTTON_OUT), 0.5f, Vel::Ease::QUAD_INOUT),
        in ? Vel::NodeRef(Vel::Repeat::create(Vel::Callback::create(this, followCorner)))
           : Vel::NodeRef(Vel::SetActive::create(BackButton, false))}));
}

engine::SpritePtr CGlobalNavigation::topTitle() const {
    if (stack_.empty()) return nullptr;
    const Level& top = stack_.back();
    // A title beyond the end of the list gives no picture, and ChangeTitle then slides the title
    // out.
    if (top.title != none) return size_t(top.title) < titles.size() ? titles[top.title] : nullptr;
    return top.id == "0" || !CResource::I() ? nullptr : CResource::I()->GetGlobalTitleSPrite(top.id);
}

void CGlobalNavigation::ChangeTitle() {
    const engine::SpritePtr title = topTitle();
    // Without a new title the old picture stays, so that it can be seen sliding out.
    if (title) TitleObject->get<engine::Image>()->sprite = title;
    SetActiveTitle(title != nullptr, true);
}

void CGlobalNavigation::SetActiveTitle(bool show, bool animation) {
    const Vec3 target = show ? TITLE_IN : TITLE_OUT;
    stopAction(animationId);
    if (!animation) {
        TitleObject->setActive(show);
        return TitleObject->setPosition(target);
    }
    TitleObject->setActive(true);
    animationId = runAction(
        Vel::MoveTo::create(TitleObject, target, 0.5f, show ? Vel::Ease::CUBE_OUT : Vel::Ease::CUBE_IN));
}
