/*
 * Turns the text of each master table into rows with an index over them, and puts the result into
 * MasterTables. TableLoading::all pairs each key with its loader. Most loaders are made from
 * prepared, which builds a new index, has fill read and enter the rows, and puts it in place
 * unless the outcome is to keep the old table. Tables that grow extend the index they have, and
 * those of another shape have their own loaders. An index points at its rows, so it also holds
 * their memory.
 */
#include "data/TableLoader.h"

#include "data/Ai.h"
#include "data/Arena.h"
#include "data/Battle.h"
#include "data/CData.h"
#include "data/Enemy.h"
#include "data/Equip.h"
#include "data/Event.h"
#include "data/Experience.h"
#include "data/Gacha.h"
#include "data/Item.h"
#include "data/Map.h"
#include "data/MasterTables.h"
#include "data/Mission.h"
#include "data/Parameter.h"
#include "data/Quest.h"
#include "data/Shop.h"
#include "data/SpAttack.h"
#include "data/Unit.h"
#include "engine/JsonWriter.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/file/Resources.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"
#include "toolkit/Log.h"
#include "toolkit/RecordMapper.h"

#include <algorithm>
#include <list>
#include <map>

namespace {

using Becomes = TableLoader::Becomes;
using Policy = TableLoader::Policy;
// The values of a Policy answer, in this order, a repeated id, a text without rows and a broken
// text; those left out keep their defaults. Here a repeated id or missing rows leave the table as
// it was.
constexpr Policy allOrNothing{Becomes::Old, Becomes::Old};
// A repeated id ends the entering but keeps the rows before it, while a text without rows changes
// nothing.
constexpr Policy oldWithoutRows{Becomes::RowsBefore, Becomes::Old};
constexpr Policy emptyOnRepeatedId{Becomes::Empty, Becomes::Empty};
// Rows whose id is taken are skipped without a log entry, and the entering goes on behind them.
constexpr Policy firstOfRepeatedIds{Becomes::FirstRows};
// Differs from the next one in a repeated id, which here still keeps the rows before it.
constexpr Policy emptyOnBrokenText{Becomes::RowsBefore, Becomes::Empty, Becomes::Empty};
constexpr Policy emptyOnAnyError{Becomes::Empty, Becomes::Empty, Becomes::Empty};

// Tables that grow: which of two rows with one id stays.
enum class Stays { First, Last };

// Finds the row type inside an index, however deeply it is nested: a map of tables is first taken
// apart to its inner Table, and that names the Row.
template <class Index>
struct RowOf;
template <class Row>
struct RowOf<Rows<Row>> {
    using type = Row;
};
template <class Key, class Inner>
struct RowOf<Vel::OrderedMap<Key, Inner>> : RowOf<Inner> {};
template <class Key, class Row>
struct RowOf<Table<Key, Row>> {
    using type = Row;
};
// Only declared, for use inside decltype: from a pointer to a member of MasterTables it tells the
// type of the index held there.
template <class Class, class Index>
Index indexOf(Held<Index> Class::*);

// Enters a row under its ids; false when they are taken.
template <class Row>
bool enter(Rows<Row>& rows, const Row& row) {
    // A plain list has no ids that could clash, so each row is accepted, and rows stay in the
    // order of the text.
    rows.push_back(&row);
    return true;
}
template <class Key, class Row, class Id>
bool enter(Table<Key, Row>& table, const Row& row, Id id) {
    // The table stores the address of the row and not a copy, so the block of rows must stay alive
    // and unmoved.
    return table.add(row.*id, &row);
}
template <class Key, class Inner, class Row, class Id, class... Ids>
bool enter(Vel::OrderedMap<Key, Inner>& groups, const Row& row, Id id, Ids... ids) {
    // Uses up one id per level. For equipSale the id picks the group, which is created when it is
    // new, and seq then enters the row in that group's table. The same seq may thus occur under
    // different ids.
    return enter(groups[row.*id], row, ids...);
}

// Steps between reading and entering.

template <class Row>
const auto& curveOf(const Row& row) {
    return row.id;
}
int curveOf(const CTPlayerExp&) {
    return 0; // its ids are the ranks of one curve
}
template <class Row>
void sumUp(const Vel::RecordBlock& rows) {
    // One running total for each curve. The type of the key follows from what curveOf returns for
    // the row, without its reference and const.
    std::map<std::decay_t<decltype(curveOf(Row()))>, int> totals;
    // The total includes the row's own exp: 0, 100 and 150 give 0, 100 and 250. It is summed in
    // the order of the text, so the rows of a curve have to stand there by rising level.
    for (Row& row : rows.as<Row>()) row.cumlativeExp = totals[curveOf(row)] += row.exp;
}

template <class Row, int Row::*field>
void sortBy(const Vel::RecordBlock& rows) {
    // Sorting moves the rows within their block, so it has to happen before the index takes their
    // addresses. Groups filled afterwards are in order by this field, and rows with equal values
    // keep the order of the text.
    std::ranges::stable_sort(rows.as<Row>(), {}, field);
}

// What loading has to know of a table's type.
struct Kind {
    // CTBgm serves only to spell out the type: readBlock has the same signature for other rows, as
    // the same member takes them all.
    decltype(&Vel::readBlock<CTBgm>) read;
    void (*prepare)(const Vel::RecordBlock& rows); // before they are entered; or none
    // Enters the rows from that one on, and returns the first whose id is taken.
    size_t (*enter)(void* index, const Vel::RecordBlock& rows, size_t row);
};

// Enters the rows of a text, and returns what the table becomes.
Becomes fill(const TableLoader& table, std::string_view text, const Kind& kind, void* index,
    std::shared_ptr<const void>& memory) {
    // Comes before any policy, so an empty text clears even a table that otherwise keeps its old
    // rows.
    if (text.empty()) return Becomes::Empty; // and none ships with the client
    std::optional<Vel::RecordBlock> rows;
    // A reading that fails under guarded ends here, before anything has been entered.
    if (!engine::guarded(table.key, [&] { rows = kind.read(text, table.key); }))
        return table.policy.onBrokenText;
    if (!rows) return table.policy.withoutRows;
    if (kind.prepare) kind.prepare(*rows);
    // Hands the owner of the rows to the index. Without it the block would be freed at the end of
    // this function, and the index would point at freed rows.
    memory = rows->first;
    // Each call enters rows until one has a taken id, and returns its number, or the count when
    // all are in. With ids a, b, a, c the first call returns 2. Under FirstRows the loop steps
    // over that row and enters c; under the other policies it logs the repeat and ends.
    for (size_t row = 0; (row = kind.enter(index, *rows, row)) < rows->count; ++row) {
        if (table.policy.onRepeatedId == Becomes::FirstRows) continue;
        Vel::C::LOG_E(std::string(table.key) + ": two rows share an id, at row " + std::to_string(row));
        return table.policy.onRepeatedId;
    }
    // No repeat stopped the entering, or repeats were skipped; either way all that was entered
    // stays.
    return Becomes::RowsBefore;
}

} // namespace

