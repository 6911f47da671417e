/*
 * Turns the table of units into cards for the picture book and draws them. Entries are built anew
 * on each call, marked as owned by family, then filtered and sorted like the player's cards.
 */
#include "unit/book/BookEntries.h"

#include "data/CData.h"
#include "data/Unit.h"
#include "shell/lists/PickListPanel.h"
#include "state/CSave.h"
#include "state/SortAndFilter.h"

#include <set>

namespace {

CSave::Cards allEntries() {
    // Collects families, not units, so owning an evolved stage uncovers the entry of its family.
    // Cards whose tid has no family are skipped.
    std::set<std::string> owned;
    for (const auto& card : CSave::I()->getCardList().list)
        if (const auto family = CData::I()->GetCid2ByCharacterTid(card->tid)) owned.insert(*family);
    CSave::Cards entries;
    const auto* const units = CData::I()->getCharacterList();
    if (!units) return entries;
    for (const auto& [id, unit] : *units)
        if (unit->isInBook())
            entries.push_back(std::make_shared<CCharacterForPictureBook>(
                *CSaveCard::GetDummy(unit, 0), owned.contains(unit->cId2)));
    return entries;
}

} // namespace

ListItems bookEntries(const std::string& word) {
    CSave::Cards shown = allEntries();
    std::erase_if(shown, [&](const auto& card) { return !card->filter() || !isFound(*card, word); });
    sortCards(shown);
    ListItems entries;
    for (const auto& card : shown)
        entries.push_back(std::static_pointer_cast<CCharacterForPictureBook>(card));
    return entries;
}

std::string countBook() {
    // The total ignores filter and word, as it counts allEntries directly.
    return std::to_string(CSave::I()->GetCardCount()) + "/" + std::to_string(allEntries().size());
}

// Items of another kind are left undrawn.
void CPictureBookListNode::UpdateData(const ListItem& item) {
    if (const auto entry = take<CCharacterForPictureBook>(item))
        draw(*entry, {{"Unowned", !entry->isPossession}});
}
