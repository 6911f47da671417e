// The master data as the store holds it: what the loaders fill and CData's look-ups read.
#pragma once

#include "data/Ai.h"
#include "data/Arena.h"
#include "data/Battle.h"
#include "data/Enemy.h"
#include "data/Enums.h"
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
#include "data/Skill.h"
#include "data/SpAttack.h"
#include "data/Table.h"
#include "data/Unit.h"
#include "toolkit/DataRef.h"

#include <optional>

// Tells at compile time whether an index holds one row for a key. Held::find branches on it,
// because a miss means a null pointer for a table but an empty list for groups. What matches no
// specialization counts as not a table.
template <class Index>
constexpr bool isTable = false;
template <class Key, class Row>
constexpr bool isTable<Table<Key, Row>> = true;

// A table with the memory of its rows.
template <class Index>
struct Loaded : Index {
    // Owners of the memory that the index's row pointers lead into. As shared_ptr<const void> they
    // can own blocks of different types, since each keeps the deleter it was made with. Dropping
    // an entry early would leave pointers in the index dangling.
    std::vector<std::shared_ptr<const void>> rows;
};

// A table in the store: none until it is loaded.
template <class Index>
struct Held {
    // Null and empty are different states: null means not loaded, while a loaded table may have no
    // rows. The look-ups below give the same answer for both, so whoever must know the difference
    // asks the bool operator or get().
    std::shared_ptr<Loaded<Index>> index;

    explicit operator bool() const { return index != nullptr; }
    // Borrowed, and null before loading. A caller may hold it across a replace only because
    // MasterTables retires the old table instead of freeing it.
    const Index* get() const { return index.get(); }

    // The row with the id, or none; of groups, the group, or an empty one.
    template <class Key>
    decltype(auto) find(const Key& key) const {
        // A table that is not loaded joins the path of a missing key here: both leave `found`
        // null.
        const auto* found = index ? index->find(key) : nullptr;
        // The branch is settled at compile time, so the two kinds can differ in return type: a
        // pointer for tables, a reference for groups.
        if constexpr (isTable<Index>) {
            return found;
        } else {
            // Static, because the reference to it outlives the call. Callers can therefore loop
            // over an unknown group without a check, but cannot tell it from a group that has no
            // rows.
            static const std::remove_cvref_t<decltype(*found)> none{};
            return (found ? *found : none);
        }
    }

    // The rows that pass, in the order of the table.
    template <class Test>
    auto select(Test passes) const {
        // The decltype is not evaluated, so `index` may be null here; it only names the row
        // pointer's type.
        std::vector<decltype((*index->begin()).second)> rows;
        if (index)
            for (const auto& [id, row] : *index)
                if (passes(*row)) rows.push_back(row);
        // Pointers to the table's own rows, not copies: they stay good as long as the rows' memory
        // is owned.
        return rows;
    }

    // The first row that passes, or none.
    template <class Test>
    auto first(Test passes) const {
        // Typed like `row`, so that both return statements deduce the same type; returning a bare
        // nullptr would not compile beside `return row`.
        decltype((*index->begin()).second) none = nullptr;
        if (index)
            for (const auto& [id, row] : *index)
                if (passes(*row)) return row;
        return none;
    }
};

// What survives the title screen.
struct LastingTables {
    Held<Table<std::string, CTEvent>> m_eventList;
    Held<Groups<std::string, CTEventTutorial>> m_eventTutorialList;
    // Optional, to keep a ranking that is not there apart from one without entries.
    std::optional<std::vector<CArenaRanking>> m_ArenaRanking;
    Vel::OrderedMap<std::string, std::vector<CEventRanking>> m_eventRanking;
    std::vector<int> m_ArenaBasePointList, m_ArenaWinSequenceList, m_ArenaTicketBonusList,
        m_ArenaBorderPointList;
    std::string m_RankingArenaId;
    int m_ArenaCategory = 0;
    // CData::getRubyMessage hands out a reference to ScenarioRubyMessage, so a later
    // sendRubyMessage changes the text under those who kept it.
    std::string m_strScenarioDataBuffer, ScenarioRubyMessage;
    bool SendRubyMessageFlg = false;
};

