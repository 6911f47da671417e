// How master tables are held, and how they are asked.
//
// Look-ups return plain pointers to rows. They stay valid while the scenes that asked for them live: what a
// later load replaces is kept until the title screen has come round again.
#pragma once

#include "toolkit/OrderedMap.h"

#include <memory>
#include <vector>

template <class Row>
using Rows = std::vector<const Row*>;

// Rows by id, in the order of the table.
//
//     for (const auto& [id, row] : table) ...
//
// Below, all tables with the same type of ids are one dictionary: sixty of them would take long to compile.
template <class Key, class Row>
class Table {
    using Ids = Vel::OrderedMap<Key, const void*>;

public:
    // None when no row has the id.
    const Row* find(typename Ids::Look id) const {
        const auto* row = ids_.find(id);
        return row ? static_cast<const Row*>(*row) : nullptr;
    }
    const Row* last() const {
        return empty() ? nullptr : static_cast<const Row*>(std::prev(ids_.end())->second);
    }
    size_t size() const { return ids_.size(); }
    bool empty() const { return ids_.empty(); }

    // False, and nothing changed, when the id is taken.
    bool add(const Key& id, const Row* row) { return ids_.add(id, row); }
    // Puts the row in the place of the one with that id.
    void set(const Key& id, const Row* row) { ids_.set(id, row); }
    void reserve(size_t count) { ids_.reserve(count); }
    void clear() { ids_.clear(); }

    struct Iterator {
        decltype(std::declval<const Ids&>().begin()) at;
        std::pair<const Key&, const Row*> operator*() const {
            return {at->first, static_cast<const Row*>(at->second)};
        }
        Iterator& operator++() {
            ++at;
            return *this;
        }
        bool operator==(const Iterator&) const = default;
    };
    Iterator begin() const { return {ids_.begin()}; }
    Iterator end() const { return {ids_.end()}; }

private:
    Ids ids_;
};

// The rows that share an id, in the order in which the ids first appear.
template <class Key, class Row>
using Groups = Vel::OrderedMap<Key, Rows<Row>>;

// The same, each group again by a number.
template <class Key, class Row>
using NumberedGroups = Vel::OrderedMap<Key, Table<int, Row>>;

// The first row of a group that passes, or none.
template <class Row, class Test>
const Row* firstOf(const Rows<Row>& rows, Test passes) {
    for (const Row* row : rows)
        if (passes(*row)) return row;
    return nullptr;
}
