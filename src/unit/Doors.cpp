// What is in an item pack can't be shown yet.
#include "shell/scenes/CSceneManager.h"
#include "toolkit/Log.h"

void CSceneManager::ShowItemPackReceiveResult(const Text& itemPackId, const Text&, Hidden) {
    Vel::C::LOG("received the item pack " + itemPackId);
}
