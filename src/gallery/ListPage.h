// A page with a list of the player's units or equipment: resources/scenes/lists.json.
#pragma once

#include "engine/scene/Template.h"
#include "engine/text/Text.h"
#include "shell/lists/IListNode.h"
#include "shell/lists/IListOwner.h"

class ListPage : public engine::Component, public IListOwner {
public:
    engine::Template node;
    bool arms = false;   // equipment, not units
    bool wanted = false; // also the units that the player only holds fragments of
    bool rows = false;   // a list of rows, not a grid

    engine::Ref<engine::Text> count, chosen;
    engine::Ref<engine::Object> rarity; // where the stars of the chosen one go

    void shown() override;
    void Sort();
    void Filter();
    void GoToEnd(); // rows only

    void ShowCardDetail(const std::shared_ptr<CSaveCard>& card) override;
    void ShowEquipDetail(const std::shared_ptr<CSaveEquip>& piece) override;
    // The pieces that are made for one unit are none of the deck's.
    bool canChoose(const CSaveEquip& piece) const override;

    REFLECT(ListPage, node, arms, wanted, rows, count, chosen, rarity, Sort, Filter, GoToEnd)

private:
    ListItems items() const;
    void fill();
    void choose(const ListItem& item);
    void show(const std::string& text);

    engine::Ref<engine::Object> list_;
};

// A unit on a row.
class UnitRow : public engine::Component, public IListNode {
public:
    void UpdateData(const ListItem& item) override;
    void Choose() { object().sendUp("SelectListNodeCallback", item_); }
    REFLECT(UnitRow, Choose)

private:
    ListItem item_;
};
