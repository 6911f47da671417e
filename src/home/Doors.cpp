// Players have no profile page yet.
#include "shell/scenes/CSceneManager.h"
#include "toolkit/Log.h"

void CSceneManager::showUserProfileDialog(int) {
    Vel::C::LOG("there is no user profile yet");
}
