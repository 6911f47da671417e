#pragma once

#include <cstdint>
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace Vel {

// A dictionary that is walked in the order in which its keys were first added, also after removals.
//
//     for (const auto& [key, value] : map) ...
//
// Its entries lie side by side, so adding or removing one moves the others: whoever keeps a record of a table
// for longer than the next change keeps a shared pointer as the value.
template <class Key, class Value>
class OrderedMap {
public:
    using Entry = std::pair<Key, Value>; // walking gives entries to change; their keys must stay as they are
    using Look = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, Key>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Entry> entries) {
        for (const Entry& entry : entries) set(entry.first, entry.second);
    }

    // The value under the key, or none.
    const Value* find(Look key) const {
        const std::size_t at = position(key);
        return at == entries_.size() ? nullptr : &entries_[at].second;
    }
    Value* find(Look key) { return const_cast<Value*>(std::as_const(*this).find(key)); }
    bool contains(Look key) const { return find(key) != nullptr; }

    // The value under a key that must be there.
    const Value& at(Look key) const {
        if (const Value* value = find(key)) return *value;
        throw std::out_of_range("no such key");
    }

    // Adds a new key; false, and nothing changed, when it is there already.
    bool add(Key key, Value value) {
        if (contains(key)) return false;
        append(std::move(key), std::move(value));
        return true;
    }

    // Puts the value under the key; a key that is there already keeps its place.
    Value& set(Key key, Value value) {
        if (Value* old = find(key)) return *old = std::move(value);
        return append(std::move(key), std::move(value));
    }

    // The value under the key, added empty when it was missing.
    Value& operator[](Look key) {
        if (Value* value = find(key)) return *value;
        return append(Key(key), Value());
    }

    bool remove(Look key) {
        const std::size_t at = position(key);
        if (at == entries_.size()) return false;
        entries_.erase(entries_.begin() + static_cast<std::ptrdiff_t>(at));
        if (!slots_.empty()) index(slots_.size());
        return true;
    }

    void clear() {
        entries_.clear();
        slots_.clear();
    }

    void reserve(std::size_t count) { entries_.reserve(count); }
    std::size_t size() const { return entries_.size(); }
    bool empty() const { return entries_.empty(); }

    auto begin() { return entries_.begin(); }
    auto end() { return entries_.end(); }
    auto begin() const { return entries_.begin(); }
    auto end() const { return entries_.end(); }

    bool operator==(const OrderedMap& other) const { return entries_ == other.entries_; }

private:
    static constexpr std::size_t SCANNED = 8; // up to this many keys a plain scan is quicker than an index

    std::size_t position(const Look& key) const {
        if (slots_.empty()) {
            std::size_t at = 0;
            while (at < entries_.size() && !(entries_[at].first == key)) ++at;
            return at;
        }
        for (std::size_t slot = home(key);; slot = (slot + 1) & (slots_.size() - 1)) {
            if (slots_[slot] == 0) return entries_.size();
            if (entries_[slots_[slot] - 1].first == key) return slots_[slot] - 1;
        }
    }

    Value& append(Key&& key, Value&& value) {
        if (entries_.empty()) entries_.reserve(SCANNED / 2);
        entries_.emplace_back(std::move(key), std::move(value));
        if (!slots_.empty() || entries_.size() > SCANNED) { // an index stays when entries go
            if (entries_.size() * 2 > slots_.size()) {
                index(slots_.empty() ? SCANNED * 4 : slots_.size() * 2);
            } else {
                enter(entries_.size() - 1);
            }
        }
        return entries_.back().second;
    }

    void index(std::size_t slots) {
        slots_.assign(slots, 0);
        for (std::size_t at = 0; at < entries_.size(); ++at) enter(at);
    }

    void enter(std::size_t at) {
        std::size_t slot = home(entries_[at].first);
        while (slots_[slot] != 0) slot = (slot + 1) & (slots_.size() - 1);
        slots_[slot] = static_cast<std::uint32_t>(at + 1);
    }

    // Numbers hash to themselves, so their upper bits are mixed in before the cut.
    std::size_t home(const Look& key) const {
        const std::uint64_t mixed = std::hash<Look>()(key) * 0x9E3779B97F4A7C15u;
        return (mixed >> 32) & (slots_.size() - 1);
    }

    std::vector<Entry> entries_;
    std::vector<std::uint32_t> slots_; // an entry's position plus one; 0 is free
};

} // namespace Vel
