// The master data: every table that the game server sends, and what the game reads off them.
//
// A reply brings tables as JSON texts; the store loads one a frame and replaces the old ones whole. Look-ups
// never fail: for what is missing or not loaded yet they return none, an empty list or the value named beside
// them. Only the store changes the rows. The rows themselves stand in the other headers of this folder.
#pragma once

#include "data/Arena.h"
#include "data/Enums.h"
#include "data/Filter.h"
#include "data/SpAttack.h"
#include "data/Table.h"
#include "engine/Callback.h"
#include "engine/Component.h"
#include "toolkit/DataRef.h"
#include "toolkit/DateTime.h"

#include <optional>

struct CActiveMapData;
class CScenario;
struct CTAIMove;
struct CTAIType;
struct CTAlly;
struct CTBanner;
struct CTBattleData;
struct CTBattleDetail;
struct CTBgm;
struct CTBuf;
struct CTCampaign;
struct CTCharacter;
struct CTCharacterEvolution;
struct CTCharacterExp;
struct CTCharacterHomeVoice;
struct CTCharacterImage;
struct CTCharacterSkill;
struct CTElementAdvantage;
struct CTEnemyData;
struct CTEquip;
struct CTEquipEvolution;
struct CTEquipExp;
struct CTEquipSale;
struct CTEvent;
struct CTEventTutorial;
struct CTExpBattleRate;
struct CTFunctionRelease;
struct CTFunctionalTutorial;
struct CTGachaContent;
struct CTGachaData;
struct CTGachaInfo;
struct CTGameParameter;
struct CTHoliday;
struct CTInMidMap;
struct CTInMidMapSubData;
struct CTItem;
struct CTItemGet;
struct CTItemPack;
struct CTLoginBonus;
struct CTLoginBonusItem;
struct CTMapObject;
struct CTMidMapData;
struct CTMission;
struct CTMissionCategory;
struct CTMoveType;
struct CTMysteryMastery;
struct CTPlayerExp;
struct CTPlayerStatus;
struct CTQuestData;
struct CTQuestMission;
struct CTQuestMissionReward;
struct CTReward;
struct CTScenario;
struct CTScratchInfo;
struct CTShop;
struct CTShopItem;
struct CTSkillCondition;
struct CTSkillData;
struct CTSkillEffectData;
struct CTSkillRadius;
struct CTTileType;
struct CTTileTypeMove;
struct CTWinloseCondition;
enum class BANNER_TYPE;
enum class CAMPAIGN_TYPE;
enum class EVENT_TUTORIAL_POS;
enum class GACHA_TYPE;
enum class GAME_PARAM_IDS;
enum class GAME_PARAM_INDEX;
enum class HV_FIRE;

// The player's records, which some look-ups start from.
struct CSaveCard;
struct CSaveEquip;
struct CSaveSupportUnit;

class CData : public engine::Component {
public:
    // The one store, which outlives every scene; none before it woke.
    static CData* I();

    // False: the server is left out, and every operation succeeds with an empty reply.
    static inline bool USE_SERVER = false;

    // --- loading ---

    // Loads the tables of a reply's "Template" part, one a frame, then calls back.
    engine::Routine loadFirstDataFromServer(Vel::DataRef tables, engine::Callback<void()> done);

    // Loads one table from its text, now. An empty text stands for the table that ships with the client.
    void loadTable(std::string_view key, std::string_view text);

    // Ask the server for tables that the next screen needs, unless they are there. The callback also comes
    // when the request failed.
    void LoadCharacterHomeVoice(engine::Callback<void()> done);
    void LoadSkillData(engine::Callback<void()> done);
    void LoadCharacterSkillData(engine::Callback<void()> done);
    void LoadCharacterEvolution(engine::Callback<void()> done);
    void LoadEquipEvolution(engine::Callback<void()> done);
    void LoadShop(engine::Callback<void()> done);
    void LoadItemGet(engine::Callback<void()> done);
    // Only for the tables that those ask for; false for any other.
    bool isLoadedTemplateData(std::string_view key) const;

