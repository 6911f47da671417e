// A store of its own for a test, and short ways to fill it.
#pragma once

#include "data/CData.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "toolkit/Clock.h"

#include <gtest/gtest.h>

class Store : public testing::Test {
protected:
    Store() : data(engine::Object::create("CData").add<CData>()) {
        oldSink_ = engine::setLogSink([this](engine::LogLevel level, std::string_view line) {
            if (level == engine::LogLevel::Error) errors.emplace_back(line);
        });
    }
    ~Store() override {
        engine::World::clear();
        engine::Time::release();
        engine::setLogSink(std::move(oldSink_));
    }

    // Loads rows, such as R"({"id": "a"}, {"id": "b"})".
    void load(const std::string& table, const std::string& rows) {
        data.loadTable(table, "{\"" + table + "\": [" + rows + "]}");
    }

    // Sets the clock to a time in Japan.
    static void at(std::string_view date) { engine::Time::fix(Vel::C::DateString2UnixTime(date)); }

    CData& data;
    std::vector<std::string> errors;

private:
    engine::LogSink oldSink_;
};

using Ids = std::vector<std::string>;

template <class Row>
Ids idsOf(const std::vector<const Row*>& rows) {
    Ids ids;
    for (const Row* row : rows) ids.push_back(row->id);
    return ids;
}
template <class Table>
Ids idsOf(const Table& table) {
    Ids ids;
    for (const auto& [id, row] : table) ids.push_back(id);
    return ids;
}