// The lasting part is a base, so it can be handled as a unit apart from the fields below, while
// CData reaches both in the same way.
struct MasterTables : LastingTables {
    // Shared and const: whoever holds a copy keeps the map data alive after this pointer moves on.
    std::shared_ptr<const CActiveMapData> m_ActiveMapData;
    Vel::DataRef m_ActiveMapBg;
    Held<Table<std::string, CTCharacter>> m_CharacterList;
    Held<Table<std::string, CTCharacterImage>> m_CharacterImageList;
    // Plain rows have no key, so Held's find, select and first do not fit them; they are walked
    // through get().
    Held<Rows<CTCharacterHomeVoice>> m_CharacterHomeVoiceList;
    Held<Table<std::string, CTMidMapData>> m_MidMapList;
    Held<Table<std::string, CTQuestData>> m_QuestList;
    Held<Table<std::string, CTQuestMission>> m_QuestMissionList;
    Held<Table<std::string, CTBattleData>> m_BattleDataList;
    Held<Table<std::string, CTBattleDetail>> m_BattleDetailList;
    Held<Table<std::string, CTQuestMissionReward>> m_QuestMissionRewardList;
    Held<Table<std::string, CTEnemyData>> m_EnemyList;
    Held<Table<std::string, CTInMidMap>> m_InMidMapList;
    Held<Table<std::string, CTSkillData>> m_SkillData;
    Held<Table<std::string, CTSkillCondition>> m_SkillCondition;
    Held<Table<std::string, CTReward>> m_RewardData;
    Held<Table<std::string, CTMapObject>> m_MapObjectData;
    Held<Table<std::string, CTSkillEffectData>> m_SkillEffectData;
    Held<Table<std::string, CTSkillRadius>> m_SkillRadius;
    Held<NumberedGroups<std::string, CTMysteryMastery>> m_MysteryMastery;
    Held<Table<int, CTMoveType>> m_MoveTypeData;
    Held<Rows<CTTileTypeMove>> m_TileTypeMoveData;
    Held<Table<Element, CTElementAdvantage>> m_ElementAdvantage;
    Held<Table<std::string, CTSPAttack>> m_SPAttackData;
    Held<Table<std::string, CTGachaInfo>> m_GachaInfo;
    Held<Groups<std::string, CTGachaData>> m_GacahData;
    Held<Table<std::string, CTGachaContent>> m_GacahContents;
    Held<Groups<std::string, CTScratchInfo>> m_ScratchInfo;
    Held<Table<int, CTTileType>> m_TileTypeData;
    Held<Table<int, CTPlayerExp>> m_PlayerExpTable;
    Held<Groups<int, CTCharacterExp>> m_CharacterExpTable;
    Held<Table<int, CTPlayerStatus>> m_PlayerStatusTable;
    Held<Table<std::string, CTEquip>> m_EquipList;
    Held<Groups<int, CTEquipExp>> m_EquipExpTable;
    Held<NumberedGroups<std::string, CTEquipSale>> m_EquipSaleList;
    Held<Table<std::string, CTEquipEvolution>> m_EquipEvolutionList;
    Held<Table<int, CTExpBattleRate>> m_ExpBattleRate;
    Held<Groups<std::string, CTCharacterEvolution>> m_characterEvolution;
    Held<Groups<std::string, CTCharacterSkill>> m_characterSkill;
    Held<Table<std::string, CTShop>> m_shopList;
    Held<Groups<std::string, CTShopItem>> m_shopItemList;
    Held<Table<std::string, CTItem>> m_Item;
    Held<Groups<std::string, CTItemPack>> m_ItemPack;
    Held<Table<std::string, CTBuf>> m_Buf;
    Held<Table<std::string, CTGameParameter>> m_gameParameter;
    Held<Table<std::string, CTScenario>> m_scenarioList;
    Held<Table<std::string, CTAIType>> m_AIList;
    Held<Table<std::string, CTAIMove>> m_AIMoveList;
    Held<Table<std::string, CTAlly>> m_AllyList;
    Held<Table<std::string, CTWinloseCondition>> m_WinloseCondition;
    Held<Table<std::string, CTLoginBonus>> m_loginBonus;
    Held<Groups<std::string, CTLoginBonusItem>> m_loginBonusItem;
    Held<Table<std::string, CTArenaData>> m_ArenaData;
    Held<Table<std::string, CTArenaFloorExp>> m_ArenaFloorExp;
    Held<Table<std::string, CTStepReward>> m_StepRewardData;
    Held<Table<std::string, CTMissionCategory>> m_MissionCategory;
    Held<Table<std::string, CTMission>> m_Mission;
    // The key has the type of the row's ID field, which afterRead finds from the text id. Groups,
    // because a feature may have several pages.
    Held<Groups<FUNCTIONAL_TUTORIAL_FLAG, CTFunctionalTutorial>> m_FunctionalTutorial;
    Held<Table<LIMITED_FUNCTION, CTFunctionRelease>> m_FunctionReleaseList;
    Held<Table<int, CTBanner>> m_Banner;
    Held<Table<std::string, CTCampaign>> m_Campaign;
    Held<Table<std::string, CTBgm>> m_BgmList;
    Held<Rows<CTHoliday>> m_HolidayList;
    // Plain strings without rows to own, so an optional does what Held does elsewhere: it tells
    // not loaded from empty.
    std::optional<Vel::OrderedMap<std::string, std::string>> m_AttributionList;
    Held<Groups<std::string, CTItemGet>> m_itemGet;

    // Puts a new table in the place of the old one.
    template <class Index>
    void replace(Held<Index>& held, std::shared_ptr<Loaded<Index>> table = nullptr) {
        // After the swap `table` holds the old index. With the default argument the held table
        // goes back to not loaded.
        held.index.swap(table);
        // Rows found earlier are raw pointers into the old table and would dangle if it were freed
        // here. On a first load there is no old table, and a null entry is kept.
        retire(std::move(table));
    }
    // Keeps what was replaced, for those who still hold its rows.
    void retire(std::shared_ptr<const void> old) { retired.push_back(std::move(old)); }
    // Gains one entry with each replace, and holds the old tables until it is cleared or the store
    // is destroyed.
    std::vector<std::shared_ptr<const void>> retired;
};
