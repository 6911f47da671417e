// The guide of the first-play tutorial: it lies over a screen and leads through the steps of the player's
// stage. When no step is left, the scene "tutorial" begins the next stage. The steps stand in Programs.cpp.
//
// Screens show it with COverlayManager::ShowTutorialUI(). It goes with them.
#pragma once

#include "toolkit/action/Action.h"
#include "tutorial/TutorialProgram.h"

#include <vector>

class CTutorialManager : public Vel::Action {
public:
    void ShowNext(); // the next step; the battle calls it too
    void Tap();      // on the lit button

    engine::Ref<engine::Object> Overlay;                                  // all signs of a step
    engine::Ref<engine::Object> TopWall, RightWall, BottomWall, LeftWall; // around the lit box
    engine::Ref<engine::Object> Open, OpenButton; // its frame, and what takes its taps
    engine::Ref<engine::Object> Guide, Arrow;     // the hand, and its way
    engine::Ref<engine::Object> Intercept;        // takes all touches while there is nothing to touch yet

    void created() override;
    void frame() override;

    REFLECT(CTutorialManager, Overlay, TopWall, RightWall, BottomWall, LeftWall, Open, OpenButton, Guide,
        Arrow, Intercept, ShowNext, Tap)

private:
    using Program = std::vector<TutorialProgram>;

    // Defined in Programs.cpp.
    Program createTutorialProgram();
    Program firstBattle();
    Program deckLesson();
    Program secondBattle();
    Program wayToGacha();
    Program firstDraw();
    Program drawResult();

    void showStep();
    void showStory(const TutorialProgram& step);
    void followBox(const TutorialProgram& step);
    void placeBox(engine::Rect box);
    void showGesture(TutorialProgram::Gesture gesture, engine::Rect box);
    void record(const std::string& lesson); // that the stage is over

    Program currentProgram;
    size_t progressNum = 0;
    enum class PHASE { SHOW_NEXT, WAIT, NEXT_FLG } m_Phase = PHASE::SHOW_NEXT;
    int guideAnimationId = 0;
    std::optional<engine::Rect> shown_; // the box, in the guide's own space
};
