// What is not in the game yet: whoever opens it goes on without.
#include "shell/scenes/CSceneManager.h"
#include "toolkit/Log.h"
#include "unit/CEquipManager.h"
#include "unit/CUnitModel.h"

void CSceneManager::ShowItemPackReceiveResult(const Text& itemPackId, const Text&, Hidden) {
    Vel::C::LOG("received the item pack " + itemPackId);
}

engine::Object* CEquipManager::makeEquipPanel() {
    return nullptr;
}

engine::Object* CEquipManager::makeItemPanel() {
    return nullptr;
}

void CEquipManager::askToSell(const Pieces&, engine::Callback<void()>, engine::Callback<void()> no) {
    no();
}
