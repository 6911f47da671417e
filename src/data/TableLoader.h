// How each master table is loaded: one row a table, in the order in which they load. The order is part of the
// data: what a row looks up while it is read must stand before it.
#pragma once

#include <span>
#include <string_view>

struct MasterTables;

struct TableLoader {
    // What a table becomes when its text is not as it should be.
    enum class Becomes {
        RowsBefore, // those before the repeated id
        FirstRows,  // the first one of each id
        Old,        // as it was
        Empty
    };
    struct Policy {
        Becomes onRepeatedId = Becomes::RowsBefore;
        Becomes withoutRows = Becomes::Empty; // the key around the rows is missing
        Becomes onBrokenText = Becomes::Old;
    };

    std::string_view key;     // in the reply's "Template" part, and around the rows
    std::string_view shipped; // the table that ships with the client, below "on_server"; empty for none
    void (*load)(MasterTables& tables, const TableLoader& table, std::string_view text);
    Policy policy{};

    static std::span<const TableLoader> all();
    // None for a key without a table.
    static const TableLoader* find(std::string_view key);
};