// The loaders, which call each other in any order.
struct TableLoading {
    // The row type follows from the member, so an entry in the list below names only the member
    // and its ids.
    template <auto Table>
    using Row = typename RowOf<decltype(indexOf(Table))>::type;

    // A table that each load replaces. `prepare` changes the rows before they are entered under their ids.
    template <auto Table, void (*prepare)(const Vel::RecordBlock&), auto... Ids>
    static void prepared(MasterTables& tables, const TableLoader& table, std::string_view text) {
        using Index = Loaded<decltype(indexOf(Table))>;
        // Carries the steps that depend on the row type as plain function pointers, so that fill
        // needs no template parameters.
        static constexpr Kind kind{
            Vel::readBlock<Row<Table>>, prepare, [](void* index, const Vel::RecordBlock& block, size_t row) {
                // The pointer must come from this same Index type, since the cast from void cannot
                // check it. It does, as prepared passes the index that it made itself.
                auto& entered = *static_cast<Index*>(index);
                const auto rows = block.as<Row<Table>>();
                entered.reserve(rows.size());
                while (row < rows.size() && enter(entered, rows[row], Ids...)) ++row;
                // Counted from the start of the block, also when fill calls again after a repeat.
                return row;
            }};
        // The new index is filled apart from the one in use, so a load that fails midway can be
        // dropped without touching the table.
        auto index = std::make_shared<Index>();
        // The new entry in rows is the place where fill puts the owner of the block.
        const Becomes becomes = fill(table, text, kind, index.get(), index->rows.emplace_back());
        // The new index and its rows are released here together.
        if (becomes == Becomes::Old) return;
        // Rows may have been entered before the error, so they are taken out again.
        if (becomes == Becomes::Empty) index->clear();
        tables.replace(tables.*Table, std::move(index));
    }
    template <auto Table, auto... Ids>
    static constexpr auto replaced = prepared<Table, nullptr, Ids...>;

