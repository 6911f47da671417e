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
#include "data/Mission.h"
#include "data/Parameter.h"
#include "data/Quest.h"
#include "data/Shop.h"
#include "data/SpAttack.h"
#include "data/Unit.h"
#include "engine/Log.h"
#include "engine/file/Resources.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"
#include "toolkit/JsonWriter.h"
#include "toolkit/Numbers.h"
#include "toolkit/RecordMapper.h"

#include <algorithm>
#include <list>
#include <map>

namespace {

// What a table becomes when its text is not as it should be.
enum class Becomes {
    RowsBefore, // those before the repeated id
    FirstRows,  // the first one of each id
    Old,        // as it was
    Empty
};

struct Policy {
    Becomes onRepeatedId = Becomes::RowsBefore;
    Becomes withoutRows = Becomes::Empty; // the key around the rows is missing
    Becomes onBrokenText = Becomes::Old;
};
constexpr Policy usual;
constexpr Policy allOrNothing{Becomes::Old, Becomes::Old};
constexpr Policy oldWithoutRows{Becomes::RowsBefore, Becomes::Old};
constexpr Policy emptyOnRepeatedId{Becomes::Empty, Becomes::Empty};
constexpr Policy firstOfRepeatedIds{Becomes::FirstRows};
constexpr Policy emptyOnBrokenText{Becomes::RowsBefore, Becomes::Empty, Becomes::Empty};
constexpr Policy emptyOnAnyError{Becomes::Empty, Becomes::Empty, Becomes::Empty};

// Tables that grow: which of two rows with one id stays.
enum class Stays { First, Last };

template <class Index>
struct RowOf;
template <class Row>
struct RowOf<Rows<Row>> {
    using type = Row;
};
template <class Key, class Inner>
struct RowOf<Vel::OrderedMap<Key, Inner>> : RowOf<Inner> {};
template <class Row>
struct RowOf<const Row*> {
    using type = Row;
};
template <class Class, class Index>
Index indexOf(Held<Index> Class::*);

// Enters a row under its ids; false when they are taken.
template <class Row>
bool enter(Rows<Row>& rows, const Row& row) {
    rows.push_back(&row);
    return true;
}
template <class Key, class Row, class Id>
bool enter(Table<Key, Row>& table, const Row& row, Id id) {
    return table.add(row.*id, &row);
}
template <class Key, class Inner, class Row, class Id, class... Ids>
bool enter(Vel::OrderedMap<Key, Inner>& groups, const Row& row, Id id, Ids... ids) {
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
void sumUp(std::vector<Row>& rows) {
    std::map<std::decay_t<decltype(curveOf(rows[0]))>, int> totals;
    for (Row& row : rows) row.cumlativeExp = totals[curveOf(row)] += row.exp;
}

template <auto Field, class Row>
void sortBy(std::vector<Row>& rows) {
    std::ranges::stable_sort(rows, {}, Field);
}

} // namespace

// The loaders stand in here for their access to the tables.
struct TableLoading {
    template <auto Table>
    using Row = typename RowOf<decltype(indexOf(Table))>::type;
    template <auto Table>
    using Prepare = void (*)(std::vector<Row<Table>>&);

    // A table that each load replaces.
    template <auto Table, auto... Ids>
    static auto replaced(Policy policy = usual, Prepare<Table> prepare = nullptr) {
        return [=](CData& data, std::string_view key, std::string_view text) {
            using Index = decltype(indexOf(Table));
            auto& held = data.*Table;
            const auto become = [&](Becomes what) {
                if (what == Becomes::Empty) data.replace(held, {std::make_shared<Index>(), {}});
            };

            if (text.empty()) return become(Becomes::Empty); // and none ships with the client

            std::optional<std::vector<Row<Table>>> read;
            if (!engine::guarded(key, [&] { read = Vel::readRows<Row<Table>>(text, key); }))
                return become(policy.onBrokenText);
            if (!read) return become(policy.withoutRows);
            if (prepare) prepare(*read);

            const auto rows = std::make_shared<const std::vector<Row<Table>>>(std::move(*read));
            const auto index = std::make_shared<Index>();
            index->reserve(rows->size());
            for (const auto& row : *rows) {
                if (enter(*index, row, Ids...) || policy.onRepeatedId == Becomes::FirstRows) continue;
                engine::logError(std::string(key) + ": two rows share an id, at row " +
                                 std::to_string(&row - rows->data()));
                if (policy.onRepeatedId != Becomes::RowsBefore) return become(policy.onRepeatedId);
                break;
            }
            data.replace(held, {index, {rows}});
        };
    }

