/*
 * Turns a card's prizes into rows for a list, and fills one row at a time. A heading travels as a
 * CTScratchInfo of type NONE with its text in id, so UpdateData can tell it from a prize by type
 * alone.
 */
#include "gacha/scratch/CScratchItemListNode.h"

#include "data/Item.h"
#include "net/CResource.h"
#include "toolkit/Parts.h"

std::string prizeText(const CTScratchInfo& prize, const std::string& separator) {
    return nameOf(prize.type, prize.itemId) + separator + std::to_string(prize.num) + "個";
}

ListItems rewardRows(const Rows<CTScratchInfo>& prizes) {
    Vel::OrderedMap<int, Rows<CTScratchInfo>> sheets;
    for (const CTScratchInfo* prize : prizes) sheets[prize->page].push_back(prize);

    ListItems rows;
    for (const auto& [page, ofPage] : sheets) {
        if (sheets.size() > 1) {
            // The last sheet is known by its number, which works while pages count from 1 without
            // gaps. Pages 1 to 3 give "1枚目報酬", "2枚目報酬" and "3枚目以降報酬". A card with one page gets no
            // heading.
            const char* const ending = size_t(page) == sheets.size() ? "枚目以降報酬" : "枚目報酬";
            rows.push_back(std::make_shared<const CTScratchInfo>(
                CTScratchInfo{.id = std::to_string(page) + ending, .type = ITEM_TYPE::NONE}));
        }
        rows.insert(rows.end(), ofPage.begin(), ofPage.end());
    }
    return rows;
}

void CScratchItemListNode::UpdateData(const ListItem& item) {
    const auto row = item.as<const CTScratchInfo>();
    if (!row) return;
    const bool isHeading = row->type == ITEM_TYPE::NONE;
    parts::show(object(), "title", isHeading);
    parts::show(object(), "prize", !isHeading);
    // The text of a heading is its id; the parts of a prize stay hidden and unfilled.
    if (isHeading) return parts::write(object(), "title", row->id);
    parts::show(object(), "prize/JackPot", row->jackpot);
    parts::setPicture(object(), "prize/item", CResource::I()->getReceivedIcon(row->itemId, row->type));
    parts::write(object(), "prize/desc", prizeText(*row, "x"));
}
