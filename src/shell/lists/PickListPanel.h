// A list of units or equipment in which the player picks one: a grid with a count, sort, filter and a search
// by name. What is in it comes from its owner:
//
//     const auto count = [](const ListItems& all) { return std::to_string(all.size()); };
//     panel->show({Listed::UNITS, node, ownUnits, count},
//         then([this](const ListItem& item) { select(item.as<CSaveCard>()); }));
#pragma once

#include "engine/text/Text.h"
#include "engine/ui/InputField.h"
#include "shell/lists/ListDialogs.h"
#include "shell/overlay/COverlayManager.h"

#include <functional>

// The player's own, as sort and filter are set. With a word, those whose name begins with it.
ListItems ownUnits(const std::string& word);
ListItems ownEquipment(const std::string& word);
// The same for one that the player doesn't own: whether the word finds it. No word finds all.
bool isFound(const CSaveCard& card, const std::string& word);

class PickListPanel : public Vel::Action {
public:
    struct Content {
        Listed kind; // for sort and filter
        engine::Template node;
        std::function<ListItems(const std::string& word)> entries; // made anew when anything changes
        std::function<std::string(const ListItems& all)> count;    // the text beside the buttons
        ListItems opening;                                         // what it opens with, where it isn't all
    };
    using Chosen = COverlayManager::ItemCallback;

    // Where the template has it.
    void show(Content content, Chosen chosen);
    // Over what it covers, where it slides up. Nothing else opens until it is closed and has slid away.
    void slideUp(Content content, Chosen chosen);
    void close(engine::Callback<void()> gone = {}); // it slides down, and calls back
    bool isOpen() const { return bool(list_); }

    void fillAnew(); // with all entries, after there are others
    void refresh();  // shows the marks anew
    void endSearch();

    // --- what its buttons do ---

    void Sort();
    void Filter();
    void SwitchSearchBox();
    void Search(const std::string& word);

    engine::Ref<engine::Object> panel, place; // what slides, and where the list goes in it
    engine::Ref<engine::Object> covered;      // by the owner: hidden while the list lies over it
    engine::Ref<engine::Object> nothing;      // a line that stands in for an empty list
    engine::Ref<engine::Object> info, searchBox;
    engine::Ref<engine::Text> count, searchLabel;
    engine::Ref<engine::InputField> input;

    void created() override;

    REFLECT(PickListPanel, panel, place, nothing, info, searchBox, count, searchLabel, input, Sort, Filter,
        SwitchSearchBox, Search)

private:
    void fill(const ListItems& entries);
    void showAll(const ListItems& all);
    void setSearching(bool isOn);

    engine::Ref<engine::Object> list_;
    Content content_;
    Chosen chosen_;
    engine::Vec3 searchPlace_; // of the search box, when it is shown
    bool isSearching_ = false;
};
