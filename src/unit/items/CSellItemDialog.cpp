/*
 * Fills the sale dialog with two lists, the pieces that go and the items that come in for them,
 * and keeps the two answers for its buttons. Both lists hold CSellItem and share one node
 * template; the node tells them apart by the numbers in the entry alone.
 */
#include "unit/items/CSellItemDialog.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "net/CResource.h"
#include "shell/overlay/COverlayManager.h"
#include "state/CSaveEquip.h"
#include "toolkit/Parts.h"

#include <algorithm>

std::vector<std::shared_ptr<CSellItem>> saleYield(const std::vector<std::shared_ptr<CSaveEquip>>& pieces) {
    std::vector<std::shared_ptr<CSellItem>> items;
    for (const auto& piece : pieces) {
        const CTEquip* const kind = CData::I()->getEquipData(piece->tid);
        if (!kind) continue;
        // Pieces that yield the same item share an entry: one worth 3 of it and another worth 2
        // give a single entry of 5. A piece of unknown kind adds nothing.
        const auto same =
            std::ranges::find(items, kind->saleItemId, [](const auto& item) { return item->id; });
        if (same != items.end())
            (*same)->num += kind->saleItemNum;
        else
            items.push_back(
                std::make_shared<CSellItem>(CSellItem{ITEM_TYPE::ITEM, kind->saleItemId, kind->saleItemNum}));
    }
    return items;
}

void CSellItemDialog::SetDialog(const std::vector<std::shared_ptr<CSaveEquip>>& pieces,
    engine::Callback<void()> yes, engine::Callback<void()> no) {
    yes_ = std::move(yes);
    no_ = std::move(no);
    ListItems sold;
    // The amount stays 0 for a piece, since its node shows the level instead.
    for (const auto& piece : pieces)
        sold.push_back(std::make_shared<CSellItem>(
            CSellItem{ITEM_TYPE::EQUIPMENT, piece->tid, 0, CData::I()->getEquipLevel(piece.get())}));
    COverlayManager& overlay = *COverlayManager::I();
    for (const auto& [place, items] : {std::pair(sellList, sold), {getList, ListItems(saleYield(pieces))}}) {
        const engine::Vec2 size = place->size();
        engine::Object* const list = overlay.GetCardListView({size, {}, size, {}}, place.get());
        overlay.ShowCardListView(list, itemNode, items, {}, false, false);
    }
}

void CSellItemListNode::UpdateData(const ListItem& item) {
    const auto shown = item.as<CSellItem>();
    if (!shown) return;
    parts::setPicture(
        object(), "icon", CResource::I()->getItemIcon(shown->id, shown->type, CResource::normal));
    // The level goes first, then the amount; with neither above 0 the text is emptied, so nothing
    // stays from an earlier entry.
    parts::write(object(), "num",
        shown->level > 0 ? "Lv." + std::to_string(shown->level)
        : shown->num > 0 ? "x" + std::to_string(shown->num)
                         : "");
}
