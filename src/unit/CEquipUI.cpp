/*
 * Slides the menu in and out and opens its entries through CEquipManager, stacking BackToMenu for
 * a panel so that the way back closes it and shows the menu again.
 */
#include "unit/CEquipUI.h"

#include "data/CData.h"
#include "shell/effects/TouchBlock.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"
#include "unit/CEquipManager.h"

using Title = CGlobalNavigation::TITLE;

void CEquipUI::showEquipUI() {
    object().setActive(true);
    parts::show(Menu->object(), "List/1/upgrade", CSave::I()->canUpgradeUnit());
    Menu->Show(CCommonAction::RIGHT);
}

void CEquipUI::ExitMenu() {
    Menu->Hide(CCommonAction::LEFT, then([block = std::make_shared<TouchBlock>()] { block->end(); }));
}

void CEquipUI::BackToMenu() {
    showEquipUI();
    CEquipManager::I()->HideUnit();
}

// --- its entries ---

void CEquipUI::enter(Title title) {
    CGlobalNavigation::I()->StackCallback(then([this] { BackToMenu(); }), title);
}

void CEquipUI::ShowUnit() {
    // The menu leaves when the panel has arrived, since loading and building come first; the way
    // back is stacked without waiting.
    CEquipManager::I()->ShowUnit(then([this] { ExitMenu(); }));
    enter(Title::enhance);
}

void CEquipUI::ShowEquip() {
    CData::I()->LoadEquipEvolution(then([this] {
        // The player may have left during the load, and then neither a panel nor a way back may be
        // added.
        if (!isRunning()) return;
        CEquipManager::I()->ShowEquip();
        ExitMenu();
        enter(Title::equip_enhance);
    }));
}

void CEquipUI::ShowItemList() {
    CEquipManager::I()->ShowItemList();
    ExitMenu();
    enter(Title::item_repository);
}

void CEquipUI::ShowItemShop() {
    CSceneManager::I()->GlobalAction(GLOBAL_ACTION::SHOP, "");
}
