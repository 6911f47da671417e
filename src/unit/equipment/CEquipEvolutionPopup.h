// What a piece of equipment needs for its next form: items, money, and other pieces, which the player picks.
#pragma once

#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "shell/dialogs/Popup.h"
#include "shell/lists/ListItem.h"
#include "shell/overlay/CCommonAction.h"
#include "shell/overlay/Panel.h"
#include "unit/growth/Costs.h"

#include <map>

struct CSaveEquip;

inline constexpr Panel GetEquipEvolutionPopup{"unit/equipment/evolution", Panel::MODAL};

class CEquipEvolutionPopup : public Popup {
public:
    using Piece = std::shared_ptr<CSaveEquip>;
    using Decided = engine::Callback<void(std::vector<std::string>)>; // the picked pieces

    // The player can decide only with all materials, and with a piece that has grown as far as it can.
    void SetInformation(Piece equip, Decided decideCallback);

    void Decide();
    void Cancel() { close(); }
    void HideMaterialList(); // without a pick

    CostSlots Items;
    engine::Ref<PriceBar> Money;
    engine::Ref<engine::Button> DecideButton;
    engine::Ref<engine::Text> Warning;
    engine::Ref<CCommonAction> MaterialSelect;
    engine::Ref<engine::Object> place; // in it, for the list
    engine::Template EquipMaterialNode;
    engine::SpritePtr SelectIcon; // for equipment that the tables don't know

    REFLECT(CEquipEvolutionPopup, Items, Money, DecideButton, Warning, MaterialSelect, place,
        EquipMaterialNode, SelectIcon, Decide, Cancel, HideMaterialList)

private:
    void fill();
    void showSlot(int index, const CTMaterial& material);
    bool isPicked(int index) const;
    bool isPickedElsewhere(const CSaveEquip& piece, int index) const;

    void ShowMaterialList(int index, const CTMaterial& material);
    ListItems candidates(int index, const std::string& wanted) const;
    void pick(int index, const std::string& wanted, const CSaveEquip& piece);

    Piece m_equip;
    Decided decided_;
    std::map<int, std::string> materialEquips; // the picked pieces, by their slots
    engine::Ref<engine::Object> EquipSelectList;
};
