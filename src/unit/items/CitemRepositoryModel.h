// All that the player keeps: equipment, and items by what they are for. Equipment can be marked here and
// sold; the marks themselves, and the sale, are the affair of CEquipManager.
#pragma once

#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "shell/lists/IListOwner.h"
#include "shell/overlay/CCommonAction.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/overlay/Panel.h"

struct CSaveItem;

inline constexpr Panel GetitemRepositoryObject{"unit/items/repository"};

class CitemRepositoryModel : public CCommonAction, public IListOwner {
public:
    // --- its tabs ---

    void showEquipList(); // with all tabs as the player's state is now
    void showMaterialList() { showItems(1, materialList); }
    void showFragmentList() { showItems(2, fragmentList); }
    void showMedalList() { showItems(3, medalList); }
    void showOthersList() { showItems(4, othersList); }

    // --- selling ---

    void SwitchSellMode();
    void ResetSellList();
    void ShowSellConfirm();

    SELL_MODE sellMode() const override { return currentMode; }
    bool isInSellList(const CSaveEquip& piece) const override;
    void ShowEquipDetail(const std::shared_ptr<CSaveEquip>& piece) override;

    engine::Template itemNodeTemplate, EquipNodeTemplate;
    std::vector<engine::Ref<engine::Object>> tabs; // the child "on" marks the one that is shown
    engine::Ref<engine::Object> itemSelect;        // where the list goes
    engine::Ref<engine::Object> SaleMenu, modeButton;
    engine::Ref<engine::Text> sellCount;
    engine::Ref<engine::Button> sellButton;
    REFLECT(CitemRepositoryModel, itemNodeTemplate, EquipNodeTemplate, tabs, itemSelect, SaleMenu, modeButton,
        sellCount, sellButton, showEquipList, showMaterialList, showFragmentList, showMedalList,
        showOthersList, SwitchSellMode, ResetSellList, ShowSellConfirm)

private:
    using Items = std::vector<std::shared_ptr<CSaveItem>>;

    void sortItems();
    void showItems(int tab, const Items& items);
    void showTab(int tab, const engine::Template& node, const ListItems& content,
        COverlayManager::ItemCallback chosen);
    void setMode(SELL_MODE mode);
    void showSellList();
    void SelectEquip(const std::shared_ptr<CSaveEquip>& piece);

    Items materialList, fragmentList, medalList, othersList;
    engine::Ref<engine::Object> showingItemList;
    SELL_MODE currentMode = SELL_MODE::LIST;
};