    // A table that grows with each load.
    template <auto Table, auto Id>
    static auto grown(Stays stays) {
        return [=](CData& data, std::string_view key, std::string_view text) {
            auto read = Vel::readRows<Row<Table>>(text, key);
            if (!read) read.emplace();
            const auto rows = std::make_shared<const std::vector<Row<Table>>>(std::move(*read));
            auto& held = data.*Table;
            if (!held) held.index = std::make_shared<decltype(indexOf(Table))>();
            for (const auto& row : *rows)
                if (!held.index->add(row.*Id, &row) && stays == Stays::Last) held.index->set(row.*Id, &row);
            held.rows.push_back(rows);
        };
    }

    // --- tables of another shape ---

    static void radius(CData& data, std::string_view key, std::string_view text) {
        replaced<&CData::m_SkillRadius, &CTSkillRadius::id>()(
            data, key, text.empty() ? shippedRadii() : std::string(text));
    }

    // One file an area; its name is the id.
    static std::string shippedRadii() {
        Vel::JsonWriter json;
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
    static void inMidMap(CData& data, std::string_view key, std::string_view text) {
        std::string shipped;
        if (text.empty()) {
            const auto layout = engine::Resources::text("on_server/midmap/100_010");
            if (!layout) return;
            Vel::JsonWriter json;
            json.openObject().key(key).openArray().openObject();
            json.key("id").value("100_010").key("json").value(*layout);
            text = shipped = json.closeObject().closeArray().closeObject().take();
        }
        replaced<&CData::m_InMidMapList, &CTInMidMap::id>(emptyOnBrokenText)(data, key, text);
    }

    static void activeMap(CData& data, std::string_view, std::string_view text) {
        auto map = Vel::readRecord<CActiveMapData>(text);
        data.retired_.push_back(std::move(data.m_ActiveMapData));
        data.m_ActiveMapData = map ? std::make_shared<const CActiveMapData>(std::move(*map)) : nullptr;
    }

    static void activeMapBg(CData& data, std::string_view, std::string_view text) {
        data.m_ActiveMapBg = Vel::DataStore::fromJson(std::string(text));
    }

    static void aiType(CData& data, std::string_view key, std::string_view text) {
        const Vel::DataRef table = Vel::DataStore::fromJson(std::string(text));
        if (!table) return engine::logError("ai_type: no JSON object");
        const auto index = std::make_shared<Table<std::string, CTAIType>>();
        const auto rows = std::make_shared<std::list<CTAIType>>();
        const auto read = table->List<Vel::DataRef>(key);
        for (const Vel::DataRef& row : read.value_or(std::vector<Vel::DataRef>())) {
            if (!row) continue;
            const CTAIType& type = rows->emplace_back(*row);
            if (index->add(type.id, &type)) continue;
            engine::logError("ai_type: two rows share the id " + type.id);
            break;
        }
        data.replace(data.m_AIList, {index, {rows}});
    }

    // Rows of one track stand apart from each other; the store holds the tracks.
    static void stepReward(CData& data, std::string_view key, std::string_view text) {
        auto read = Vel::readRows<CTStepRewardChild>(text, key);
        const auto rows = std::make_shared<std::vector<CTStepRewardChild>>(
            std::move(read).value_or(std::vector<CTStepRewardChild>()));
        const auto tracks = std::make_shared<std::list<CTStepReward>>();
        const auto index = std::make_shared<Table<std::string, CTStepReward>>();
        std::map<std::string_view, CTStepReward*> byId;
        for (const CTStepRewardChild& row : *rows) {
            CTStepReward*& track = byId[row.id];
            if (!track) {
                track = &tracks->emplace_back(CTStepReward{row.id, {}});
                index->add(row.id, track);
            }
            track->list.push_back(&row);
        }
        data.replace(data.m_StepRewardData, {index, {rows, tracks}});
    }

    static void messages(CData&, std::string_view, std::string_view text) {
        std::string lines(text);
        for (size_t at = 0; (at = lines.find("\\n", at)) != lines.npos; ++at) lines.replace(at, 2, "\n");
        CMSG::LoadMessageCsv(lines);
    }

    static void dataVersion(CData&, std::string_view, std::string_view text) {
        const auto version = Vel::parseNumber<int>(text);
        if (!version) return engine::logError("dataVersion: no number: " + std::string(text));
        if (CSave* save = CSave::I()) save->SetDataVersion(*version);
    }

    static const std::vector<TableLoader>& all();
};

const std::vector<TableLoader>& TableLoading::all() {
    static const std::vector<TableLoader> tables{
        {"character", "json/character", replaced<&CData::m_CharacterList, &CTCharacter::id>()},
        {"character_image", "json/character_image",
         replaced<&CData::m_CharacterImageList, &CTCharacterImage::id>()},
        {"character_home_voice", "json/character_home_voice", replaced<&CData::m_CharacterHomeVoiceList>()},
        {"characterExp", "json/character_exp",
         replaced<&CData::m_CharacterExpTable, &CTCharacterExp::id>(usual, sumUp<CTCharacterExp>)},
        {"characterEvolution", "json/character_evolution",
         replaced<&CData::m_characterEvolution, &CTCharacterEvolution::id>(oldWithoutRows)},
        {"characterSkill", "json/charcter_skill",
         replaced<&CData::m_characterSkill, &CTCharacterSkill::id>(oldWithoutRows)},
        {"sp_attack", "json/sp_attack", replaced<&CData::m_SPAttackData, &CTSPAttack::key>()},
        {"in_midmap", "", inMidMap},
        {"midmap", "json/midmap", replaced<&CData::m_MidMapList, &CTMidMapData::id>(allOrNothing)},
        {"quest", "json/quest", replaced<&CData::m_QuestList, &CTQuestData::id>(emptyOnAnyError)},
        {"questMission", "json/quest_mission",
         replaced<&CData::m_QuestMissionList, &CTQuestMission::id>(allOrNothing)},
        {"questMissionReward", "json/quest_mission_reward",
         replaced<&CData::m_QuestMissionRewardList, &CTQuestMissionReward::id>(allOrNothing)},
        {"enemy", "json/enemy", grown<&CData::m_EnemyList, &CTEnemyData::id>(Stays::Last)},
        {"ally", "json/ally", replaced<&CData::m_AllyList, &CTAlly::id>(allOrNothing)},
        {"battle", "json/battle", grown<&CData::m_BattleDataList, &CTBattleData::id>(Stays::First)},
        {"battleDetail", "json/battle_detail",
         grown<&CData::m_BattleDetailList, &CTBattleDetail::id>(Stays::First)},
        {"skill_effect", "json/skill_effect", replaced<&CData::m_SkillEffectData, &CTSkillEffectData::id>()},
        {"skill_radius", "", radius}, // skills look their areas up in it
        {"skill", "json/skill", replaced<&CData::m_SkillData, &CTSkillData::id>()},
        {"skill_condition", "json/skill_condition",
         replaced<&CData::m_SkillCondition, &CTSkillCondition::id>()},
        {"winlose_condition", "json/winlose_condition",
         replaced<&CData::m_WinloseCondition, &CTWinloseCondition::id>()},
        {"mystery_mastery", "json/mystery_mastery",
         replaced<&CData::m_MysteryMastery, &CTMysteryMastery::id, &CTMysteryMastery::level>(
             allOrNothing, sumUp<CTMysteryMastery>)},
        {"active_map", "battle/100_010_010_010", activeMap},
        {"battle_map_bg", "battle_bg/100_010_010_010", activeMapBg},
        {"element_advantage", "json/element_advantage",
         replaced<&CData::m_ElementAdvantage, &CTElementAdvantage::id>()},
        {"exp_battle_rate", "json/exp_battle_rate",
         replaced<&CData::m_ExpBattleRate, &CTExpBattleRate::id>()},
        {"reward", "json/reward", replaced<&CData::m_RewardData, &CTReward::id>()},
        {"map_object", "json/map_object", replaced<&CData::m_MapObjectData, &CTMapObject::id>()},
        {"ai_type", "json/ai_type", aiType},
        {"ai_move", "json/ai_move", replaced<&CData::m_AIMoveList, &CTAIMove::id>()},
        {"equip", "json/equip", replaced<&CData::m_EquipList, &CTEquip::id>()},
        {"equipExp", "json/equip_exp",
         replaced<&CData::m_EquipExpTable, &CTEquipExp::id>(oldWithoutRows, sumUp<CTEquipExp>)},
        {"equipSale", "json/equip_sale",
         replaced<&CData::m_EquipSaleList, &CTEquipSale::id, &CTEquipSale::seq>(emptyOnRepeatedId)},
        {"equipEvolution", "json/equip_evolution",
         replaced<&CData::m_EquipEvolutionList, &CTEquipEvolution::id>(emptyOnRepeatedId)},
        {"gachaInfo", "json/gacha_info", replaced<&CData::m_GachaInfo, &CTGachaInfo::id>()},
        {"gachaData", "json/gacha_data", replaced<&CData::m_GacahData, &CTGachaData::id>()},
        {"gachaContents", "json/gacha_contents",
         replaced<&CData::m_GacahContents, &CTGachaContent::key>(firstOfRepeatedIds)},
        {"scratchInfo", "json/scratch_info",
         replaced<&CData::m_ScratchInfo, &CTScratchInfo::id>(oldWithoutRows)},
        {"shop", "json/shop", replaced<&CData::m_shopList, &CTShop::id>(allOrNothing)},
        {"shopItemList", "json/shop_item",
         replaced<&CData::m_shopItemList, &CTShopItem::id>(oldWithoutRows, sortBy<&CTShopItem::seq>)},
        {"item", "json/item", replaced<&CData::m_Item, &CTItem::id>(allOrNothing)},
        {"itemPack", "json/item_pack", replaced<&CData::m_ItemPack, &CTItemPack::id>(oldWithoutRows)},
        {"loginBonus", "json/login_bonus", replaced<&CData::m_loginBonus, &CTLoginBonus::id>(allOrNothing)},
        {"loginBonusItem", "json/login_bonus_item",
         replaced<&CData::m_loginBonusItem, &CTLoginBonusItem::id>(oldWithoutRows,
                                                                   sortBy<&CTLoginBonusItem::day>)},
        {"tile_type_move", "json/tile_type_move", replaced<&CData::m_TileTypeMoveData>()},
        {"tile_type", "json/tile_type",
         replaced<&CData::m_TileTypeData, &CTTileType::id>()}, // needs the one before
        {"move_type", "json/move_type",
         replaced<&CData::m_MoveTypeData, &CTMoveType::id>()}, // needs the one before
        {"playerExp", "json/player_exp",
         replaced<&CData::m_PlayerExpTable, &CTPlayerExp::id>(usual, sumUp<CTPlayerExp>)},
        {"playerStatus", "json/player_status", replaced<&CData::m_PlayerStatusTable, &CTPlayerStatus::id>()},
        {"buf", "json/buf", replaced<&CData::m_Buf, &CTBuf::id>()},
        {"msg", "", messages},
        {"gameParams", "json/game_parameter",
         replaced<&CData::m_gameParameter, &CTGameParameter::id>(allOrNothing)},
        {"scenario", "json/scenario", replaced<&CData::m_scenarioList, &CTScenario::id>(allOrNothing)},
        {"arena", "json/arena", replaced<&CData::m_ArenaData, &CTArenaData::id>(allOrNothing)},
        {"step_reward", "json/step_reward", stepReward},
        {"mission_category", "json/mission_category",
         replaced<&CData::m_MissionCategory, &CTMissionCategory::id>(allOrNothing)},
        {"mission", "json/mission", replaced<&CData::m_Mission, &CTMission::id>(allOrNothing)},
        {"functionalTutorial", "json/functional_tutorial",
         replaced<&CData::m_FunctionalTutorial, &CTFunctionalTutorial::ID>(oldWithoutRows)},
        {"functionRelease", "json/function_release",
         replaced<&CData::m_FunctionReleaseList, &CTFunctionRelease::ID>(allOrNothing)},
        {"dataVersion", "", dataVersion},
        {"holiday", "json/holiday", replaced<&CData::m_HolidayList>()},
        {"bgm", "json/bgm", replaced<&CData::m_BgmList, &CTBgm::id>(allOrNothing)},
        {"banner", "", replaced<&CData::m_Banner, &CTBanner::id>(allOrNothing)},
        {"campaign", "", replaced<&CData::m_Campaign, &CTCampaign::id>(allOrNothing)},
        {"arena_floor_exp", "", replaced<&CData::m_ArenaFloorExp, &CTArenaFloorExp::key>()},
        {"events", "", replaced<&CData::m_eventList, &CTEvent::id>(allOrNothing)},
        {"event_tutorial", "",
         replaced<&CData::m_eventTutorialList, &CTEventTutorial::eventId>(oldWithoutRows)},
        {"item_get", "json/item_get", replaced<&CData::m_itemGet, &CTItemGet::id>()},
    };
    return tables;
}

std::span<const TableLoader> TableLoader::all() {
    return TableLoading::all();
}

const TableLoader* TableLoader::find(std::string_view key) {
    const auto found = std::ranges::find(all(), key, &TableLoader::key);
    return found == all().end() ? nullptr : &*found;
}