    // Forgets the tables, except those of the events, and what replies set.
    void resetAllDataInTitle();

    // --- units ---

    const CTCharacter* getCharacterData(std::string_view id) const { return m_CharacterList.find(id); }
    const Table<std::string, CTCharacter>* getCharacterList() const { return m_CharacterList.get(); }
    const CTCharacterImage* getCharacterImageData(std::string_view resourceId) const {
        return m_CharacterImageList.find(resourceId);
    }
    // The lines that a unit may speak on the home screen now, by the device's clock. Asking on a new day
    // clears the list of played lines.
    Rows<CTCharacterHomeVoice> getCharacterHomeVoiceData(std::string_view resourceId, HV_FIRE fire) const;

    const CTCharacterEvolution* getCharacterEvolution(std::string_view familyId, int rarity) const;
    // The step at which the unit is obtained and released.
    const CTCharacterEvolution* getCharacterEvolutionByDefault(std::string_view familyId) const;
    const Rows<CTCharacterEvolution>& getEvolutioinList(std::string_view familyId) const {
        return m_characterEvolution.find(familyId);
    }
    // The unit of each family's default step.
    Rows<CTCharacter> getDefaultCharacterList() const;
    // The family's unit at that place of the table, from 1.
    const CTCharacter* GetCharacterByCID2AndEvoStep(std::string_view familyId, int step) const;
    std::optional<std::string> GetCid2ByCharacterTid(std::string_view id) const;
    // All units of the unit's family.
    Rows<CTCharacter> getIdenticalCharacter(std::string_view id) const;

    const Rows<CTCharacterSkill>& getCharacterSkill(std::string_view familyId) const {
        return m_characterSkill.find(familyId);
    }
    const CTCharacterSkill* getCharacterSkill(std::string_view familyId, std::string_view skillId) const;
    bool IsSkillReleased(
        std::string_view familyId, std::string_view skillId, int rarity, int level, int grade) const;
    // What the skill does or, while it is locked, what it takes.
    std::string getSkillDescription(
        std::string_view familyId, std::string_view skillId, int rarity, int level, int grade) const;

    // A copy of the unit with its stats at a level, and with what its status skills add. None without the
    // unit.
    std::optional<CTCharacter> getCharacterDataWithStatus(
        std::string_view id, int level, int additionalLuck) const;
    std::optional<CTCharacter> getCharacterDataWithStatus(
        std::string_view id, int level, int additionalLuck, const Rows<CTSkillData>& skills) const;
    std::optional<CTCharacter> getCharacterDataWithStatus(const CSaveCard* card) const;
    std::optional<CTCharacter> getCharacterDataForPicturebook(std::string_view id, int level, int luck) const;

    // --- experience ---

    // 0 without the unit or its curve. The level may pass the unit's highest one.
    int getLevel(const CSaveCard* card) const;
    int getLevel(int exp, const CTCharacter* unit) const;
    int getLevel(int exp, int curve, int ratePercent) const;
    // The experience of a level, without the unit's rate.
    int getExp(int level, const CTCharacter* unit) const;
    int getExp(int level, std::string_view id) const { return getExp(level, getCharacterData(id)); }
    int getCharacterMaxLevel(std::string_view id) const; // 1 without the unit

    // The experience to the next level; 0 at the highest one.
    int getNeedExpNextLevel(const CSaveCard* card) const;
    int getNeedExpNextLevelinBattle(std::string_view id, int level, int exp) const;
    int getNeedExpNextLevelFull(int level, std::string_view id) const; // counted from the first level
    // How much of the level is done, from 0 to 1.
    float getCharacterExpProgress(const CSaveCard* card) const;
    float getCharacterExpProgressInBattle(std::string_view id, int level, int exp) const;

    int getEquipLevel(int exp, int curve) const;
    int getEquipLevel(int exp, const CTEquip* equip) const;
    int getEquipLevel(const CSaveEquip* piece) const;
    int getEquipMaxLevel(std::string_view id) const; // 1 without the equipment
    int getEquipMaxLevel(const CSaveEquip* piece) const;
    int getEquipNeedExpNextLevel(const CSaveEquip* piece) const;
    int getEquipNeedExpNextLevel(const CTEquip* equip, int level) const; // counted from the first level
    float getEquipExpProgress(const CSaveEquip* piece) const;

