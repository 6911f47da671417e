// The master data: every table that the game server sends, and what the game reads off them.
//
// A reply brings tables as JSON texts; the store loads one a frame and replaces the old ones whole. Look-ups
// never fail: for what is missing or not loaded yet they return none, an empty list or the value named beside
// them. Only the store changes the rows. The rows themselves stand in the other headers of this folder, the
// look-ups in the sources beside them.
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
struct CTCharacterHomeVoice;
struct CTCharacterImage;
struct CTCharacterSkill;
struct CTEnemyData;
struct CTEquip;
struct CTEquipEvolution;
struct CTEquipSale;
struct CTEvent;
struct CTGachaContent;
struct CTGachaData;
struct CTGachaInfo;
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

struct MasterTables;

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

    // Ask the server for tables that the next screen needs, unless they are there. The loading view covers the
    // screen meanwhile. The callback also comes when the request failed.
    void LoadCharacterHomeVoice(engine::Callback<void()> done);
    void LoadSkillData(engine::Callback<void()> done);
    void LoadCharacterSkillData(engine::Callback<void()> done);
    void LoadCharacterEvolution(engine::Callback<void()> done);
    void LoadEquipEvolution(engine::Callback<void()> done);
    void LoadItemGet(engine::Callback<void()> done);
    void LoadShop(engine::Callback<void()> done);
    // Only for the tables that those ask for; false for any other.
    bool isLoadedTemplateData(std::string_view key) const;

    // Forgets the tables, except those of the events, and what replies set.
    void resetAllDataInTitle();

    // --- units ---

    const CTCharacter* getCharacterData(std::string_view id) const;
    const Table<std::string, CTCharacter>* getCharacterList() const;
    const CTCharacterImage* getCharacterImageData(std::string_view resourceId) const;
    // The lines that a unit may speak on the home screen now, by the device's clock. Asking on a new day
    // clears the list of played lines.
    Rows<CTCharacterHomeVoice> getCharacterHomeVoiceData(std::string_view resourceId, HV_FIRE fire) const;

    const CTCharacterEvolution* getCharacterEvolution(std::string_view familyId, int rarity) const;
    // The step at which the unit is obtained and released.
    const CTCharacterEvolution* getCharacterEvolutionByDefault(std::string_view familyId) const;
    const Rows<CTCharacterEvolution>& getEvolutioinList(std::string_view familyId) const;
    // The unit of each family's default step.
    Rows<CTCharacter> getDefaultCharacterList() const;
    // The family's unit at that place of the table, from 1.
    const CTCharacter* GetCharacterByCID2AndEvoStep(std::string_view familyId, int step) const;
    std::optional<std::string> GetCid2ByCharacterTid(std::string_view id) const;
    // All units of the unit's family.
    Rows<CTCharacter> getIdenticalCharacter(std::string_view id) const;

    const Rows<CTCharacterSkill>& getCharacterSkill(std::string_view familyId) const;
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
    // The experience with which the unit reaches a level.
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

    const Table<int, CTMysteryMastery>& GetMysteryMastery(std::string_view curve) const;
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

    const CTEquip* getEquipData(std::string_view id) const;
    const Table<std::string, CTEquip>* getEquipList() const;
    // A copy with the values at a level; none without the equipment.
    std::optional<CTEquip> getEquipDataWithStatus(std::string_view id, int level) const;
    std::optional<CTEquip> getEquipDataWithStatus(const CSaveEquip* piece) const;
    const CTEquipEvolution* GetEquipEvolution(std::string_view id) const;
    bool IsEvolutionableEquip(std::string_view id) const { return GetEquipEvolution(id) != nullptr; }

    // --- skills ---

    const CTSkillData* getSkillData(std::string_view id) const;
    const CTSkillRadius* getSkillRadiusData(std::string_view id) const;
    // A copy of the script that stages a skill; empty without one.
    Vel::DataRef getSkillEffectData(std::string_view id) const;
    const CTSkillCondition* getSkillCondition(std::string_view id) const;
    const CTBuf* getBuf(std::string_view id) const;
    // The damage factor; 1 for a pair without one.
    float getElementAdvantage(Element attack, Element defence) const;

    // Bonuses of a unit against a target, as factors; 0 without one.
    float getSPAttack(std::string_view id, CTSPAttack::E kind, std::string_view target) const;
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

    const CTBattleData* getBattleData(std::string_view battleId) const;
    Rows<CTBattleData> GetBattleDataByQuestId(std::string_view questId) const;
    Rows<CTBattleDetail> GetBattleDetail(std::string_view battleId) const;
    const CTBattleDetail* GetBattleDetail(std::string_view battleId, int difficulty) const;
    Rows<CTBattleDetail> GetBattleDetailListByQuestID(std::string_view questId, int difficulty) const;
    const CTReward* getRewardData(std::string_view id) const;
    const CTWinloseCondition* getWinloseCondition(std::string_view id) const;
    // The experience factor for the levels by which the defender lies above the attacker.
    float getExpBattleRate(int levelDistance) const;

    const CTEnemyData* getEnemyData(std::string_view id) const;
    Rows<CTEnemyData> GetEnemyList(std::string_view battleId, int difficulty) const;
    const CTAlly* GetAllyData(std::string_view id) const;
    // The supporters that play by themselves and are offered for a battle.
    std::vector<std::shared_ptr<CSaveSupportUnit>> GetSupportNpcList(const CTBattleDetail& detail) const;

    const CTAIMove* getAIMove(std::string_view id) const;
    const CTAIType* getAIType(std::string_view id) const;

    // --- the battle field ---

    const CActiveMapData* getActiveMapData() const;
    const CTBattleData* getActiveMapBattleData() const;
    Vel::DataRef getActiveMapBg() const;
    // Takes a map that ships with the client.
    void debug_setActiveMapDataWithLocal(const std::string& battleId);
    const CTTileType* getTileTypeData(TILE_TYPE type) const;
    const Table<int, CTTileType>* getTileTypeList() const;
    // Numbers of the move types that feel the tile's effect.
    std::vector<std::string> getTileTypeTargetMove(TILE_TYPE type) const;
    const CTMoveType* getMoveTypeData(MOVE_TYPE type) const;
    const CTMapObject* getMapObjectData(std::string_view id) const;

    // --- quests ---

    const CTMidMapData* GetMidMapData(std::string_view id) const;
    const Table<std::string, CTMidMapData>& GetMidMapData() const;
    const CTInMidMapSubData* getInMidMapData(std::string_view midmapId) const;
    const CTQuestData* GetQuestData(std::string_view questId) const;
    std::optional<std::string> GetQuestMidmapId(std::string_view questId) const;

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

    const CTQuestMission* GetQuestMission(std::string_view id) const;
    const CTQuestMissionReward* GetQuestMissionReward(std::string_view questId, int difficulty) const;

    // --- items, missions, login bonuses ---

    const CTItem* GetItemData(std::string_view id) const;
    Rows<CTItem> GetItemListByType(ITEM_EFFECT_TYPE type) const;
    const Rows<CTItemPack>& GetItemPackItems(std::string_view packId) const;
    const Rows<CTItemGet>& GetItemGet(std::string_view itemId) const;

    const Table<std::string, CTMissionCategory>* GetMissionCategory() const;
    const CTMissionCategory* GetMissionCategory(std::string_view id) const;
    const Table<std::string, CTMission>* GetMission() const;
    const CTMission* GetMission(std::string_view id) const;
    // All missions for a category of the type ALL.
    Rows<CTMission> GetMissionList(std::string_view categoryId) const;

    const CTLoginBonus* GetLoginBonus(std::string_view id) const;
    // By days.
    const Rows<CTLoginBonusItem>& GetLoginBonusItemList(std::string_view id) const;

    // --- what runs now ---

    // Both ends count, to the whole second.
    static bool IsOpen(Vel::DateTime start, Vel::DateTime end);

    const CTEvent* getEventData(std::string_view eventId) const;
    // The event of that id while it is open; for an id without an event, the first open one. With pre and
    // post, also while only its screen can be reached.
    const CTEvent* GetOpenEvent(std::string_view eventId, bool incluedePrePost) const;
    Rows<CTEvent> GetOpenEvents(bool incluedePrePost) const;
    std::vector<std::string> GetEventTutorialImageNames(
        std::string_view eventId, EVENT_TUTORIAL_POS place) const;

    Rows<CTBanner> GetBannerList() const;
    Rows<CTBanner> GetBannerList(BANNER_TYPE type) const;
    Rows<CTBanner> GetActiveBannerList(BANNER_TYPE type) const;

    Rows<CTCampaign> GetCampaingData(CAMPAIGN_TYPE type) const;
    bool IsCampaignOpen(std::string_view id) const;
    Rows<CTCampaign> GetCampaignDataByMidmapId(std::string_view id) const;
    Rows<CTCampaign> GetCampaignDataByQuestId(std::string_view id) const;
    Rows<CTCampaign> GetCampaignDataByBattleId(std::string_view id) const;

    // --- gachas and shops ---

    const Table<std::string, CTGachaInfo>* getGachaInfo() const;
    const CTGachaInfo* getGachaInfo(std::string_view id) const;
    // The draw of that type after so many earlier ones; the last step stays.
    const CTGachaData* getGachaData(std::string_view id, GACHA_TYPE type, int step) const;
    // All draws by their type; a type without draws has an empty list.
    Groups<GACHA_TYPE, CTGachaData> getGachaData(std::string_view id) const;
    const Groups<std::string, CTScratchInfo>* getScratchInfo() const;
    const Rows<CTScratchInfo>& getScratchInfo(std::string_view id) const;

    const Table<std::string, CTShop>* GetShopData() const;
    const CTShop* GetShopData(std::string_view id) const;
    const Rows<CTShopItem>& getShopItemList(std::string_view shopId) const;
    // Whether the player has bought all that there is of it.
    static bool isSoldOut(const CTShopItem& goods);
    // The shops that are offered to a new player for some hours and still have goods.
    Table<std::string, CTShop> GetLimitedShopData() const;

    // --- arenas and rankings ---

    const CTArenaData* getArenaData(std::string_view id) const;
    const CTArenaData* getArenaDataInType(CTArenaData::Type type) const;
    // The points that pass all floors up to this one.
    int getArenaFloorExp(int track, int floor) const;
    const CTStepReward* getStepReward(std::string_view id) const;

    // What the arena's top reply says.
    void setArenaDetail(const Vel::DataStore& reply);
    const std::vector<int>& getArenaWinSequence() const;
    const std::vector<int>& getArenaTicketBonus() const;
    const std::vector<int>& getArenaRankPointList() const;
    const std::string& getRankingArenaId() const;
    int getArenaCategory() const;

    void setArenaRanking(const std::string& json);
    // None before the first ranking came.
    const std::vector<CArenaRanking>* getRankingData() const;
    void SetEventRanking(const std::string& json);
    const std::vector<CEventRanking>& GetEventRanking(std::string_view eventId) const;

    // --- parameters, unlocking, stories, music ---

    // "0" without the parameter.
    std::string getGameParameter(std::string_view id, GAME_PARAM_INDEX index) const;
    std::string GetGameParameterString(GAME_PARAM_IDS id, GAME_PARAM_INDEX index) const;
    int GetGameParameterInt(GAME_PARAM_IDS id, GAME_PARAM_INDEX index) const;

    // What to do to unlock a function, in words.
    std::string GetFunctionReleaseCondition(LIMITED_FUNCTION function) const;
    std::vector<std::string> GetFunctionalTutorialImageNames(FUNCTIONAL_TUTORIAL_FLAG feature) const;

    const CTScenario* getScenarioMaster(std::string_view id) const;
    // The text of the story that came last; it is the one that plays, whatever its id.
    void UpdateScenarioData(std::string text);
    std::optional<CScenario> getScenarioData(std::string_view id) const;

    const CTBgm* GetBgmData(std::string_view innerScreen) const;

    // --- operations that nothing in the game calls yet ---

    int calculateRank(int exp) const;
    bool isValidFrame(std::string_view id, EQUIPL_SLOT_TYPE slot) const;
    const Table<int, CTEquipSale>& GetEquipSaleInfo(std::string_view saleId) const;
    const Table<std::string, CTSkillData>* getSkillList() const;
    const Table<std::string, CTSkillEffectData>* getSkillEffectList() const;
    const Table<std::string, CTReward>* getRewardList() const;
    const Table<std::string, CTEnemyData>* getEnemyList() const;
    const Table<std::string, CTMapObject>* getMapObjectList() const;
    int GetQuestType(std::string_view questId) const; // 0 without the quest
    const CTLoginBonusItem* GetLoginBonusItem(std::string_view id, int day) const;
    std::optional<std::string> GetEventId(std::string_view midmapId) const;
    std::string GetEventItemId(std::string_view eventId) const;
    Rows<CTGachaContent> getGachaContents(std::string_view id) const;
    // The floor that the points reach; one after the last for more points than there are.
    int getArenaFloorLevel(int track, int points) const;
    const std::vector<int>& getArenaBasePoint() const;
    float GetGameParameterFloat(GAME_PARAM_IDS id, GAME_PARAM_INDEX index) const;
    void sendRubyMessage(std::string text);
    const std::string& getRubyMessage() const;
    void sendSwitch(bool flag);
    static std::string getMsgCsv(); // the message table that ships with the client

    // The bonus of a unit against one kind of target, as getSPAttack gives it.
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

    // For authors: turns the lines in which attack sequences are written into the JSON that the battle plays.
    //
    //     @attack              # a frame of that name
    //     %start 3             # ... is a loop from here
    //     ! effect             # a command with its values
    //     - name : slash
    static std::string makeBattleAnimationJson(std::string text);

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

    CData();
    ~CData() override;
    void created() override;
    REFLECT(CData)

private:
    const std::unique_ptr<MasterTables> tables_;
};
