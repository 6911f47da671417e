/*
 * Checks what a unit gains or loses at the end of a turn, from the ground and from its bufs. Both
 * functions return the signed change and leave applying it to the caller. Shares are taken of the
 * 1000 maximum hit points.
 */
#include "battle/rules/TurnEndChange.h"
#include "battle/rules/Combatant.h"

#include "data/Store.h"

namespace {

struct TurnEndChangeTest : Store {
    Combatant unit;

    TurnEndChangeTest() {
        unit.baseStatus.maxhp = unit.hp = 1000;
        unit.element = Element::FIRE;
    }
};

TEST_F(TurnEndChangeTest, HurtsByTheElementOfTheGroundAndHeals) {
    load("element_advantage", R"({"id": 2, "e1": 1.5})");
    CTTileType lake, spring;
    // The tile effect points to the lake, so new values count without setting it again.
    const auto change = [&](int value, int valueP) {
        lake.value = value;
        lake.valueP = valueP;
        return turnEndTileChange(unit);
    };
    unit.tileEffect.set(TILE_EFFECT::DAMAGE_AQUA, &lake);
    EXPECT_EQ(change(-100, -50), -150); // the share counts only without a value
    EXPECT_EQ(change(0, -10), -150);
    EXPECT_EQ(change(-15, 0), -23); // 22.5, to the lower whole number
    spring.valueP = 10;
    unit.tileEffect.set(TILE_EFFECT::HEAL, &spring);
    // The heal is 10 percent, or 100, and is not touched by the element: 100 - 150 = -50.
    EXPECT_EQ(change(-100, 0), -50);
}

TEST_F(TurnEndChangeTest, LetsTheLastPoisonOrRegenerationDecide) {
    CTBuf poison, regeneration, other;
    poison.effect = CTBuf::Effect::POISON;
    poison.value = 20;
    poison.valueP = 5;
    regeneration.effect = CTBuf::Effect::REGENE;
    regeneration.value = 30;
    other.effect = CTBuf::Effect::SLEEP;
    other.value = 7;
    const auto add = [&](const char* key, const CTBuf& buf) { unit.bufStatus[key].buf = &buf; };
    EXPECT_EQ(turnEndBufChange(unit), 0);
    add("poison", poison);
    add("sleep", other);
    // 20 and 5 percent of 1000 make 70; the value of the sleep is ignored.
    EXPECT_EQ(turnEndBufChange(unit), -70);
    add("regeneration", regeneration);
    // The two are not added up, which would give -40.
    EXPECT_EQ(turnEndBufChange(unit), 30);
}

} // namespace
