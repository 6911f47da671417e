/*
 * Brings up the options when their scene becomes active, and stacks the way back home.
 */
#include "option/COptionManager.h"

#include "option/COptionUI.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/CInnerManager.h"

void COptionManager::onSceneActiveAfter() {
    GetOptionUI();
    CGlobalNavigation::I()->StackCallback(
        then([] { CInnerManager::OpenScreen("home"); }), CGlobalNavigation::menu);
}
