#include "battle/field/CRayManager.h"

#include "battle/rules/ToCome.h"

CRayManager* CRayManager::I() {
    toCome();
    return {};
}

void CRayManager::AddRayHit(float, int, onRaycastCB, int) {
    toCome();
}

void CRayManager::created() {
    toCome();
}

void CRayManager::lateFrame() {
    toCome();
}
