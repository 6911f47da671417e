/*
 * Builds a centred row of dots and moves the lit one along it, choosing each dot's picture anew
 * after every change.
 */
#include "shell/lists/CDotNavigator.h"

#include "engine/draw/Image.h"
#include "shell/overlay/COverlayManager.h"

void CDotNavigator::InitializeNavigation(int current, int count, bool loops) {
    currentPos = current;
    dotNum = count;
    isLoop = loops;
    engine::Object& container = *object().find("Container");
    container.destroyChildren();
    for (int i = 0; i < dotNum; ++i) Dot.make(&container, {25.0f * float(i), 0}, true);
    // Five dots stand at 0 to 100, so the container goes to -50 and the row's middle to 0.
    container.setPosition({-12.5f * float(dotNum - 1), 0});
    light();
}

void CDotNavigator::slide(DOT_DIRECTION direction) {
    currentPos += direction == RIGHT ? 1 : -1;
    if (currentPos >= dotNum) currentPos = 0;
    // Left of the first dot comes the last one in a loop; otherwise the first stays lit.
    if (currentPos < 0) currentPos = isLoop ? dotNum - 1 : 0;
    light();
}

void CDotNavigator::light() {
    int i = 0;
    for (engine::Object* dot : object().find("Container")->children())
        dot->get<engine::Image>()->sprite = i++ == currentPos ? dotOn : dotOff;
}

engine::Object* COverlayManager::InstantiateDotNavigation(engine::Object* parent) {
    return DotNavigationTemplate.make(parent ? parent : Main.get());
}
