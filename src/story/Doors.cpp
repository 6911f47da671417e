// The stories and the pages of help are not in the game yet: whoever shows one goes on at once.
#include "shell/scenes/CSceneManager.h"

void CSceneManager::ShowScenario(const Text&, bool, Hidden endCallback) {
    endCallback();
}

void CSceneManager::ShowFunctionalTutorialHelp(FUNCTIONAL_TUTORIAL_FLAG, bool) {}
