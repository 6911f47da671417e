/*
 * Eases a loading bar towards a percentage while the icon turns in half turns and the dots after
 * the text cycle.
 */
#include "shell/overlay/LoadingView.h"

#include "engine/Time.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Tweens.h"

#include <algorithm>

void LoadingView::startProgress() {
    oldProgress = progress = 0;
    if (loadingBar) loadingBar->setRate(0);
}

void LoadingView::setProgress(float prob) {
    oldProgress = progress;
    progress = prob;
}

void LoadingView::start() {
    const auto halfTurn = [this] { return Vel::RotateBy::create(icon, {0, 180, 0}, 0.5f); };
    runAction(Vel::Repeat::create(Vel::Sequence::create({halfTurn(), halfTurn()})));
}

void LoadingView::frame() {
    Action::frame();
    // At 90 ticks there are three dots, at 120 none again.
    if (const int dots = timer / 30 % 4; dots != oldT) {
        if (loadingText) loadingText->text = "LOADING" + std::string(dots, '.');
        oldT = dots;
    }
    if (oldProgress <= progress) {
        if (loadingBar) loadingBar->setRate(oldProgress / 100);
        // With a step of 0.05, a bar at 0 heading for 100 goes to 20. The clamp keeps a long step
        // from overshooting.
        oldProgress += (progress - oldProgress) * engine::Time::frameStep() * 4;
        oldProgress = std::clamp(oldProgress, 0.0f, progress);
    }
    timer += engine::Time::isTick();
}