    int getNeedExpNextRank(int exp) const;
    int getNeedExpNextRankFull(int rank) const; // counted from the first rank
    float getExpProgress(int exp) const;
    float getExpProgress(int rank, int exp) const;
    int calculateRank(int exp) const;

    const Table<int, CTMysteryMastery>& GetMysteryMastery(std::string_view curve) const {
        return m_MysteryMastery.find(curve);
    }
    const CTMysteryMastery* GetMysteryMastery(std::string_view curve, int level) const;
    int GetMaxMysteryLevel(const CTCharacter* unit) const;
    int GetMaxMysteryLevel(const CSaveCard* card) const;
    int GetMysteryLevel(const CTCharacter* unit, int exp) const;
    int GetMysteryLevel(const CSaveCard* card) const;
    int GetNeedExpNextMysteryLevel(const CTCharacter* unit, int exp) const;
    int GetNeedExpNextMysteryLevel(const CSaveCard* card) const;
    // Whole levels done, and the share of the next one; `offset` counts only in that share.
    float GetMysteryExpProgress(const CSaveCard* card, int offset) const;

    // --- equipment ---

    const CTEquip* getEquipData(std::string_view id) const {
        return id.empty() ? nullptr : m_EquipList.find(id);
    }
    const Table<std::string, CTEquip>* getEquipList() const { return m_EquipList.get(); }
    // A copy with the values at a level; none without the equipment.
    std::optional<CTEquip> getEquipDataWithStatus(std::string_view id, int level) const;
    std::optional<CTEquip> getEquipDataWithStatus(const CSaveEquip* piece) const;
    bool isValidFrame(std::string_view id, EQUIPL_SLOT_TYPE slot) const;
    const Table<int, CTEquipSale>& GetEquipSaleInfo(std::string_view saleId) const {
        return m_EquipSaleList.find(saleId);
    }
    const CTEquipEvolution* GetEquipEvolution(std::string_view id) const {
        return m_EquipEvolutionList.find(id);
    }
    bool IsEvolutionableEquip(std::string_view id) const { return GetEquipEvolution(id) != nullptr; }

    // --- skills ---

    const CTSkillData* getSkillData(std::string_view id) const { return m_SkillData.find(id); }
    const Table<std::string, CTSkillData>* getSkillList() const { return m_SkillData.get(); }
    const CTSkillRadius* getSkillRadiusData(std::string_view id) const { return m_SkillRadius.find(id); }
    // A copy of the script that stages a skill; empty without one.
    Vel::DataRef getSkillEffectData(std::string_view id) const;
    const Table<std::string, CTSkillEffectData>* getSkillEffectList() const {
        return m_SkillEffectData.get();
    }
    const CTSkillCondition* getSkillCondition(std::string_view id) const { return m_SkillCondition.find(id); }
    const CTBuf* getBuf(std::string_view id) const { return m_Buf.find(id); }
    // The damage factor; 1 for a pair without one.
    float getElementAdvantage(Element attack, Element defence) const;

    // Bonuses of a unit against a target, as factors; 0 without one.
    float getSPAttack(std::string_view id, CTSPAttack::E kind, std::string_view target) const;
    float getElementSPAttack(std::string_view id, Element target) const;
    float getMoveSPAttack(std::string_view id, int target) const;
    float getJobSPAttack(std::string_view id, std::string_view target) const {
        return getSPAttack(id, CTSPAttack::E::JOB, target);
    }
    float getTribeSPAttack(std::string_view id, std::string_view target) const {
        return getSPAttack(id, CTSPAttack::E::TRIBE, target);
    }
    float getRealmSPAttack(std::string_view id, std::string_view target) const {
        return getSPAttack(id, CTSPAttack::E::REALM, target);
    }
    float getCharaSPAttack(std::string_view id, std::string_view target) const {
        return getSPAttack(id, CTSPAttack::E::CHARA, target);
    }
    float getEnemySPAttack(std::string_view id, std::string_view target) const {
        return getSPAttack(id, CTSPAttack::E::ENEMY, target);
    }
    float getWorldSPAttack(std::string_view id, std::string_view target) const {
        return getSPAttack(id, CTSPAttack::E::WORLD, target);
    }
    float getQuestSPAttack(std::string_view id, std::string_view target) const {
        return getSPAttack(id, CTSPAttack::E::QUEST, target);
    }
    float getBattleSPAttack(std::string_view id, std::string_view target) const {
        return getSPAttack(id, CTSPAttack::E::BATTLE, target);
    }
    // Whether the unit has a bonus in an event that runs now.
    bool getSPAttackCharaId(std::string_view id) const;

