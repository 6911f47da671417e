// Shows which pieces of equipment would be sold, and what for.
#pragma once

#include "data/Enums.h"
#include "shell/dialogs/Popup.h"
#include "shell/lists/IListNode.h"
#include "shell/overlay/Panel.h"

struct CSaveEquip;

inline constexpr Panel GetSellItemDialog{"unit/items/sell", Panel::MODAL};

struct CSellItem {
    ITEM_TYPE type;
    std::string id;
    int num;       // 0: it is not told
    int level = 0; // of equipment
};

// What selling the pieces yields, each item once, in the order of the pieces.
std::vector<std::shared_ptr<CSellItem>> saleYield(const std::vector<std::shared_ptr<CSaveEquip>>& pieces);

class CSellItemDialog : public Popup {
public:
    void SetDialog(const std::vector<std::shared_ptr<CSaveEquip>>& pieces, engine::Callback<void()> yes,
        engine::Callback<void()> no);

    void Ok() { closeAnd(yes_); }
    void Cancel() { closeAnd(no_); }

    engine::Ref<engine::Object> sellList, getList;
    engine::Template itemNode;
    REFLECT(CSellItemDialog, sellList, getList, itemNode, Ok, Cancel)

private:
    engine::Callback<void()> yes_, no_;
};

class CSellItemListNode : public engine::Component, public IListNode {
public:
    void UpdateData(const ListItem& item) override;
    REFLECT(CSellItemListNode)
};
