// How each master table is loaded: one row a table, in the order in which they load. The order is part of the
// data: what a row looks up while it is read must stand before it.
#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>

class CData;

struct TableLoader {
    std::string_view key;     // in the reply's "Template" part, and around the rows
    std::string_view shipped; // the table that ships with the client, below "on_server"; empty for none
    std::function<void(CData&, std::string_view key, std::string_view text)> load;

    static std::span<const TableLoader> all();
    // None for a key without a table.
    static const TableLoader* find(std::string_view key);
};