    // --- battles ---

    const CTBattleData* getBattleData(std::string_view battleId) const {
        return m_BattleDataList.find(battleId);
    }
    Rows<CTBattleData> GetBattleDataByQuestId(std::string_view questId) const;
    Rows<CTBattleDetail> GetBattleDetail(std::string_view battleId) const;
    const CTBattleDetail* GetBattleDetail(std::string_view battleId, int difficulty) const;
    Rows<CTBattleDetail> GetBattleDetailListByQuestID(std::string_view questId, int difficulty) const;
    const CTReward* getRewardData(std::string_view id) const { return m_RewardData.find(id); }
    const Table<std::string, CTReward>* getRewardList() const { return m_RewardData.get(); }
    const CTWinloseCondition* getWinloseCondition(std::string_view id) const {
        return m_WinloseCondition.find(id);
    }
    // The experience factor for the levels by which the defender lies above the attacker.
    float getExpBattleRate(int levelDistance) const;

    const CTEnemyData* getEnemyData(std::string_view id) const { return m_EnemyList.find(id); }
    const Table<std::string, CTEnemyData>* getEnemyList() const { return m_EnemyList.get(); }
    Rows<CTEnemyData> GetEnemyList(std::string_view battleId, int difficulty) const;
    const CTAlly* GetAllyData(std::string_view id) const { return m_AllyList.find(id); }
    // The supporters that play by themselves and are offered for a battle.
    std::vector<std::shared_ptr<CSaveSupportUnit>> GetSupportNpcList(const CTBattleDetail& detail) const;

    const CTAIMove* getAIMove(std::string_view id) const {
        return id.empty() ? nullptr : m_AIMoveList.find(id);
    }
    const CTAIType* getAIType(std::string_view id) const { return id.empty() ? nullptr : m_AIList.find(id); }

    // --- the battle field ---

    const CActiveMapData* getActiveMapData() const { return m_ActiveMapData.get(); }
    const CTBattleData* getActiveMapBattleData() const;
    Vel::DataRef getActiveMapBg() const { return m_ActiveMapBg; }
    // Takes a map that ships with the client.
    void debug_setActiveMapDataWithLocal(const std::string& battleId);
    const CTTileType* getTileTypeData(TILE_TYPE type) const { return m_TileTypeData.find(int(type)); }
    const Table<int, CTTileType>* getTileTypeList() const { return m_TileTypeData.get(); }
    // Numbers of the move types that feel the tile's effect.
    std::vector<std::string> getTileTypeTargetMove(TILE_TYPE type) const;
    const CTMoveType* getMoveTypeData(MOVE_TYPE type) const { return m_MoveTypeData.find(int(type)); }
    const CTMapObject* getMapObjectData(std::string_view id) const { return m_MapObjectData.find(id); }
    const Table<std::string, CTMapObject>* getMapObjectList() const { return m_MapObjectData.get(); }

    // --- quests ---

    const CTMidMapData* GetMidMapData(std::string_view id) const { return m_MidMapList.find(id); }
    const Table<std::string, CTMidMapData>& GetMidMapData() const;
    const CTInMidMapSubData* getInMidMapData(std::string_view midmapId) const;
    const CTQuestData* GetQuestData(std::string_view questId) const { return m_QuestList.find(questId); }
    std::optional<std::string> GetQuestMidmapId(std::string_view questId) const;
    int GetQuestType(std::string_view questId) const; // 0 without the quest

