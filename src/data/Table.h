// How master tables are held, and how they are asked.
//
// Look-ups answer plain pointers to rows. They stay valid while the scenes that asked for them live: what a
// later load replaces is kept until the title screen has come round again.
#pragma once

#include "toolkit/OrderedMap.h"

#include <memory>
#include <vector>

template <class Row>
using Rows = std::vector<const Row*>;

// Rows by id, in the order of the table.
template <class Key, class Row>
using Table = Vel::OrderedMap<Key, const Row*>;

// The rows that share an id, in the order in which the ids first appear.
template <class Key, class Row>
using Groups = Vel::OrderedMap<Key, Rows<Row>>;

// The same, each group again by a number.
template <class Key, class Row>
using NumberedGroups = Vel::OrderedMap<Key, Table<int, Row>>;

// A table in the store: none until it is loaded.
template <class Index>
struct Held {
    std::shared_ptr<Index> index;
    std::vector<std::shared_ptr<const void>> rows; // the memory behind the index

    explicit operator bool() const { return index != nullptr; }
    const Index* get() const { return index.get(); }

    // What stands under the key; an empty value (none, no rows) when nothing does.
    template <class Key>
    const auto& find(const Key& key) const {
        static const std::remove_cvref_t<decltype(index->begin()->second)> none{};
        const auto* found = index ? index->find(key) : nullptr;
        return found ? *found : none;
    }

    // The rows that pass, in the order of the table.
    template <class Test>
    auto select(Test passes) const {
        std::vector<std::remove_cvref_t<decltype(index->begin()->second)>> rows;
        if (index)
            for (const auto& [id, row] : *index)
                if (passes(*row)) rows.push_back(row);
        return rows;
    }

    // The first row that passes, or none.
    template <class Test>
    auto first(Test passes) const {
        std::remove_cvref_t<decltype(index->begin()->second)> none{};
        if (index)
            for (const auto& [id, row] : *index)
                if (passes(*row)) return row;
        return none;
    }
};

// The same on the rows of a group.
template <class Row, class Test>
const Row* firstOf(const Rows<Row>& rows, Test passes) {
    for (const Row* row : rows)
        if (passes(*row)) return row;
    return nullptr;
}