    // A table that grows with each load.
    template <auto Table, auto Id, Stays stays>
    static void grown(MasterTables& tables, const TableLoader& table, std::string_view text) {
        // A text without rows gives an empty block, which adds nothing and leaves the earlier rows
        // in place.
        const Vel::RecordBlock rows =
            Vel::readBlock<Row<Table>>(text, table.key).value_or(Vel::RecordBlock());
        auto& held = tables.*Table;
        // The first load creates the index, and later ones add to the same one.
        if (!held) held.index = std::make_shared<Loaded<decltype(indexOf(Table))>>();
        // With Stays::Last the new row takes the place of the old one in the order. With
        // Stays::First the row that came earlier stays, also across loads.
        for (const auto& row : rows.as<Row<Table>>())
            if (!held.index->add(row.*Id, &row) && stays == Stays::Last) held.index->set(row.*Id, &row);
        // The blocks of earlier loads stay held beside the new one, so a row that was replaced
        // remains readable through pointers handed out before.
        held.index->rows.push_back(rows.first);
    }

    // --- tables of another shape ---

    static void radius(MasterTables& tables, const TableLoader& table, std::string_view text) {
        // Kept in a variable because the loader gets only a view of the text, whose characters
        // must last until it returns.
        const std::string shipped = text.empty() ? shippedRadii() : "";
        replaced<&MasterTables::m_SkillRadius, &CTSkillRadius::id>(
            tables, table, text.empty() ? shipped : text);
    }

    // One file an area; its name is the id.
    static std::string shippedRadii() {
        // Builds the same layout that a delivered table has, a list of rows under the table's key.
        // The content of each file becomes a string in the json column, which afterRead of
        // CTSkillRadius parses in turn. A file that cannot be read leaves that column empty.
        engine::JsonWriter json;
        json.openObject().key("skill_radius").openArray();
        for (const auto& file : engine::Files::list(engine::Resources::folder() / "on_server/skill_radius"))
            json.openObject()
                .key("id")
                .value(file.stem().string())
                .key("json")
                .value(engine::Files::read(file).value_or(""))
                .closeObject();
        return json.closeArray().closeObject().take();
    }

    // The layout that ships is a single one, without the table around it.
    static void inMidMap(MasterTables& tables, const TableLoader& table, std::string_view text) {
        // Declared outside the block because text views it until the end of the function.
        std::string shipped;
        if (text.empty()) {
            const auto layout = engine::Resources::text("on_server/midmap/100_010");
            // Without a layout the table stays as it was, as nothing has been replaced yet.
            if (!layout) return;
            engine::JsonWriter json;
            json.openObject().key(table.key).openArray().openObject();
            json.key("id").value("100_010").key("json").value(*layout);
            // The string is stored first and viewed second, so text does not point into the
            // temporary that take returns.
            text = shipped = json.closeObject().closeArray().closeObject().take();
        }
        replaced<&MasterTables::m_InMidMapList, &CTInMidMap::id>(tables, table, text);
    }

    static void activeMap(MasterTables& tables, const TableLoader&, std::string_view text) {
        auto map = Vel::readRecord<CActiveMapData>(text);
        // The old map is handed to retire before the member is overwritten. This happens also when
        // the new text cannot be read, and then no map is left.
        tables.retire(std::move(tables.m_ActiveMapData));
        tables.m_ActiveMapData = map ? std::make_shared<const CActiveMapData>(std::move(*map)) : nullptr;
    }

    static void activeMapBg(MasterTables& tables, const TableLoader&, std::string_view text) {
        tables.m_ActiveMapBg = Vel::DataStore::fromJson(std::string(text));
    }

