// Lets the player fill a slot of a deck from a list of units or equipment. The header tells what stands in
// the slot, and the back button closes the list. Stands beside the PickListPanel.
#pragma once

#include "deck/DeckRules.h"
#include "shell/lists/IListOwner.h"
#include "shell/lists/PickListPanel.h"
#include "shell/overlay/Panel.h"

#include <optional>

struct CTCharacter;

inline constexpr Panel GetSlotPicker{"deck/slot_picker", Panel::MAIN, Panel::ACTIVE};

class SlotPicker : public engine::Component, public IListOwner {
public:
    // Open the list, unless one is open already. It begins with the entry that empties the slot. A guest is
    // offered beside the player's own units.
    void chooseUnit(const DeckSlot& slot, const std::shared_ptr<CSaveCard>& guest = nullptr);
    void chooseEquipment(const DeckSlot& slot); // does nothing for an empty slot

    PickListPanel& list() const { return *object().get<PickListPanel>(); }
    // Equipment that was made for another unit is listed, but can't be chosen.
    bool canChoose(const CSaveEquip& piece) const override;

    bool asksBeforeTaking = true; // before it takes equipment off another unit
    engine::Callback<void()> changed, closed;
    engine::Template unitNode, equipNode;

    void destroyed() override;
    REFLECT(SlotPicker, unitNode, equipNode)

private:
    void enter(const DeckSlot& slot);
    void leave();
    void SelectCard(const ListItem& item);
    void SelectEquip(const ListItem& item);
    void equip(const DeckSlot& slot, const std::string& equipId);
    void tellChange();

    std::optional<DeckSlot> slot_;        // that the list is open for
    const CTCharacter* wearer_ = nullptr; // whom the equipment is for
};
