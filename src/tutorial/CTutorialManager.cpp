/*
 * Leads through currentProgram step by step. ShowNext() only raises progressNum and asks for
 * SHOW_NEXT; the next frame() clears the old signs in showStep(), and followBox() then asks every
 * frame where the lit box is and lays walls, frame and gesture around it. A tap or a story leads
 * on through the step's callback, or through ShowNext() if it has none. After the last step
 * NEXT_FLG opens the scene "tutorial".
 */
#include "tutorial/CTutorialManager.h"

#include "engine/draw/Canvas.h"
#include "engine/ui/Button.h"
#include "engine/ui/Place.h"
#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

using engine::Rect;
using engine::Vec2;
using engine::Vec3;

namespace {

constexpr float FRAME_MARGIN = 8; // the frame lies around the box
constexpr float FAR = 4000;       // beyond the edges of every screen

// The position is the middle of the wall: a box with its top at 300 gives a TopWall 8000 wide and
// 3700 high around y 2150. A wall with nothing to cover gets size 0, not a negative one.
void cover(engine::Object& wall, float left, float bottom, float right, float top) {
    wall.setSize({std::max(right - left, 0.0f), std::max(top - bottom, 0.0f)});
    wall.setPosition({(left + right) / 2, (bottom + top) / 2, 0});
}

} // namespace

void CTutorialManager::created() {
    currentProgram = createTutorialProgram();
}

void CTutorialManager::frame() {
    Action::frame();
    if (m_Phase == PHASE::SHOW_NEXT) showStep();
    // Not an else, for showStep() may just have set NEXT_FLG. WAIT is set so that the scene is
    // asked for only once.
    if (m_Phase == PHASE::NEXT_FLG) {
        m_Phase = PHASE::WAIT;
        CSceneManager::I()->showScene("tutorial", nullptr);
    } else if (progressNum < currentProgram.size()) {
        followBox(currentProgram[progressNum]);
    }
}

// Two calls before the next frame() skip a step.
void CTutorialManager::ShowNext() {
    ++progressNum;
    m_Phase = PHASE::SHOW_NEXT;
}

void CTutorialManager::showStep() {
    m_Phase = progressNum < currentProgram.size() ? PHASE::WAIT : PHASE::NEXT_FLG;
    // So the next box is placed anew even where it equals the last one.
    shown_.reset();
    stopAction(guideAnimationId);
    Overlay->setActive(false);
    Intercept->setActive(false);
    if (m_Phase == PHASE::WAIT && !currentProgram[progressNum].scenarioId.empty())
        showStory(currentProgram[progressNum]);
}

void CTutorialManager::showStory(const TutorialProgram& step) {
    Intercept->setActive(true); // until the story is there
    // The callback is copied, since step is only a reference and the answer may come later.
    CSceneManager::I()->ShowScenario(step.scenarioId, true, then([this, callback = step.callback] {
        if (!isAlive()) return;
        if (callback)
            callback();
        else
            ShowNext();
    }));
}

// --- the lit box ---

void CTutorialManager::followBox(const TutorialProgram& step) {
    if (!step.box) return;
    const auto box = step.box();
    Intercept->setActive(!box);
    Overlay->setActive(box.has_value());
    if (!box) return;
    const Vec2 from = localPoint(object(), {box->place.x, box->place.y});
    const Vec2 to = localPoint(object(), {box->place.x + box->place.w, box->place.y + box->place.h});
    const Rect place{from.x, from.y, to.x - from.x, to.y - from.y};
    // Else the gesture would begin again every frame and never get far.
    if (shown_ == place) return;
    shown_ = place;
    // A battle that is only watched looks as always.
    Overlay->get<engine::CanvasGroup>()->alpha = step.gesture == TutorialProgram::NONE ? 0.0f : 1.0f;
    placeBox(place);
    OpenButton->setActive(box->button);
    showGesture(step.gesture, place);
}

// The side walls are only as high as the box, so they don't overlap the other two. For a box at
// 100, 200 of size 300 by 100, LeftWall ends at x 100, RightWall begins at 400, and the frame
// reaches from 92, 192 to 408, 308.
void CTutorialManager::placeBox(Rect box) {
    const float right = box.x + box.w, top = box.y + box.h;
    cover(*TopWall, -FAR, top, FAR, FAR);
    cover(*BottomWall, -FAR, -FAR, FAR, box.y);
    cover(*LeftWall, -FAR, box.y, box.x, top);
    cover(*RightWall, right, box.y, FAR, top);
    cover(*OpenButton, box.x, box.y, right, top);
    cover(*Open, box.x - FRAME_MARGIN, box.y - FRAME_MARGIN, right + FRAME_MARGIN, top + FRAME_MARGIN);
}

