// The stories are not in the game yet: whoever shows one goes on at once.
#include "shell/scenes/CSceneManager.h"

void CSceneManager::ShowScenario(const Text&, bool, Hidden endCallback) {
    endCallback();
}
