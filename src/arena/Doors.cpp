// The arena is not in the game yet: its dialogs don't open.
#include "shell/scenes/CSceneManager.h"
#include "toolkit/Log.h"

engine::Object* CSceneManager::showArenaRankingDialog() {
    Vel::C::LOG("there is no arena ranking yet");
    return nullptr;
}

engine::Object* CSceneManager::showArenaChallengeRightsDialog() {
    Vel::C::LOG("there are no challenge rights yet");
    return nullptr;
}
