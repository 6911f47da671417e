// JSON that travels as a text: inside of a reply, or as the whole of a page.
#pragma once

#include "engine/Log.h"
#include "toolkit/DataStore.h"
#include "toolkit/RecordMapper.h"

#include <algorithm>

namespace JsonText {

using Texts = std::vector<std::string>;

inline Vel::Value list(const Texts& texts) {
    return Vel::Value::List(texts.begin(), texts.end());
}

// The elements of an array; none for anything else.
inline std::optional<Texts> texts(const std::string& json) {
    const auto object = Vel::DataStore::fromJson("{\"list\":" + json + "}");
    const auto* list = object && object->size() == 1 ? object->at("list").as<Vel::Value::List>() : nullptr;
    if (!list) return std::nullopt;
    Texts texts;
    std::ranges::transform(*list, std::back_inserter(texts), &Vel::Value::text);
    return texts;
}

// The record under a key; none when it is missing or cannot be read.
template <class Record>
std::shared_ptr<Record> record(const Vel::DataStore& reply, std::string_view key) {
    std::optional<Record> read;
    if (reply.contains(key)) engine::guarded(key, [&] { read = Vel::readRecord<Record>(reply.String(key)); });
    return read ? std::make_shared<Record>(std::move(*read)) : nullptr;
}

// The rows that the text under a key holds as its member: empty when they are missing, none when the text
// cannot be read.
template <class Row>
std::optional<std::vector<Row>> rows(
    const Vel::DataStore& reply, std::string_view key, std::string_view member) {
    std::vector<Row> rows;
    const auto read = [&] {
        if (auto found = Vel::readRows<Row>(reply.String(key), member)) rows = std::move(*found);
    };
    if (reply.contains(key) && !engine::guarded(key, read)) return std::nullopt;
    return rows;
}

} // namespace JsonText
