/*
 * Registers itself as the newest instance when created, and on entering stacks a way back that
 * opens the home page.
 */
#include "shop/CShopMenuManager.h"

#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/CInnerManager.h"

void CShopMenuManager::created() {
    engine::Newest<CShopMenuManager>::set(*this);
}

void CShopMenuManager::onSceneActiveAfter() {
    CGlobalNavigation::I()->StackCallback(
        then([] { CInnerManager::OpenScreen("home"); }), CGlobalNavigation::battle_select);
}
