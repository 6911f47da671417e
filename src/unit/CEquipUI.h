// The menu of the "equip" screen.
#pragma once

#include "engine/Component.h"
#include "shell/overlay/CCommonAction.h"
#include "shell/overlay/Panel.h"
#include "shell/scenes/CGlobalNavigation.h"

inline constexpr Panel GetEquipMenu{"unit/menu"};

class CEquipUI : public engine::Component {
public:
    void showEquipUI(); // it slides in
    void ExitMenu();
    // From one of its panels, which goes.
    void BackToMenu();

    void ShowUnit();
    void ShowEquip();
    void ShowItemList();
    void ShowItemShop();

    engine::Ref<CCommonAction> Menu;
    REFLECT(CEquipUI, Menu, ShowUnit, ShowEquip, ShowItemList, ShowItemShop)

private:
    void enter(CGlobalNavigation::TITLE title);
};
