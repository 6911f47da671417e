/*
 * Checks whom an effect reaches and what applying it does to a unit: replacing effects, resisting
 * ailments, changing hit points and pushing. The fixture links one user and one enemy into two
 * opposing teams, and the tests shape a shared effect before they apply it. Most of the results
 * are read from the unit itself, from its statuses, hit points or position.
 */
#include "battle/rules/Bufs.h"

#include "Fighters.h"

namespace {

using To = CTBuf::BUF_TARGET;

struct BufsTest : Fighters {
    CTBuf buf;
    CBattleTeam &own = battle.m_UserTeam, &other = battle.m_EnemyTeam;

    BufsTest() {
        own.units = {&user};
        other.units = {&enemy};
        // Each unit needs both links, since friends and enemies are told apart from the point of
        // view of the unit that acts.
        user.myTeam = enemy.enemyTeam = &own;
        enemy.myTeam = user.enemyTeam = &other;
        buf.id = "buf";
        buf.group = 3;
    }
    void apply(Combatant& unit) { ApplyBufInSkillCondition(unit, user, blow, buf, "condition"); }
};

TEST_F(BufsTest, ReachesASideOrWhoStandsInAnArea) {
    const auto reached = [&](To target, std::vector<CTRadiusPoint> area = {}) {
        return makeBufRadiusTarget(&user, &enemy, target, area);
    };
    using Units = std::vector<Combatant*>;
    user.tilePosition = {3, 3};
    enemy.tilePosition = {4, 3};
    EXPECT_EQ(reached(To::FRIENDS), Units{&user});
    EXPECT_EQ(reached(To::ENEMYS), Units{&enemy});
    // Each area covers both units: (1, 0) from the user on (3, 3) is the enemy on (4, 3), and (-1,
    // 0) from the enemy is the user. So only the choice of side decides who is in the list.
    EXPECT_EQ(reached(To::SELF_RADIUS_FRIEND, {{0, 0}, {1, 0}}), Units{&user});
    EXPECT_EQ(reached(To::SELF_RADIUS_ENEMY, {{0, 0}, {1, 0}}), Units{&enemy});
    EXPECT_EQ(reached(To::ENEMY_RADIUS_FRIEND, {{0, 0}, {-1, 0}}), Units{&user});
    EXPECT_EQ(reached(To::ENEMY_RADIUS_ENEMY, {{0, 0}, {-1, 0}}), Units{&enemy});
    // An area around the enemy has no centre when there is no enemy, and reaches nobody.
    EXPECT_EQ(makeBufRadiusTarget(&user, nullptr, To::ENEMY_RADIUS_ENEMY, {{0, 0}}), Units{});
}

TEST_F(BufsTest, ReplacesItsGroupAlsoWhenItIsResisted) {
    Status old;
    old.buf = &buf;
    enemy.bufStatus.set("from another skill", old);
    enemy.baseStatus.sleep_resist = 100;
    // The copy keeps group 3, so it displaces the older effect although that one is stored under
    // another key. The resistance of 100 then keeps the sleep out, and nothing is left.
    CTBuf sleep = buf;
    sleep.effect = CTBuf::Effect::SLEEP;
    ApplyBufInSkillCondition(enemy, user, blow, sleep, "");
    EXPECT_TRUE(enemy.bufStatus.empty());
}

TEST_F(BufsTest, EachAilmentHasItsOwnResistance) {
    using enum CTBuf::Effect;
    // Pairs each ailment with a pointer to the field that resists it, so that the loops can try
    // all sixteen combinations.
    const std::pair<CTBuf::Effect, int Status::*> ailments[]{{POISON, &Status::poison_resist},
        {SLEEP, &Status::sleep_resist}, {PARALYSIS, &Status::paralysis_resist},
        {SILENCE, &Status::silence_resist}};
    struct : Combatant {
        // Returns a plain status, so that it depends on the resistance alone whether one is
        // stored.
        std::optional<Status> makeBufStatus(const CTBuf&) const override { return Status(); }
    } unit;
    for (const auto& [against, resistance] : ailments) {
        // Clears the resistance of the round before, so that exactly one stands at 100.
        unit.baseStatus = {};
        unit.baseStatus.*resistance = 100;
        for (const auto& [ailment, other] : ailments) {
            buf.effect = ailment;
            unit.bufStatus.clear();
            apply(unit);
            EXPECT_EQ(unit.bufStatus.empty(), ailment == against) << int(ailment) << int(against);
        }
    }
}

TEST_F(BufsTest, ChangesHitPointsByAShareOfAllButNotOfTheRemoved) {
    buf.hp = true;
    buf.valueP = -50;
    enemy.baseStatus.maxhp = enemy.hp = 97;
    apply(enemy);
    // Half of 97 is 48.5, of which 48 are taken and 49 remain.
    EXPECT_EQ(enemy.hp, 97 - 48);
    // The last argument is true here, unlike in the table of CombatantTest, where a unit at 0 can
    // still be healed. After such a blow a heal of 50% must do nothing.
    enemy.ApplyChangeHP(-100, true, true);
    buf.valueP = 50;
    apply(enemy);
    EXPECT_TRUE(enemy.dead());
}

TEST_F(BufsTest, PushesAsFarAsThereIsAFreeTile) {
    CActiveMapData::CSingleMapData::CMapTileData plain;
    plain.type = TILE_TYPE::PLAIN;
    CTMoveType walk;
    walk.cost = {{TILE_TYPE::PLAIN, 1}};
    std::vector<FieldTile> row(6);
    for (int x = 0; x < 6; ++x) {
        row[size_t(x)].x = x;
        row[size_t(x)].data = &plain;
        // The map is indexed by x first and then by y, so each tile becomes a column of its own.
        battle.m_MapTiles.push_back({&row[size_t(x)]});
    }
    enemy.moveType = &walk;
    buf.push_unit = true;

    const struct {
        // The enemy starts on x = 1, and 9 as the taken tile means that none is. A push of 3 with
        // 4 taken stops at 3. A push of 2 with 2 taken passes over it to 3, and a push of 9 ends
        // at the edge, 5. The unit lands on the farthest free tile within the length.
        int length, taken, end;
    } CASES[] = {{0, 9, 1}, {1, 9, 2}, {3, 9, 4}, {3, 4, 3}, {2, 2, 3}, {9, 9, 5}};
    for (const auto& push : CASES) {
        enemy.tilePosition = enemy.preMoveTilePosition = {1, 0};
        // Writes every tile anew, so that no occupant is left over from the case before.
        for (FieldTile& tile : row) tile.unitId = tile.x == push.taken ? "somebody" : "";
        buf.value = push.length;
        apply(enemy);
        EXPECT_EQ(enemy.tilePosition.x, push.end) << push.length << " steps past " << push.taken;
        EXPECT_EQ(enemy.preMoveTilePosition, enemy.tilePosition) << "its next move begins there";
    }

    CTMapObject crate;
    enemy.mapObjectData = &crate;
    enemy.tilePosition = {1, 0};
    // The length is still 9 from the last case, so only being a map object holds the crate in
    // place.
    apply(enemy);
    EXPECT_EQ(enemy.tilePosition.x, 1) << "things stay where they stand";
}

} // namespace