    // Quests are open from a second after their start to a second before their end.
    Table<std::string, CTQuestData> GetQuestData(bool alsoClosed) const;
    Table<std::string, CTQuestData> GetQuestDataByMidmapId(std::string_view midmapId) const;
    // On a weekday from 0, Sunday; -1 for any.
    Rows<CTQuestData> GetQuestData(QUEST_TYPE type, int day) const;
    Rows<CTQuestData> GetDailyQuestData(int day) const;
    // The limited quests in one of their windows.
    Rows<CTQuestData> GetCurrentLimitedQuestData() const;
    // How long the quest still runs, as the menus say it; none for one that does not say.
    std::optional<std::string> GetQuestTimeString(std::string_view questId) const;

    const CTQuestMission* GetQuestMission(std::string_view id) const { return m_QuestMissionList.find(id); }
    const CTQuestMissionReward* GetQuestMissionReward(std::string_view questId, int difficulty) const;

    // --- items, missions, login bonuses ---

    const CTItem* GetItemData(std::string_view id) const { return m_Item.find(id); }
    Rows<CTItem> GetItemListByType(ITEM_EFFECT_TYPE type) const;
    const Rows<CTItemPack>& GetItemPackItems(std::string_view packId) const {
        return m_ItemPack.find(packId);
    }
    const Rows<CTItemGet>& GetItemGet(std::string_view itemId) const { return m_itemGet.find(itemId); }

    const Table<std::string, CTMissionCategory>* GetMissionCategory() const {
        return m_MissionCategory.get();
    }
    const CTMissionCategory* GetMissionCategory(std::string_view id) const {
        return m_MissionCategory.find(id);
    }
    const Table<std::string, CTMission>* GetMission() const { return m_Mission.get(); }
    const CTMission* GetMission(std::string_view id) const { return m_Mission.find(id); }
    // All missions for a category of the type ALL.
    Rows<CTMission> GetMissionList(std::string_view categoryId) const;

    const CTLoginBonus* GetLoginBonus(std::string_view id) const { return m_loginBonus.find(id); }
    // By days.
    const Rows<CTLoginBonusItem>& GetLoginBonusItemList(std::string_view id) const {
        return m_loginBonusItem.find(id);
    }
    const CTLoginBonusItem* GetLoginBonusItem(std::string_view id, int day) const;

    // --- what runs now ---

    // Both ends count, to the whole second.
    static bool IsOpen(Vel::DateTime start, Vel::DateTime end);

    const CTEvent* getEventData(std::string_view eventId) const { return m_eventList.find(eventId); }
    // The event of that id while it is open; for an id without an event, the first open one. With pre and
    // post, also while only its screen can be reached.
    const CTEvent* GetOpenEvent(std::string_view eventId, bool incluedePrePost) const;
    Rows<CTEvent> GetOpenEvents(bool incluedePrePost) const;
    std::vector<std::string> GetEventTutorialImageNames(
        std::string_view eventId, EVENT_TUTORIAL_POS place) const;
    std::optional<std::string> GetEventId(std::string_view midmapId) const;
    std::string GetEventItemId(std::string_view eventId) const;

    Rows<CTBanner> GetBannerList() const;
    Rows<CTBanner> GetBannerList(BANNER_TYPE type) const;
    Rows<CTBanner> GetActiveBannerList(BANNER_TYPE type) const;

    Rows<CTCampaign> GetCampaingData(CAMPAIGN_TYPE type) const;
    bool IsCampaignOpen(std::string_view id) const;
    Rows<CTCampaign> GetCampaignDataByMidmapId(std::string_view id) const;
    Rows<CTCampaign> GetCampaignDataByQuestId(std::string_view id) const;
    Rows<CTCampaign> GetCampaignDataByBattleId(std::string_view id) const;

    // --- gachas and shops ---

