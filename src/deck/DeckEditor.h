// The editor of the deck screen: a page for each deck of a kind. Tapping a slot opens a list of units or
// equipment to fill it with.
#pragma once

#include "deck/DeckPager.h"
#include "deck/DeckRules.h"
#include "deck/PickListPanel.h"
#include "shell/lists/IListOwner.h"

class DeckEditor : public engine::Component, public IListOwner {
public:
    void open(DECK_TYPE type);

    void ShowNextDeck() { turn(1); }
    void ShowPreviousDeck() { turn(-1); }
    void SelectUnitFrame(int slot);
    void SelectEquipFrame(int slot);
    void DismissDeck(); // empties it

    bool canChoose(const CSaveEquip& piece) const override { return pickList().canChoose(piece); }

    engine::Ref<DeckPager> pager;
    engine::Template DeckTemplate; // a page

    REFLECT(DeckEditor, pager, DeckTemplate, ShowNextDeck, ShowPreviousDeck, SelectUnitFrame,
        SelectEquipFrame, DismissDeck)

private:
    PickListPanel& pickList() const { return *object().get<PickListPanel>(); }
    void turn(int step);
    void redraw();

    DeckSlot slot(int index) const { return {type_, pager->index(), index}; } // of the deck in view
    void enterList(int slot);
    void leaveList();
    void SelectCard(const ListItem& item);
    void SelectEquip(const ListItem& item);
    void askToTake(const DeckSlot& slot, const std::string& equipId); // off another unit

    DECK_TYPE type_{};
    std::optional<int> selectedSlot_; // that the list is open for
};
