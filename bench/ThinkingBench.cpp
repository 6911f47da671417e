// What the computer player thinks about: the ways of all units at the start of a turn, and the ten actions
// that it tries in one frame. Arguments: units a side, columns and rows of the map. 10, 8 and 10 is the most
// that a battle has.

#include "Compare.h"

#include "battle/rules/BattleState.h"
#include "battle/rules/Combatant.h"
#include "battle/rules/ai/Scoring.h"
#include "data/CData.h"
#include "engine/World.h"
#include "toolkit/Random.h"

#include <deque>

namespace {

// Owns all that the battle points to. Tiles, grounds and units lie in deques because those leave
// their elements in place when more are added at the end; a vector would move them and break the
// pointers taken while the field is being built.
struct Battlefield {
    BattleState battle;
    std::deque<CActiveMapData::CSingleMapData::CMapTileData> grounds;
    std::deque<FieldTile> tiles;
    std::deque<Combatant> units;
    CTMoveType walk;
    CTSkillData blow;
    std::optional<EvalTeam> own, other;
    EvalUnits all;

    explicit Battlefield(const benchmark::State& state) {
        const int side = int(state.range(0)), w = int(state.range(1)), h = int(state.range(2));
        // The same random numbers in each benchmark; the destructor takes this source away again.
        Vel::C::setRandomSource(Vel::C::seededRandom(1));
        engine::Object::create("CData").add<CData>();
        walk.cost = {{TILE_TYPE::PLAIN, 1}, {TILE_TYPE::FOREST, 2}};
        blow.type = SKILL_TYPE::ATTACK;
        blow.attack_count = blow.range = 1;
        // The blow reaches one tile far and hits nothing but the tile it is aimed at.
        blow.radius = {{0, 0}};
        for (int x = 0; x < w; ++x) {
            auto& column = battle.m_MapTiles.emplace_back();
            for (int y = 0; y < h; ++y) {
                // Forest grows where x + y is a multiple of 4, as 7x + 3y leaves the same
                // remainder as 3(x + y). That is a quarter of the tiles in slanting lines, so that
                // ways have dearer tiles to weigh against detours.
                grounds.push_back({x, y, (x * 7 + y * 3) % 4 ? TILE_TYPE::PLAIN : TILE_TYPE::FOREST});
                column.push_back(&tiles.emplace_back());
                column.back()->data = &grounds.back();
            }
        }
        for (int i = 0; i < side * 2; ++i) {
            Combatant& unit = units.emplace_back();
            unit.battle = &battle;
            unit.moveType = &walk;
            unit.baseStatus.maxhp = unit.hp = 100;
            unit.baseStatus.atk = 10;
            unit.baseStatus.move = 4;
            unit.attackSkills.emplace_back("", 0, 0, 100).data = &blow;
            // Both sides face each other in the middle.
            const int place = i / 2;
            // Even units are the player's and go up from the middle, odd ones the computer's and
            // go down. With 8 columns and 10 rows, units 0 and 1 stand at (0, 4) and (0, 5), units
            // 18 and 19 at (1, 3) and (1, 6).
            unit.tilePosition = {place % w, i % 2 ? h / 2 + place / w : h / 2 - 1 - place / w};
            unit.preMoveTileToNowTile();
            (i % 2 ? battle.m_EnemyTeam : battle.m_UserTeam).units.push_back(&unit);
        }
        // Made only now that both teams are complete, hence the optionals. The computer plays the
        // enemy team, so that one is its own.
        own.emplace(battle.m_EnemyTeam, battle.m_MapObjects, "");
        other.emplace(battle.m_UserTeam, battle.m_MapObjects, "");
        for (const EvalTeam* team : {&*own, &*other})
            for (const auto& [unit, view] : team->units) all.add(unit, view);
    }
    ~Battlefield() {
        engine::World::clear();
        Vel::C::setRandomSource({});
    }

    // Preparing the search is part of what is measured, once for both sides.
    void findWays() {
        ShortestPath search;
        search.init(battle);
        own->findWays(search, *other);
        other->findWays(search, *own);
    }
    // Scores the same unit's action again and again, into one result that is reused.
    void tryActions(int count) {
        EvalAction action;
        for (int i = 0; i < count; ++i)
            makeEvaluation(action, *battle.m_EnemyTeam.units[0], all, *own, *other);
        benchmark::DoNotOptimize(action.sumValue);
    }
};

// Against one look at every tile and its neighbours for each unit.
void ways(benchmark::State& state) {
    Battlefield field(state);
    const auto bare = [&] {
        // For 10 units a side on 8 by 10 tiles that is 20 * 80 * 4 = 6,400 lookups.
        int sum = 0;
        for (const Combatant& unit : field.units)
            for (const auto& column : field.battle.m_MapTiles)
                for (const FieldTile* tile : column)
                    for (int i = 0; i < 4; ++i) sum += unit.getMoveCost(tile->data->type);
        benchmark::DoNotOptimize(sum);
    };
    bench::compare(
        state, [&] { field.findWays(); }, bare);
}

// Against a look at the stats of every unit for each action.
void actionsOfOneFrame(benchmark::State& state) {
    Battlefield field(state);
    // Done once and unmeasured, so that only the scoring counts.
    field.findWays();
    const auto bare = [&] {
        int sum = 0;
        for (int i = 0; i < 10; ++i)
            for (const Combatant& unit : field.units)
                sum += unit.maxhp() + unit.atk() + unit.def() + unit.mdef();
        benchmark::DoNotOptimize(sum);
    };
    bench::compare(
        state, [&] { field.tryActions(10); }, bare);
}

// The third size has four times the tiles of the second with as many units, the fourth twice the
// units on the same map. This shows which of the two the time grows with.
void sizes(benchmark::internal::Benchmark* bench) {
    bench->UseManualTime()->Unit(benchmark::kMicrosecond);
    for (const auto& size : {std::vector<int64_t>{5, 8, 10}, {10, 8, 10}, {10, 16, 20}, {20, 16, 20}})
        bench->Args(size);
}
BENCHMARK(ways)->Apply(sizes);
BENCHMARK(actionsOfOneFrame)->Apply(sizes);

} // namespace