    const Table<std::string, CTGachaInfo>* getGachaInfo() const { return m_GachaInfo.get(); }
    const CTGachaInfo* getGachaInfo(std::string_view id) const { return m_GachaInfo.find(id); }
    // The draw of that type after so many earlier ones; the last step stays.
    const CTGachaData* getGachaData(std::string_view id, GACHA_TYPE type, int step) const;
    // All draws by their type; a type without draws has an empty list.
    Groups<GACHA_TYPE, CTGachaData> getGachaData(std::string_view id) const;
    Rows<CTGachaContent> getGachaContents(std::string_view id) const;
    const Groups<std::string, CTScratchInfo>* getScratchInfo() const { return m_ScratchInfo.get(); }
    const Rows<CTScratchInfo>& getScratchInfo(std::string_view id) const { return m_ScratchInfo.find(id); }

    const Table<std::string, CTShop>* GetShopData() const { return m_shopList.get(); }
    const CTShop* GetShopData(std::string_view id) const { return m_shopList.find(id); }
    const Rows<CTShopItem>& getShopItemList(std::string_view shopId) const {
        return m_shopItemList.find(shopId);
    }
    // Whether the player has bought all that there is of it.
    static bool isSoldOut(const CTShopItem& goods);
    // The shops that are offered to a new player for some hours and still have goods.
    Table<std::string, CTShop> GetLimitedShopData() const;

    // --- arenas and rankings ---

    const CTArenaData* getArenaData(std::string_view id) const { return m_ArenaData.find(id); }
    const CTArenaData* getArenaDataInType(CTArenaData::Type type) const;
    // The floor that the points reach; one after the last for more points than there are.
    int getArenaFloorLevel(int track, int points) const;
    // The points that pass all floors up to this one.
    int getArenaFloorExp(int track, int floor) const;
    const CTStepReward* getStepReward(std::string_view id) const { return m_StepRewardData.find(id); }

    // What the arena's top reply says.
    void setArenaDetail(const Vel::DataStore& reply);
    const std::vector<int>& getArenaBasePoint() const { return m_ArenaBasePointList; }
    const std::vector<int>& getArenaWinSequence() const { return m_ArenaWinSequenceList; }
    const std::vector<int>& getArenaTicketBonus() const { return m_ArenaTicketBonusList; }
    const std::vector<int>& getArenaRankPointList() const { return m_ArenaBorderPointList; }
    const std::string& getRankingArenaId() const { return m_RankingArenaId; }
    int getArenaCategory() const { return m_ArenaCategory; }

    void setArenaRanking(const std::string& json);
    // None before the first ranking came.
    const std::vector<CArenaRanking>* getRankingData() const {
        return m_ArenaRanking ? &*m_ArenaRanking : nullptr;
    }
    void SetEventRanking(const std::string& json);
    const std::vector<CEventRanking>& GetEventRanking(std::string_view eventId) const;

    // --- parameters, unlocking, stories, music ---

    // "0" without the parameter.
    std::string getGameParameter(std::string_view id, GAME_PARAM_INDEX index) const;
    std::string GetGameParameterString(GAME_PARAM_IDS id, GAME_PARAM_INDEX index) const;
    int GetGameParameterInt(GAME_PARAM_IDS id, GAME_PARAM_INDEX index) const;
    float GetGameParameterFloat(GAME_PARAM_IDS id, GAME_PARAM_INDEX index) const;

    // What to do to unlock a function, in words.
    std::string GetFunctionReleaseCondition(LIMITED_FUNCTION function) const;
    std::vector<std::string> GetFunctionalTutorialImageNames(FUNCTIONAL_TUTORIAL_FLAG feature) const;

    const CTScenario* getScenarioMaster(std::string_view id) const { return m_scenarioList.find(id); }
    // The text of the story that came last; it is the one that plays, whatever its id.
    void UpdateScenarioData(std::string text) { m_strScenarioDataBuffer = std::move(text); }
    std::optional<CScenario> getScenarioData(std::string_view id) const;
    void sendRubyMessage(std::string text) { ScenarioRubyMessage = std::move(text); }
    const std::string& getRubyMessage() const { return ScenarioRubyMessage; }
    void sendSwitch(bool flag) { SendRubyMessageFlg = flag; }
    static std::string getMsgCsv(); // the message table that ships with the client

