// The player's records of one kind: as they arrived, and by their ids.
#pragma once

#include "toolkit/OrderedMap.h"

#include <memory>
#include <vector>

namespace detail {

template <class Field>
struct FieldOf;
template <class Class, class Type>
struct FieldOf<Type Class::*> {
    using type = Type;
};

// For each key a dictionary inside the one before, with the leaves in the innermost.
template <class Leaf, auto... Keys>
struct IndexOf {
    using type = Leaf;
};
template <class Leaf, auto Key, auto... Inner>
struct IndexOf<Leaf, Key, Inner...> {
    using type =
        Vel::OrderedMap<typename FieldOf<decltype(Key)>::type, typename IndexOf<Leaf, Inner...>::type>;
};

template <class Index>
const Index& findIn(const Index& index) {
    return index;
}
template <class Index, class Id, class... Inner>
const auto& findIn(const Index& index, const Id& id, const Inner&... inner) {
    static const std::decay_t<decltype(index.begin()->second)> none{};
    const auto* found = index.find(id);
    return findIn(found ? *found : none, inner...);
}

} // namespace detail

// `dictionary` leads from the fields named by Keys to the first record that has those values, or to a list of
// all of them.
template <class Record, class Leaf, auto... Keys>
struct IndexedRecords {
    using Row = std::shared_ptr<Record>;

    std::vector<Row> list;
    typename ::detail::IndexOf<Leaf, Keys...>::type dictionary;

    // Builds the dictionary, after each record has derived its own values, if it has any.
    void Update() {
        dictionary.clear();
        for (const Row& row : list) {
            if constexpr (requires { row->Update(); }) row->Update();
            enter<Keys...>(dictionary, row);
        }
    }

    // What stands under the ids: none, or an empty list, when nothing does. With fewer ids than keys, the
    // dictionary below them.
    template <class... Ids>
    auto find(const Ids&... ids) const {
        return ::detail::findIn(dictionary, ids...);
    }

    // The records that pass, in their order.
    template <class Test>
    std::vector<Row> select(Test passes) const {
        std::vector<Row> rows;
        for (const Row& row : list)
            if (passes(*row)) rows.push_back(row);
        return rows;
    }

private:
    template <auto Key, auto... Inner, class Index>
    static void enter(Index& index, const Row& row) {
        auto& place = index[(*row).*Key];
        if constexpr (sizeof...(Inner) > 0)
            enter<Inner...>(place, row);
        else if constexpr (requires { place.push_back(row); })
            place.push_back(row);
        else if (!place)
            place = row;
    }
};

template <class Record, auto... Keys>
using RecordList = IndexedRecords<Record, std::shared_ptr<Record>, Keys...>;
template <class Record, auto... Keys>
using GroupedRecords = IndexedRecords<Record, std::vector<std::shared_ptr<Record>>, Keys...>;
