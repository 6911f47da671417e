/*
 * Passes both taps straight on to CGachaManager and keeps no state.
 */
#include "gacha/CGachaUI.h"

#include "gacha/CGachaManager.h"

void CGachaUI::ShowCommercial() {
    CGachaManager::I()->ShowCommercial();
}
void CGachaUI::ShowSettlement() {
    CGachaManager::I()->ShowSettlement();
}
