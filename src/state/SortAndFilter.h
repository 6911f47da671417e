// How the unit and equipment lists are ordered and filtered.
#pragma once

#include "data/Filter.h"
#include "state/CLocalSave.h"

#include <algorithm>
#include <cstdint>
#include <memory>
#include <string_view>
#include <tuple>

struct CSaveCard;

// What a row is ordered by.
struct SortKey {
    bool isKnown = false; // rows without master data come first in either order
    int64_t value = 0;
    int displayOrder = 0;
    std::string_view id; // of the row; decides last
};

template <class Row, class KeyOf>
void sortRows(std::vector<std::shared_ptr<Row>>& rows, SORT_ORDER order, KeyOf keyOf) {
    std::vector<std::pair<SortKey, std::shared_ptr<Row>>> keyed;
    keyed.reserve(rows.size());
    for (const auto& row : rows) keyed.emplace_back(keyOf(*row), row);

    std::ranges::stable_sort(keyed, [order](const auto& a, const auto& b) {
        if (!a.first.isKnown || !b.first.isKnown) return a.first.isKnown < b.first.isKnown;
        const auto key = [](const SortKey& of) { return std::tie(of.value, of.displayOrder, of.id); };
        return order == SORT_ORDER::ASCENDING ? key(a.first) < key(b.first) : key(b.first) < key(a.first);
    });
    for (size_t i = 0; i < rows.size(); ++i) rows[i] = std::move(keyed[i].second);
}

// Puts units into the order that the player chose for the unit lists.
void sortCards(std::vector<std::shared_ptr<CSaveCard>>& cards);

// Whether in every group with chosen bits one of them fits.
template <class Category, class Bit, class Fits>
bool passesFilter(const FilterGroups<Category, Bit>& groups, int chosen, Fits fits) {
    if (chosen < 1) return true;
    return std::ranges::all_of(groups, [&](const auto& group) {
        bool isChosen = false;
        for (const Bit bit : group.second) {
            if (!(chosen & int(bit))) continue;
            if (fits(bit)) return true;
            isChosen = true;
        }
        return !isChosen;
    });
}

// How many places the bit stands above the first one of its group.
template <class Bit>
int placeInGroup(Bit bit, Bit first) {
    return std::countr_zero(unsigned(bit)) - std::countr_zero(unsigned(first));
}