    const CTBgm* GetBgmData(std::string_view innerScreen) const { return m_BgmList.find(innerScreen); }

    // --- fixed values ---

    static inline int DEVICE_WIDTH = -1, DEVICE_HEIGHT = -1; // the title sets them once
    static constexpr float PIXEL_PER_UNIT = 100;
    static constexpr float DEFAULT_WIDTH = 750, DEFAULT_HEIGHT = 1334;
    static constexpr const char* USER_FIRST_NAME = "＠"; // stand for the player's name in stories
    static constexpr const char* USER_LAST_NAME = "＄";
    static constexpr const char* DEFAULT_SHOP_ID = "1000";  // gems
    static constexpr const char* MERCHANT_SHOP_ID = "1010"; // recovery items
    static const std::string& STORE_URL();
    static const std::string& OFFICIAL_ACCOUNT_URL();

    static const Vel::OrderedMap<SKILL_TYPE, std::string> SKILL_TYPE_NAME;
    static const FilterGroups<CARD_FILTER_CATEGORY, CARD_FILTER_TYPE> CARD_FILTER;
    static const FilterGroups<EQUIP_FILTER_CATEGORY, EQUIP_FILTER_TYPE> EQUIP_FILTER;

    // The event tokens of the first clears of early battles and stages, by their ids.
    const Vel::OrderedMap<std::string, std::string>& getAttributionList();

    // For authors: turns the lines in which attack sequences are written into the JSON that the battle plays.
    //
    //     @attack              # a frame of that name
    //     %start 3             # ... is a loop from here
    //     ! effect             # a command with its values
    //     - name : slash
    static std::string makeBattleAnimationJson(std::string text);

    CData();
    ~CData() override;
    void created() override;
    REFLECT(CData)

private:
    friend struct TableLoading;

    // Puts a new table in the place of the old one.
    template <class Index>
    void replace(Held<Index>& held, std::shared_ptr<Loaded<Index>> table = nullptr) {
        held.index.swap(table);
        retire(std::move(table));
    }
    // Keeps what was replaced, for those who still hold its rows.
    void retire(std::shared_ptr<const void> old) { retired_.push_back(std::move(old)); }

    std::shared_ptr<const CActiveMapData> m_ActiveMapData;
    Vel::DataRef m_ActiveMapBg;
    Held<Table<std::string, CTCharacter>> m_CharacterList;
    Held<Table<std::string, CTCharacterImage>> m_CharacterImageList;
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
    Held<Groups<FUNCTIONAL_TUTORIAL_FLAG, CTFunctionalTutorial>> m_FunctionalTutorial;
    Held<Table<LIMITED_FUNCTION, CTFunctionRelease>> m_FunctionReleaseList;
    Held<Table<int, CTBanner>> m_Banner;
    Held<Table<std::string, CTCampaign>> m_Campaign;
    Held<Table<std::string, CTBgm>> m_BgmList;
    Held<Rows<CTHoliday>> m_HolidayList;
    std::optional<Vel::OrderedMap<std::string, std::string>> m_AttributionList;
    Held<Groups<std::string, CTItemGet>> m_itemGet;

    // These survive the title screen.
    Held<Table<std::string, CTEvent>> m_eventList;
    Held<Groups<std::string, CTEventTutorial>> m_eventTutorialList;
    std::optional<std::vector<CArenaRanking>> m_ArenaRanking;
    Vel::OrderedMap<std::string, std::vector<CEventRanking>> m_eventRanking;
    std::vector<int> m_ArenaBasePointList, m_ArenaWinSequenceList, m_ArenaTicketBonusList,
        m_ArenaBorderPointList;
    std::string m_RankingArenaId;
    int m_ArenaCategory = 0;
    std::string m_strScenarioDataBuffer, ScenarioRubyMessage;
    bool SendRubyMessageFlg = false;

    // Tables that were replaced, for those who still hold their rows.
    std::vector<std::shared_ptr<const void>> retired_;
};
