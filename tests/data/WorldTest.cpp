/*
 * Loads the sample tables from disk through the same loaders the program uses, then follows
 * references between them: from a unit to its attack skill and from a quest to its map. Errors are
 * gathered by the log sink of Store.
 */
#include "Store.h"

#include "data/Battle.h"
#include "data/Equip.h"
#include "data/Quest.h"
#include "data/Skill.h"
#include "data/TableLoader.h"
#include "data/Unit.h"
#include "engine/file/Files.h"

namespace {

using World = Store;

// Tests run in the repository's top folder.
TEST_F(World, TheSampleTablesLoadWithoutAComplaint) {
    int loaded = 0;
    for (const TableLoader& table : TableLoader::all()) {
        const auto text = engine::Files::read("world/tables/" + std::string(table.key) + ".json");
        if (!text) continue;
        data.loadTable(table.key, *text);
        // The message is built only on failure, so front() is not called on an empty list.
        // Clearing afterwards ties a complaint to its own table.
        EXPECT_TRUE(errors.empty()) << errors.front();
        errors.clear();
        ++loaded;
    }
    // Files without a loader are never read above, so they show up only as a difference in the
    // count.
    EXPECT_EQ(loaded, int(engine::Files::list("world/tables").size()))
        << "a table has a name that nobody loads";

    ASSERT_TRUE(data.getCharacterList() && data.getSkillList() && data.getEquipList());
    for (const auto& [id, unit] : *data.getCharacterList()) {
        EXPECT_TRUE(unit->attack.empty() || data.getSkillData(unit->attack))
            << id << " attacks with " << unit->attack;
        EXPECT_GE(data.getCharacterDataWithStatus(id, unit->max_level, 0)->hp, unit->hp) << id;
    }
    for (const auto& [id, quest] : data.GetQuestData(true))
        EXPECT_TRUE(data.GetMidMapData(quest->midMapId)) << id << " lies in " << quest->midMapId;
}

} // namespace
