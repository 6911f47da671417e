/*
 * Opens the notice page on commercial law from the shop menu.
 */
#include "shop/CShopMenuUI.h"

#include "shell/scenes/CSceneManager.h"

void CShopMenuUI::ShowCommercialLaw() {
    CSceneManager::I()->ShowNoticePage("Notice/Commercial", "特定商取引法に基づく表記");
}