    static void aiType(MasterTables& tables, const TableLoader& table, std::string_view text) {
        const Vel::DataRef types = Vel::DataStore::fromJson(std::string(text));
        // Returns before anything is replaced, so the old table stays.
        if (!types) return Vel::C::LOG_E("ai_type: no JSON object");
        const auto index = std::make_shared<Loaded<Table<std::string, CTAIType>>>();
        // A list keeps its elements where they are while it grows, so the pointers in the index
        // stay right; a vector would move them.
        const auto rows = std::make_shared<std::list<CTAIType>>();
        const auto read = types->List<Vel::DataRef>(table.key);
        // A missing list counts as an empty one, and the table then becomes empty.
        for (const Vel::DataRef& row : read.value_or(std::vector<Vel::DataRef>())) {
            if (!row) continue;
            const CTAIType& type = rows->emplace_back(*row);
            // The second row of an id ends the loop. The rows before it are kept and still replace
            // the old table.
            if (index->add(type.id, &type)) continue;
            Vel::C::LOG_E("ai_type: two rows share the id " + type.id);
            break;
        }
        index->rows = {rows};
        tables.replace(tables.m_AIList, index);
    }

    // Rows of one track stand apart from each other; the store holds the tracks.
    static void stepReward(MasterTables& tables, const TableLoader& table, std::string_view text) {
        const Vel::RecordBlock rows =
            Vel::readBlock<CTStepRewardChild>(text, table.key).value_or(Vel::RecordBlock());
        // Tracks are appended while byId and the index already point at earlier ones, so they need
        // a container that does not move them.
        const auto tracks = std::make_shared<std::list<CTStepReward>>();
        const auto index = std::make_shared<Loaded<Table<std::string, CTStepReward>>>();
        // The keys are views into the ids of the rows, which this function holds for longer than
        // the map.
        std::map<std::string_view, CTStepReward*> byId;
        for (const CTStepRewardChild& row : rows.as<CTStepRewardChild>()) {
            // A reference to the entry in the map, null when the id is new, so that assigning to
            // it also records the track. Rows with ids a, b, a give track a with two rows and then
            // track b with one.
            CTStepReward*& track = byId[row.id];
            if (!track) {
                track = &tracks->emplace_back(CTStepReward{row.id, {}});
                index->add(row.id, track);
            }
            track->list.push_back(&row);
        }
        // Both are needed: the index points at the tracks, and their lists point at the rows of
        // the block.
        index->rows = {rows.first, tracks};
        tables.replace(tables.m_StepRewardData, index);
    }

    static void messages(MasterTables&, const TableLoader&, std::string_view text) {
        std::string lines(text);
        // A backslash followed by n, two characters in the text, becomes one real line break. The
        // search goes on right behind it. The work is done on a copy, as a view cannot be changed.
        for (size_t at = 0; (at = lines.find("\\n", at)) != lines.npos; ++at) lines.replace(at, 2, "\n");
        CMSG::LoadMessageCsv(lines);
    }

    static void dataVersion(MasterTables&, const TableLoader&, std::string_view text) {
        const auto version = engine::parseNumber<int>(text);
        // A text that is no number is logged and leaves the saved version alone. Without a save
        // the number is dropped.
        if (!version) return Vel::C::LOG_E("dataVersion: no number: " + std::string(text));
        if (CSave* save = CSave::I()) save->SetDataVersion(*version);
    }

    static std::span<const TableLoader> all();
};

