// The list in which the player picks a unit for a slot of a deck, or equipment for the unit there: a grid
// that begins with the entry that empties the slot, with a search by name, sort and filter. It slides up over
// the page below it.
#pragma once

#include "data/Enums.h"
#include "engine/text/Text.h"
#include "engine/ui/InputField.h"
#include "shell/lists/ListDialogs.h"
#include "shell/overlay/COverlayManager.h"

struct CTCharacter;

class PickListPanel : public Vel::Action {
public:
    using Chosen = COverlayManager::ItemCallback;

    // Nothing else opens until the list is closed and has slid away. A guest is listed first.
    void openUnits(Chosen chosen, const std::shared_ptr<CSaveCard>& guest);
    // What fits the unit's kind of weapon. The tutorial offers a single piece, of any kind.
    void openEquipment(const CTCharacter& wearer, Chosen chosen);
    bool isOpen() const { return bool(list_); }
    void close();
    // Shows the marks anew, after the deck has changed.
    void refresh();

    // Equipment that was made for another unit is listed, but can't be chosen.
    bool canChoose(const CSaveEquip& piece) const;

    // --- what its buttons do ---

    void Sort();
    void Filter();
    void SwitchSearchBox();
    void Search(const std::string& word); // names that begin with it; all without a word

    engine::Ref<engine::Object> panel, place; // what slides, and where the list goes in it
    engine::Ref<engine::Object> covered;      // by the owner: hidden while the list lies over it
    engine::Ref<engine::Object> info, searchBox;
    engine::Ref<engine::Text> count;
    engine::Ref<engine::InputField> input;
    engine::Template cardNode, equipNode;

    void created() override { Action::start(); } // it may slide in at once
    void start() override {}

    REFLECT(PickListPanel, panel, place, info, searchBox, count, input, cardNode, equipNode, Sort, Filter,
        SwitchSearchBox, Search)

private:
    void open(Chosen chosen, const ListItems& entries);
    void show(const ListItems& entries);
    void showWithCount(const ListItems& entries);
    void fillAnew();
    ListItems entries(const std::string& word) const;
    ListItems units(const std::string& word) const;
    ListItems equipment(const std::string& word) const;

    engine::Ref<engine::Object> list_;
    Chosen chosen_;
    Listed listed_ = Listed::UNITS;
    bool isSearching_ = false;
    // Of the unit that is being equipped: its kind of weapon, and its family.
    EQUIP_TYPE weapon_{};
    std::string character_;
};
