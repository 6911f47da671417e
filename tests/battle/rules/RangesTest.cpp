/*
 * Checks where a unit can walk, which tiles its skills reach from there, from which tile it would
 * act on a target, and which tiles the enemies threaten. draw() turns rows of text into a field,
 * and picture() turns a list of tiles back into such rows, so input and result can be compared by
 * eye. The walkable tiles feed the reach of the skills, and the danger grid rests on both.
 */
#include "battle/rules/Ranges.h"

#include "battle/rules/BattleState.h"
#include "battle/rules/Combatant.h"

#include "data/Store.h"

namespace {

// A field of 7 × 5 tiles, drawn from the top: . plain, f wood (2 to enter), w water (free), # wall, E enemy,
// A ally, O object in the way, o object to walk onto. The unit begins at (3, 2).
struct RangesTest : Store {
    static constexpr TilePos START{3, 2};

    CActiveMapData::CSingleMapData::CMapTileData grounds[7][5];
    FieldTile tiles[7][5];
    CTMoveType walk;
    CTSkillData strike, help;
    Combatant unit;
    BattleState battle;

    RangesTest() {
        walk.cost = {
            {TILE_TYPE::PLAIN, 1}, {TILE_TYPE::FOREST, 2}, {TILE_TYPE::WATER, 0}, {TILE_TYPE::WALL, -1}};
        unit.cardId = "unit";
        unit.moveType = &walk;
        unit.hp = 1;
        unit.tilePosition = unit.preMoveTilePosition = START;
        unit.baseStatus.move = 2;
    }

    // The first row is the top of the field, but y grows upwards, hence the 4 - y here and in
    // picture(). The field itself is indexed by x first. Columns are appended, so a test draws
    // once and changes marks or stats afterwards.
    void draw(std::vector<std::string> rows) {
        for (int x = 0; x < 7; ++x) {
            auto& column = battle.m_MapTiles.emplace_back();
            for (int y = 0; y < 5; ++y) {
                FieldTile& tile = tiles[x][y];
                tile.x = x;
                tile.y = y;
                tile.data = &grounds[x][y];
                column.push_back(&tile);
                // Every ground begins as plain, and letters for units and objects leave it so:
                // those only mark the tile, and walking onto it costs 1.
                auto& type = grounds[x][y].type = TILE_TYPE::PLAIN;
                switch (rows[size_t(4 - y)][size_t(x)]) {
                case 'f': type = TILE_TYPE::FOREST; break;
                case 'w': type = TILE_TYPE::WATER; break;
                case '#': type = TILE_TYPE::WALL; break;
                case 'E': tile.showEnemyColor("enemy"); break;
                case 'A': tile.showFriendColor("ally", true); break;
                case 'O': tile.showObjectColor("box"); break;
                case 'o': tile.showObjectOnColor("trap"); break;
                }
            }
        }
    }

