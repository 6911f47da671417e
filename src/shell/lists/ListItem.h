// A record of any kind, as lists hold it and hand it on. Two are equal when they are the same record.
#pragma once

#include <memory>
#include <typeinfo>
#include <vector>

class ListItem {
public:
    ListItem() = default; // none
    ListItem(std::nullptr_t) {}
    template <class Record>
    ListItem(const std::shared_ptr<Record>& record)
        : record_(std::const_pointer_cast<std::remove_const_t<Record>>(record)), kind_(&typeid(Record*)) {}
    // A row of a master table. The tables outlive the screens that show them.
    template <class Row>
    ListItem(const Row* row) : ListItem(std::shared_ptr<const Row>(std::shared_ptr<void>(), row)) {}

    // The record, as what it was given: `as<CSaveCard>()`, `as<const CTShopItem>()`. None for any other kind.
    template <class Record>
    std::shared_ptr<Record> as() const {
        return record_ && *kind_ == typeid(Record*) ? std::static_pointer_cast<Record>(record_) : nullptr;
    }

    explicit operator bool() const { return record_ != nullptr; }
    friend bool operator==(const ListItem& a, const ListItem& b) { return a.record_ == b.record_; }

private:
    std::shared_ptr<void> record_;
    const std::type_info* kind_ = nullptr;
};

// Any list of records will do.
struct ListItems : std::vector<ListItem> {
    using vector::vector;
    template <class Record>
    ListItems(const std::vector<Record>& records) : vector(records.begin(), records.end()) {}
};
