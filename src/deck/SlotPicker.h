// Lets the player fill a slot from a list of units or equipment. The header tells what stands in the slot,
// and the back button closes the list. Who is held, in the list or on the page below it, is shown where units
// and equipment grow; from there the player comes back to the same list. Stands beside the PickListPanel.
#pragma once

#include "deck/UnitSlot.h"
#include "shell/lists/IListOwner.h"
#include "shell/lists/PickListPanel.h"
#include "shell/overlay/Panel.h"

struct CTCharacter;
struct GrowthScreen;

inline constexpr Panel GetSlotPicker{"deck/slot_picker", Panel::MAIN, Panel::ACTIVE};

class SlotPicker : public engine::Component, public IListOwner {
public:
    using Slot = std::shared_ptr<const UnitSlot>;

    // Open the list, unless one is open already. It begins with the entry that empties the slot. A guest is
    // offered beside the player's own units.
    void chooseUnit(const Slot& slot, const std::shared_ptr<CSaveCard>& guest = nullptr);
    void chooseEquipment(const Slot& slot); // does nothing for an empty slot

    // Where it grows. Only what the player owns does.
    void ShowCardDetail(const std::shared_ptr<CSaveCard>& card) override;
    void ShowEquipDetail(const std::shared_ptr<CSaveEquip>& piece) override;

    PickListPanel& list() const { return *object().get<PickListPanel>(); }
    // Equipment that was made for another unit is listed, but can't be chosen.
    bool canChoose(const CSaveEquip& piece) const override;

    bool asksBeforeTaking = true;  // before it takes equipment off another unit
    bool marksBeforeAnswer = true; // the list shows that piece as the chosen one then, and keeps it after a No
    engine::Callback<void()> changed, closed;
    engine::Template unitNode, equipNode;

    void destroyed() override;
    REFLECT(SlotPicker, unitNode, equipNode)

private:
    void enter(const Slot& slot);
    void leave(engine::Callback<void()> gone);
    void SelectCard(const ListItem& item);
    void SelectEquip(const ListItem& item);
    void equip(const UnitSlot& slot, const std::string& equipId);
    void tellChange();

    void grow(const GrowthScreen& growth, engine::Callback<void()> reopenList);
    void showOver(const GrowthScreen& growth, engine::Callback<void()> returned);
    engine::Object& page() const;

    Slot slot_;                           // that the list is open for
    const CTCharacter* wearer_ = nullptr; // whom the equipment is for
};