// The hand comes from the middle of the screen, so that none of it is cut off, and does again and again what
// the player is to do. On a long way an arrow grows with it.
void CTutorialManager::showGesture(TutorialProgram::Gesture gesture, Rect box) {
    stopAction(guideAnimationId);
    const bool isDrag = gesture == TutorialProgram::DRAG_UP || gesture == TutorialProgram::DRAG_DOWN;
    Guide->setActive(gesture != TutorialProgram::NONE);
    Arrow->setActive(isDrag);
    if (gesture == TutorialProgram::NONE) return;

    // If the guide's rect begins at y -360, a tap box with its middle below -180 is pointed at
    // from above. If it is 100 high, the hand then moves from 70 above the middle to 30 above.
    const Vec2 middle = box.center();
    const float side = middle.x > 0 ? -1 : 1;
    const bool fromAbove = !isDrag && middle.y < object().rect().y / 2;
    Guide->setRotation({0, 0, side * (fromAbove ? 155.0f : 25.0f)});
    Guide->setScale({side, 1, 1});

    // The finger comes to a button's edge, and leaves its words free.
    const Vec2 touched = middle + Vec2{0, (fromAbove ? 0.3f : -0.3f) * box.h};
    Vec3 from = touched + Vec2{side * 20, fromAbove ? 40.0f : -40.0f}, to = touched;
    if (isDrag) {
        const bool up = gesture == TutorialProgram::DRAG_UP;
        // A box 100 wide and 500 high gives 200: for DRAG_UP the hand goes from 200 below the
        // middle to 200 above, and the arrow grows to 400.
        const float way = (box.h - box.w) / 2 * (up ? 1.0f : -1.0f);
        from = middle - Vec2{0, way};
        to = middle + Vec2{0, way};
        Arrow->setRotation({0, 0, up ? 0.0f : 180.0f});
        Arrow->setPosition(from);
    }
    const float seconds = isDrag ? 0.8f : 0.4f, width = Arrow->size().x;
    const auto begin = [this, from, width] {
        Guide->setPosition(from);
        Arrow->setSize({width, width});
    };
    begin();
    guideAnimationId = runAction(Vel::Repeat::create(Vel::Sequence::create({
        Vel::Callback::create(this, begin),
        Vel::Spawn::create({Vel::MoveTo::create(Guide, to, seconds),
            Vel::SizeTo::create(Arrow, {width, std::max(box.h - box.w, width)}, seconds)}),
        Vel::Wait::create(0.2f),
    })));
}

// The tap area keeps everything from the button but this one tap.
void CTutorialManager::Tap() {
    if (m_Phase != PHASE::WAIT || progressNum >= currentProgram.size()) return;
    const TutorialProgram& step = currentProgram[progressNum];
    // Asked anew, for the box may have gone or changed since the last frame.
    const auto box = step.box ? step.box() : std::nullopt;
    if (!box || !box->button || !box->button->isInteractable()) return;
    box->button->submit();
    if (step.callback)
        step.callback();
    else
        ShowNext();
}

// --- the end of a stage ---

void CTutorialManager::record(const std::string& lesson) {
    // The program needs a waiting step here, for the answer calls ShowNext() once more: from step
    // 5 to 6 now, and to 7 on NET_OK. Without a step 6 the scene could change before the stage is
    // recorded.
    ShowNext(); // to a step without a sign
    const TUTORIAL_FLAG stage = CSave::I()->GetTutorialFlag();
    CNetwork::I()->RecordTutorialStatus(stage, underLoading(then([this, stage, lesson](int result) {
        if (stage == TUTORIAL_FLAG::GACHA_RESULT) {
            COverlayManager::I()->hideBars(false);
        }
        if (result == NET_OK) return ShowNext();
        CSceneManager::I()->tellAndReturnToTitle(CMSG::T("NETWORK_ERROR_TITLE"),
            CMSG::T("NETWORK_ERROR_MESSAGE", lesson + std::to_string(result)));
    })));
}
