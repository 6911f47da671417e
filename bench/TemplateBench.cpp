// A full set of master tables into the store, 20,000 rows, against the plainest loop that fills the same
// records and indexes from the same texts.

#include "Compare.h"
#include "data/Battle.h"
#include "data/CData.h"
#include "data/Enemy.h"
#include "data/Equip.h"
#include "data/Skill.h"
#include "data/Unit.h"
#include "engine/World.h"
#include "toolkit/RecordMapper.h"

#include <simdjson.h>

namespace {

using namespace simdjson;

// The row is a copy that `number` changes before each writing; all other fields stay the same.
// With the key "skill" and a count of 2 the result is {"skill":[row,row]}.
template <class Row>
std::string table(std::string_view key, int count, Row row, auto number) {
    std::string text = "{\"" + std::string(key) + "\":[";
    for (int i = 0; i < count; ++i) {
        number(row, i);
        text += (i ? "," : "") + Vel::writeRecord(row);
    }
    return text + "]}";
}

// 2,000 + 8,000 + 4,000 + 3,000 + 3,000 rows make the 20,000.
struct Texts {
    std::string character, enemy, battleDetail, skill, equip;

    Texts() {
        // Gives ten digits and no duplicates, so that an index has as many entries as there are
        // rows.
        const auto byId = [](auto& row, int i) { row.id = std::to_string(1000000000 + i); };
        CTCharacter unit{
            .cId2 = "1311000110", .name = "灯守りの騎士", .exp_rate = 100, .hp = 1234, .hp_growth = 1.0213f};
        unit.profile = "遠い島の灯台で生まれ、灯を守るために旅に出た騎士。";
        character = table("character", 2000, unit, byId);
        CTEnemyData foe{.name = "影の剣兵", .level = 35, .hp = 3456, .skill1 = "110100", .reward1 = "200100"};
        // Row 250 becomes 100_010_010_2_150: the hundreds go into the fourth part, and the rest
        // plus 100 into the fifth, which therefore has three digits in each row.
        enemy = table("enemy", 8000, foe, [](auto& row, int i) {
            row.id = "100_010_010_" + std::to_string(i / 100) + "_" + std::to_string(i % 100 + 100);
        });
        battleDetail =
            table("battleDetail", 4000, CTBattleDetail{.world = 100, .lv = 12, .win_condition = "100"},
                [](auto& row, int i) { row.battle = i; });
        CTSkillData attack{.name = "灯火の一閃",
            .desc = "敵に大きな物理ダメージを与える$さらに攻撃力を上げる",
            .power = 120};
        skill = table("skill", 3000, attack, byId);
        equip = table("equip", 3000, CTEquip{.name = "旅立ちの剣", .atk = 120, .atk_growth = 1.01f}, byId);
    }
};
// Built at the first call and kept until the program ends, so that each run reads the same texts.
const Texts& texts() {
    static const Texts all;
    return all;
}

// What one would write by hand for each field: the next key, into its place.
template <class Field>
void take(ondemand::object& row, std::string_view key, Field& field) {
    // The search only goes forward from the last field read. The text must therefore have its keys
    // in the order in which the members are visited; a key that is missing or comes too early
    // makes the conversion below throw.
    auto value = row.find_field(key);
    // The view points into the parser's memory, which the next text overwrites; assigning it to
    // the string makes a copy.
    if constexpr (std::is_same_v<Field, std::string>)
        field = std::string_view(value);
    else if constexpr (std::is_same_v<Field, bool>)
        field = bool(value);
    else if constexpr (std::is_floating_point_v<Field>)
        field = Field(double(value));
    else
        field = Field(int64_t(value));
}

// Holds the rows of one table and an index that points into them, so the rows must neither move
// nor go away while the index is in use.
template <class Row>
struct ReadByHand {
    std::vector<Row> rows;
    Table<std::string, Row> index;

    void read(ondemand::parser& parser, const std::string& text, std::string_view key) {
        // The parser needs spare bytes behind the text, which this copy provides. It has to live
        // as long as the document, which reads from it on the way.
        const padded_string padded(text);
        auto document = parser.iterate(padded);
        for (ondemand::object object : document[key].get_array()) {
            Row& row = rows.emplace_back();
            engine::forEachMember<Row>(
                [&](const auto& member) { take(object, member.name, row.*member.pointer); });
            // Only for those records that have such a method; the others compile without the call.
            if constexpr (requires { row.afterRead(); }) row.afterRead();
        }
        // A second loop, because a growing vector moves its rows: pointers taken during the first
        // would be left dangling.
        for (const Row& row : rows) index.add(row.id, &row);
    }
};

struct AllByHand {
    ReadByHand<CTCharacter> character;
    ReadByHand<CTEnemyData> enemy;
    ReadByHand<CTBattleDetail> battleDetail;
    ReadByHand<CTSkillData> skill;
    ReadByHand<CTEquip> equip;
};

// At most 1.3. Both begin with throwing the tables of the last run away.
void loadTemplate(benchmark::State& state) {
    engine::World::clear();
    CData& data = engine::Object::create("CData").add<CData>();
    const Vel::ReadingManyTexts many;
    // Shared by all tables and runs, so that its buffers are allocated once and then reused.
    ondemand::parser parser;
    std::optional<AllByHand> byHand;
    bench::compare(
        state,
        [&] {
            data.resetAllDataInTitle();
            data.resetAllDataInTitle(); // the first one keeps them for whoever still looks
            data.loadTable("character", texts().character);
            data.loadTable("enemy", texts().enemy);
            data.loadTable("battleDetail", texts().battleDetail);
            data.loadTable("skill", texts().skill);
            data.loadTable("equip", texts().equip);
        },
        [&] {
            byHand.reset();
            byHand.emplace();
            byHand->character.read(parser, texts().character, "character");
            byHand->enemy.read(parser, texts().enemy, "enemy");
            byHand->battleDetail.read(parser, texts().battleDetail, "battleDetail");
            byHand->skill.read(parser, texts().skill, "skill");
            byHand->equip.read(parser, texts().equip, "equip");
        });
    // Compares what the last run of each side has left behind. As no id occurs twice, both should
    // hold 3,000 entries.
    if (data.getEquipList()->size() != byHand->equip.index.size()) state.SkipWithError("rows are missing");
}
BENCHMARK(loadTemplate)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace
