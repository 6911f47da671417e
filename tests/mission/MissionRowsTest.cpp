/*
 * Checks which missions a category shows, in which order, and which of them can be received
 * together. The fixture keeps a mission table and the player's records; add extends them, and the
 * tests then ask missionRows and receivableMissions. Missions are added out of order, so that the
 * expected order cannot come from the table.
 */
#include "mission/MissionRows.h"
#include "data/CData.h"
#include "data/Mission.h"
#include "engine/World.h"
#include "state/CSave.h"

#include <gtest/gtest.h>

namespace {

struct MissionRowsTest : testing::Test {
    std::string table;

    MissionRowsTest() {
        engine::Object& lasting = engine::Object::create("lasting");
        lasting.add<CData>();
        lasting.add<CSave>();
        // "1", of type 0, also shows missions of other categories; "2", of type 3, shows just its
        // own.
        CData::I()->loadTable(
            "mission_category", R"({"mission_category": [{"id": "1", "type": 0}, {"id": "2", "type": 3}]})");
    }
    ~MissionRowsTest() override { engine::World::clear(); }

    enum State { OPEN, CLEARED, RECEIVED, UNKNOWN };
    // The table text grows with each call and is loaded again as a whole. UNKNOWN stops before the
    // record is made, so the player has the mission in the table only.
    void add(const std::string& id, const std::string& category, const std::string& type, int needed,
        State state, bool isStack = true) {
        table += (table.empty() ? "" : ", ") + (R"({"id": ")" + id) + R"(", "categoryId": ")" + category +
                 R"(", "missionType": ")" + type + R"(", "conditionNum": )" + std::to_string(needed) +
                 R"(, "isStack": )" + (isStack ? "true}" : "false}");
        CData::I()->loadTable("mission", R"({"mission": [)" + table + "]}");
        if (state == UNKNOWN) return;
        auto record = std::make_shared<CSavePlayerMission>();
        record->missionId = id;
        // A received mission counts as cleared too; OPEN alone leaves both flags false.
        record->isCleared = state != OPEN;
        record->isReceived = state == RECEIVED;
        CSave::I()->m_save.playerMisson.list.push_back(record);
        CSave::I()->m_save.playerMisson.Update();
    }
    static std::string shown(const std::string& category) {
        std::string ids;
        for (const CTMission* mission : missionRows(category).rows) ids += mission->id + " ";
        return ids;
    }
};

TEST_F(MissionRowsTest, AChainShowsItsNextStepAndTheStepsThatWaitForTheirReward) {
    // All "win" missions but "daily" form one chain. Step 1 is received and gone, 5 and 10 wait
    // for their reward, 20 is the next to do, and 30 stays hidden behind it. "daily" is not
    // stacked and keeps its own row, while "later" has no record and gets none.
    add("win30", "2", "win", 30, OPEN);
    add("win20", "2", "win", 20, OPEN);
    add("daily", "2", "win", 40, OPEN, false);
    add("win10", "2", "win", 10, CLEARED);
    add("win5", "2", "win", 5, CLEARED);
    add("win1", "2", "win", 1, RECEIVED);
    add("later", "2", "login", 1, UNKNOWN);
    EXPECT_EQ(shown("2"), "win5 win10 win20 daily ");
    // Counts "win5" and "win10"; the received "win1" is no longer among them.
    EXPECT_EQ(missionRows("2").cleared, 2);
}

TEST_F(MissionRowsTest, CategoriesFollowTheirNumbersAndTypesStayTogether) {
    add("10-A", "10", "A", 1, OPEN, false);
    add("2-B", "2", "B", 1, OPEN, false);
    add("2-A", "2", "A", 1, OPEN, false);
    // Compared as numbers, 2 comes before 10, which as text would be the other way round. Type A
    // is finished across both categories before B begins.
    EXPECT_EQ(shown("1"), "2-A 10-A 2-B ");
    EXPECT_EQ(shown("2"), "2-A 2-B ");
}

TEST_F(MissionRowsTest, TheFirstTenAreReceivedAtOnce) {
    // Twelve cleared missions: 7 to 12 are of type A, 1 to 6 of type B. Type A comes first, which
    // makes six, and four of type B fill up the ten, so "5" and "6" are left over.
    for (int needed = 12; needed > 0; --needed)
        add(std::to_string(needed), "2", needed > 6 ? "A" : "B", needed, CLEARED);
    // It would come first by its number, but is not cleared and must not take one of the ten
    // places.
    add("open", "2", "A", 1, OPEN);
    EXPECT_EQ(receivableMissions("2"),
        (std::vector<std::string>{"7", "8", "9", "10", "11", "12", "1", "2", "3", "4"}));
    EXPECT_TRUE(receivableMissions("3").empty());
}

} // namespace
