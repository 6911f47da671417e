#include "shop/CShopMenuManager.h"

#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/CInnerManager.h"

namespace {

engine::Ref<CShopMenuManager> newestShopMenu;

} // namespace

CShopMenuManager* CShopMenuManager::I() {
    return newestShopMenu.get();
}

void CShopMenuManager::created() {
    Action::created();
    newestShopMenu = this;
}

void CShopMenuManager::onSceneActiveAfter() {
    CGlobalNavigation::I()->StackCallback(
        then([] { CInnerManager::OpenScreen("home"); }), CGlobalNavigation::battle_select);
}