std::span<const TableLoader> TableLoading::all() {
    // The array is static, so the span returned and the pointers into it stay valid. Entries
    // without a policy take the default one. The order matters for rows that look others up while
    // they are read: skill_radius has to stand before skill, and tile_type_move before tile_type.
    static constexpr TableLoader tables[]{
        {"character", "json/character", replaced<&MasterTables::m_CharacterList, &CTCharacter::id>},
        {"character_image", "json/character_image",
            replaced<&MasterTables::m_CharacterImageList, &CTCharacterImage::id>},
        {"character_home_voice", "json/character_home_voice",
            replaced<&MasterTables::m_CharacterHomeVoiceList>},
        {"characterExp", "json/character_exp",
            prepared<&MasterTables::m_CharacterExpTable, sumUp<CTCharacterExp>, &CTCharacterExp::id>},
        {"characterEvolution", "json/character_evolution",
            replaced<&MasterTables::m_characterEvolution, &CTCharacterEvolution::id>, oldWithoutRows},
        {"characterSkill", "json/charcter_skill",
            replaced<&MasterTables::m_characterSkill, &CTCharacterSkill::id>, oldWithoutRows},
        {"sp_attack", "json/sp_attack", replaced<&MasterTables::m_SPAttackData, &CTSPAttack::key>},
        {"in_midmap", "", inMidMap, emptyOnBrokenText},
        {"midmap", "json/midmap", replaced<&MasterTables::m_MidMapList, &CTMidMapData::id>, allOrNothing},
        {"quest", "json/quest", replaced<&MasterTables::m_QuestList, &CTQuestData::id>, emptyOnAnyError},
        {"questMission", "json/quest_mission",
            replaced<&MasterTables::m_QuestMissionList, &CTQuestMission::id>, allOrNothing},
        {"questMissionReward", "json/quest_mission_reward",
            replaced<&MasterTables::m_QuestMissionRewardList, &CTQuestMissionReward::id>, allOrNothing},
        {"enemy", "json/enemy", grown<&MasterTables::m_EnemyList, &CTEnemyData::id, Stays::Last>},
        {"ally", "json/ally", replaced<&MasterTables::m_AllyList, &CTAlly::id>, allOrNothing},
        {"battle", "json/battle", grown<&MasterTables::m_BattleDataList, &CTBattleData::id, Stays::First>},
        {"battleDetail", "json/battle_detail",
            grown<&MasterTables::m_BattleDetailList, &CTBattleDetail::id, Stays::First>},
        {"skill_effect", "json/skill_effect",
            replaced<&MasterTables::m_SkillEffectData, &CTSkillEffectData::id>},
        {"skill_radius", "", radius}, // skills look their areas up in it
        {"skill", "json/skill", replaced<&MasterTables::m_SkillData, &CTSkillData::id>},
        {"skill_condition", "json/skill_condition",
            replaced<&MasterTables::m_SkillCondition, &CTSkillCondition::id>},
        {"winlose_condition", "json/winlose_condition",
            replaced<&MasterTables::m_WinloseCondition, &CTWinloseCondition::id>},
        {"mystery_mastery", "json/mystery_mastery",
            prepared<&MasterTables::m_MysteryMastery, sumUp<CTMysteryMastery>, &CTMysteryMastery::id,
                &CTMysteryMastery::level>,
            allOrNothing},
        {"active_map", "battle/100_010_010_010", activeMap},
        {"battle_map_bg", "battle_bg/100_010_010_010", activeMapBg},
        {"element_advantage", "json/element_advantage",
            replaced<&MasterTables::m_ElementAdvantage, &CTElementAdvantage::id>},
        {"exp_battle_rate", "json/exp_battle_rate",
            replaced<&MasterTables::m_ExpBattleRate, &CTExpBattleRate::id>},
        {"reward", "json/reward", replaced<&MasterTables::m_RewardData, &CTReward::id>},
        {"map_object", "json/map_object", replaced<&MasterTables::m_MapObjectData, &CTMapObject::id>},
        {"ai_type", "json/ai_type", aiType},
        {"ai_move", "json/ai_move", replaced<&MasterTables::m_AIMoveList, &CTAIMove::id>},
        {"equip", "json/equip", replaced<&MasterTables::m_EquipList, &CTEquip::id>},
        {"equipExp", "json/equip_exp",
            prepared<&MasterTables::m_EquipExpTable, sumUp<CTEquipExp>, &CTEquipExp::id>, oldWithoutRows},
        {"equipSale", "json/equip_sale",
            replaced<&MasterTables::m_EquipSaleList, &CTEquipSale::id, &CTEquipSale::seq>, emptyOnRepeatedId},
        {"equipEvolution", "json/equip_evolution",
            replaced<&MasterTables::m_EquipEvolutionList, &CTEquipEvolution::id>, emptyOnRepeatedId},
        {"gachaInfo", "json/gacha_info", replaced<&MasterTables::m_GachaInfo, &CTGachaInfo::id>},
        {"gachaData", "json/gacha_data", replaced<&MasterTables::m_GacahData, &CTGachaData::id>},
        {"gachaContents", "json/gacha_contents",
            replaced<&MasterTables::m_GacahContents, &CTGachaContent::key>, firstOfRepeatedIds},
        {"scratchInfo", "json/scratch_info", replaced<&MasterTables::m_ScratchInfo, &CTScratchInfo::id>,
            oldWithoutRows},
        {"shop", "json/shop", replaced<&MasterTables::m_shopList, &CTShop::id>, allOrNothing},
        {"shopItemList", "json/shop_item",
            prepared<&MasterTables::m_shopItemList, sortBy<CTShopItem, &CTShopItem::seq>, &CTShopItem::id>,
            oldWithoutRows},
        {"item", "json/item", replaced<&MasterTables::m_Item, &CTItem::id>, allOrNothing},
        {"itemPack", "json/item_pack", replaced<&MasterTables::m_ItemPack, &CTItemPack::id>, oldWithoutRows},
        {"loginBonus", "json/login_bonus", replaced<&MasterTables::m_loginBonus, &CTLoginBonus::id>,
            allOrNothing},
        {"loginBonusItem", "json/login_bonus_item",
            prepared<&MasterTables::m_loginBonusItem, sortBy<CTLoginBonusItem, &CTLoginBonusItem::day>,
                &CTLoginBonusItem::id>,
            oldWithoutRows},
        {"tile_type_move", "json/tile_type_move", replaced<&MasterTables::m_TileTypeMoveData>},
        {"tile_type", "json/tile_type",
            replaced<&MasterTables::m_TileTypeData, &CTTileType::id>}, // needs the one before
        {"move_type", "json/move_type",
            replaced<&MasterTables::m_MoveTypeData, &CTMoveType::id>}, // needs the one before
        {"playerExp", "json/player_exp",
            prepared<&MasterTables::m_PlayerExpTable, sumUp<CTPlayerExp>, &CTPlayerExp::id>},
        {"playerStatus", "json/player_status",
            replaced<&MasterTables::m_PlayerStatusTable, &CTPlayerStatus::id>},
        {"buf", "json/buf", replaced<&MasterTables::m_Buf, &CTBuf::id>},
        {"msg", "", messages},
        {"gameParams", "json/game_parameter", replaced<&MasterTables::m_gameParameter, &CTGameParameter::id>,
            allOrNothing},
        {"scenario", "json/scenario", replaced<&MasterTables::m_scenarioList, &CTScenario::id>, allOrNothing},
        {"arena", "json/arena", replaced<&MasterTables::m_ArenaData, &CTArenaData::id>, allOrNothing},
        {"step_reward", "json/step_reward", stepReward},
        {"mission_category", "json/mission_category",
            replaced<&MasterTables::m_MissionCategory, &CTMissionCategory::id>, allOrNothing},
        {"mission", "json/mission", replaced<&MasterTables::m_Mission, &CTMission::id>, allOrNothing},
        {"functionalTutorial", "json/functional_tutorial",
            replaced<&MasterTables::m_FunctionalTutorial, &CTFunctionalTutorial::ID>, oldWithoutRows},
        {"functionRelease", "json/function_release",
            replaced<&MasterTables::m_FunctionReleaseList, &CTFunctionRelease::ID>, allOrNothing},
        {"dataVersion", "", dataVersion},
        {"holiday", "json/holiday", replaced<&MasterTables::m_HolidayList>},
        {"bgm", "json/bgm", replaced<&MasterTables::m_BgmList, &CTBgm::id>, allOrNothing},
        {"banner", "", replaced<&MasterTables::m_Banner, &CTBanner::id>, allOrNothing},
        {"campaign", "", replaced<&MasterTables::m_Campaign, &CTCampaign::id>, allOrNothing},
        {"arena_floor_exp", "", replaced<&MasterTables::m_ArenaFloorExp, &CTArenaFloorExp::key>},
        {"events", "", replaced<&MasterTables::m_eventList, &CTEvent::id>, allOrNothing},
        {"event_tutorial", "", replaced<&MasterTables::m_eventTutorialList, &CTEventTutorial::eventId>,
            oldWithoutRows},
        {"item_get", "json/item_get", replaced<&MasterTables::m_itemGet, &CTItemGet::id>},
    };
    return tables;
}

std::span<const TableLoader> TableLoader::all() {
    return TableLoading::all();
}

const TableLoader* TableLoader::find(std::string_view key) {
    // Compares the keys one after the other, and the case of the letters counts.
    const auto found = std::ranges::find(all(), key, &TableLoader::key);
    // Each call of all gives a span over the same array, so the two ends can be compared. An
    // unknown key gives null, which the caller has to check.
    return found == all().end() ? nullptr : &*found;
}
