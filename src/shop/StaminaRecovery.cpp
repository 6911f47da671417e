// There is nothing yet that gives stamina back: the player hears that it is short.
#include "shell/scenes/CSceneManager.h"
#include "toolkit/CMSG.h"
#include "toolkit/Log.h"

void CSceneManager::showStaminaRecoverDialog() {
    showSingleDialog(CMSG::T("STAMINA_SHORT_TITLE"), CMSG::T("STAMINA_SHORT_MESSAGE"), {});
}

void CSceneManager::showArenaStaminaRecoverDialog() {
    Vel::C::LOG("nothing gives arena stamina back yet");
}
