// What is not in the game yet: whoever opens it goes on without.
#include "unit/CEquipManager.h"

engine::Object* CEquipManager::makeEquipPanel() {
    return nullptr;
}
