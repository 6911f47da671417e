// The sample world's ailments that keep a unit from acting.
#include "battle/rules/Combatant.h"
#include "engine/file/Files.h"

#include "data/Store.h"

namespace {

using AilmentsTest = Store;

TEST_F(AilmentsTest, CostTheNextTurnOfTheirVictimWhicheverSideItIsOn) {
    data.loadTable("buf", *engine::Files::read("world/tables/buf.json"));
    for (const char* id : {"sleep", "paralysis"}) {
        Combatant unit;
        unit.hp = 1;
        unit.bufStatus.set("", {}).buf = data.getBuf(id);
        unit.CheckBufPhase(); // the turn in which it was hit
        unit.CheckBufTurn();  // it was the enemies'
        EXPECT_FALSE(unit.canAct()) << id;
        unit.CheckBufPhase(); // its own
        EXPECT_TRUE(unit.canAct()) << id;
    }
}

} // namespace
