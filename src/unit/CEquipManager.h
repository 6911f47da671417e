// The "equip" screen, where units and equipment grow: a menu, and the panel that each of its entries slides
// in. It also keeps the pieces that the item repository marks for sale, and sells them.
//
// Parameters: "showUnitModel" opens the units at once.
#pragma once

#include "engine/Component.h"
#include "shell/scenes/IInnerManagerReciever.h"
#include "toolkit/OrderedMap.h"
#include "unit/CEquipUI.h"

#include <memory>
#include <string>
#include <vector>

struct CSaveEquip;

class CEquipManager : public engine::Component, public IInnerManagerReciever {
public:
    // None outside of the menu scene.
    static CEquipManager* I();

    // --- the panels: one at a time, a new one each time ---

    // Calls back when it has arrived.
    void ShowUnit(engine::Callback<void()> arrived);
    void ShowEquip();
    void ShowItemList();
    void HideUnit(); // whichever is open

    // --- the sell list ---

    static constexpr int MAX_SELL_NUM = 20;

    // Marks a piece, or takes its mark away. More than fit are passed by.
    void AddSellList(const std::shared_ptr<CSaveEquip>& piece);
    bool IsInSellList(const std::string& equipId) const { return sellList.contains(equipId); }
    int GetListCount() const { return int(sellList.size()); }
    void ResetSellList() { sellList = {}; }
    // Asks the player, and sells all that is marked. The first callback comes when the outcome has been read,
    // the second one when the player declines. The list stays as it is.
    void SellEquip(engine::Callback<void()> sold, engine::Callback<void()> cancelled);

    void onSceneActiveBefore() override { ResetSellList(); }
    void onSceneActiveAfter() override;
    void onSceneDeactiveBefore() override;
    void onSceneDeactiveAfter() override { ResetSellList(); }

    REFLECT(CEquipManager)

private:
    using Pieces = std::vector<std::shared_ptr<CSaveEquip>>;

    void slideIn(engine::Object* panel, engine::Callback<void()> arrived = {});
    void sellMarked(engine::Callback<void()> sold);

    engine::Ref<engine::Object> unit; // the open panel
    engine::Ref<CEquipUI> menu;
    Vel::OrderedMap<std::string, std::shared_ptr<CSaveEquip>> sellList; // by the pieces' ids
};
