// The editor of the deck screen: a page for each deck of a kind. Tapping a slot opens a list of units or
// equipment to fill it with.
#pragma once

#include "deck/DeckPager.h"
#include "deck/DeckSlot.h"
#include "deck/SlotPicker.h"
#include "shell/overlay/Panel.h"

inline constexpr Panel ShowDeckEditView{"deck/editor", Panel::MAIN, Panel::ACTIVE};

class DeckEditor : public engine::Component {
public:
    void open(DECK_TYPE type);

    void ShowNextDeck() { pager->turn(1); }
    void ShowPreviousDeck() { pager->turn(-1); }
    void SelectUnitFrame(int slot) { picker->chooseUnit(slotAt(slot)); }
    void SelectEquipFrame(int slot) { picker->chooseEquipment(slotAt(slot)); }
    void ShowUnitDetail(int slot) { picker->ShowCardDetail(slotAt(slot)->unit()); }
    void ShowEquipDetail(int slot) { picker->ShowEquipDetail(slotAt(slot)->equipment()); }
    void DismissDeck(); // empties it

    engine::Ref<DeckPager> pager;
    engine::Ref<SlotPicker> picker;
    engine::Template DeckTemplate; // a page

    REFLECT(DeckEditor, pager, picker, DeckTemplate, ShowNextDeck, ShowPreviousDeck, SelectUnitFrame,
        SelectEquipFrame, ShowUnitDetail, ShowEquipDetail, DismissDeck)

private:
    SlotPicker::Slot slotAt(int slot) const {
        return std::make_shared<DeckSlot>(type_, pager->index(), slot);
    }

    DECK_TYPE type_{};
};