    // The same field, with an x where the list has a tile.
    static std::vector<std::string> picture(const std::vector<TilePos>& places) {
        std::vector<std::string> rows(5, ".......");
        for (const TilePos place : places) rows[size_t(4 - place.y)][size_t(place.x)] = 'x';
        return rows;
    }
    using Rows = std::vector<std::string>;
};

TEST_F(RangesTest, WalksPastItsOwnSideAndByTheCheapestWay) {
    draw({
        ".......", //
        "..OE...",
        "#fA.o..",
        "..f#...",
        "wwww...",
    });
    // The tile where the unit stands comes first and costs nothing.
    EXPECT_EQ(getMovableTile(battle, true, unit).front(), START);
    // Two points lead over the object at (4, 2) to the tiles around it. The ally's tile is listed
    // too, but the wood beyond it would cost 1 + 2 = 3. The enemy, the box and the wall let nobody
    // through.
    EXPECT_EQ(picture(getMovableTile(battle, true, unit)), (Rows{
                                                               ".......",
                                                               "....x..",
                                                               "..xxxx.",
                                                               "....x..",
                                                               ".......",
                                                           }));
    // To an enemy the sides are the other way round.
    EXPECT_EQ(picture(getMovableTile(battle, false, unit)), (Rows{
                                                                "...x...",
                                                                "...xx..",
                                                                "...xxx.",
                                                                "....x..",
                                                                ".......",
                                                            }));
    // Down the wood for three, and then the water costs nothing.
    unit.baseStatus.move = 3;
    EXPECT_EQ(picture(getMovableTile(battle, true, unit)), (Rows{
                                                               "....x..",
                                                               "....xx.",
                                                               ".xxxxxx",
                                                               "..x.xx.",
                                                               "xxxxx..",
                                                           }));
}

// Straight on, the wood costs 2 and the plain tile behind it 1, which leaves nothing for (6, 2).
// The water below is free, so (5, 2) is reached again for 1 and (6, 2) for 2. A search that kept
// the first cost of a tile would miss it, and one that listed tiles again would count it twice.
TEST_F(RangesTest, GoesOnFromWhereALongerWayCostsLess) {
    draw({
        "#######",
        "#######",
        "####f..",
        "###www#",
        "#######",
    });
    unit.baseStatus.move = 3;
    EXPECT_EQ(std::ranges::count(getMovableTile(battle, true, unit), TilePos{6, 2}), 1);
}

TEST_F(RangesTest, StrikesAtExactlyItsRangeFromWhereItCouldStop) {
    draw({
        ".......", //
        ".......",
        "..A....",
        "......#",
        ".A.....",
    });
    // The range is an exact distance: from (3, 2) and (4, 2) the blow reaches tiles two steps
    // away, but neither of those two themselves.
    strike.range = 2;
    help.range = 1;
    unit.attackSkills.emplace_back("", 0, 0, 100).data = &strike;
    unit.supportSkills.emplace_back("", 0, 0, 100).data = &help;
    unit.attackSkills.emplace_back("", 0, 0, 100);                     // a skill that the tables lack
    // The last place lies outside the field and must be passed over without a lookup.
    const std::vector<TilePos> movable{START, {2, 2}, {4, 2}, {9, 9}}; // an ally stands on the second
    const AttackableTiles found = getAttackableTile(battle, movable, unit);
    EXPECT_EQ(picture(found.attack), (Rows{
                                         "...xx..",
                                         "..xxxx.",
                                         ".xx..xx",
                                         "..xxxx.",
                                         "...xx..",
                                     }));
    // Empty tiles count for an attack, but support needs a friend on the tile. The ally at (1, 0)
    // is too far from both places.
    EXPECT_EQ(found.support, (std::vector<TilePos>{{2, 2}}));

    CTBuf silence;
    silence.effect = CTBuf::Effect::SILENCE;
    Status block;
    block.buf = &silence;
    // Silence takes away the support skills, though skill and ally are still there.
    unit.bufStatus.set("silence", block);
    EXPECT_TRUE(getAttackableTile(battle, movable, unit).support.empty());
}

TEST_F(RangesTest, ActsFromTheNearestFreeTile) {
    draw(Rows(5, "......."));
    const auto best = [&](TilePos target, int range) {
        return getOptimumTilefor(battle, unit, target, range);
    };
    EXPECT_EQ(best({3, 4}, 2), START); // it is there already
    EXPECT_EQ(best({5, 4}, 1), START); // nothing is marked
    // From here on every tile is marked as within reach, so that the choice depends on distance
    // and occupants.
    for (auto& column : tiles)
        for (FieldTile& tile : column) tile.showMoveColor();
    EXPECT_EQ(best({3, 4}, 1), (TilePos{3, 3}));
    EXPECT_EQ(best({5, 4}, 1), (TilePos{4, 4})); // of two that are as near, the left one
    // (4, 4) and (5, 3) are both three steps from the start, so once the left one is taken the
    // other must follow.
    tiles[4][4].showFriendColor("ally", false);
    EXPECT_EQ(best({5, 4}, 1), (TilePos{5, 3}));
}

TEST_F(RangesTest, KnowsWhatEnemiesThreaten) {
    draw(Rows(5, "......."));
    strike.range = 1;
    // The copy still has its tilePosition at the start tile. The danger around (0, 0) thus shows
    // that preMoveTilePosition counts. The second unit has no hit points and no way of moving, and
    // must not disturb the grid.
    Combatant archer = unit, dead;
    archer.preMoveTilePosition = {0, 0};
    archer.baseStatus.move = 1;
    archer.attackSkills.emplace_back("", 0, 0, 100).data = &strike;
    battle.m_EnemyTeam.units = {&archer, &dead};
    const auto danger = dangerGrid(battle);
    // The grid is indexed by y first, unlike the field.
    ASSERT_EQ(danger.size(), 5u);
    const auto row = [&](int y) {
        std::string marks;
        for (const bool isDanger : danger[size_t(y)]) marks += isDanger ? 'x' : '.';
        return marks;
    };
    // With one step the archer stands on (0, 0), (1, 0) or (0, 1), and it strikes one tile
    // further: as far as (2, 0) and (0, 2).
    EXPECT_EQ(row(0), "xxx....");
    EXPECT_EQ(row(1), "xx.....");
    EXPECT_EQ(row(2), "x......");
    EXPECT_EQ(row(3), ".......");
}

} // namespace
