// The player's state: what the server says about the player, what stays on the device, and the battle that
// was interrupted.
//
// Replies of the server replace its values and lists. What the player edits here (decks, lent units, skills)
// is marked as changed until a request sends it. Look-ups return none or an empty list for what is missing.
// Records are shared: a screen may hold one as long as it likes, but after a reply it has to look it up again
// to see the new one.
//
//   UserData.cpp         what a reply brings, on its way into the store
//   PlayerRecords.cpp    quests, items, missions, presents
//   CSaveCard.cpp, CSaveEquip.cpp, CSaveDeck.cpp, CSaveSupport.cpp
//                        units, equipment, decks, what is lent and borrowed
//   Growth.cpp           skills, and what can grow
//   Stamina.cpp          its recovery with time
//   CLocalSave.cpp       what stays on the device
//   InstalledAssets.cpp  the pictures and sounds that it has downloaded
//   CSaveBattleLog.cpp   the battle that was interrupted
#pragma once

#include "engine/Callback.h"
#include "engine/Component.h"
#include "state/CSaveBattleLog.h"
#include "state/CSaveData.h"

struct CLocalSave;
struct CTCharacterHomeVoice;
struct CTMaterial;
enum class EVENT_TUTORIAL_POS;

class CSave : public engine::Component {
public:
    // The one store, which outlives every scene; none before it woke.
    static CSave* I();

    CSaveData m_save;

    // Applies the "userData" part of a reply: the profile at once, then a list of records a frame. Calls back
    // when all of it is there, in any case.
    engine::Routine ApplySaveData(Vel::DataRef param, engine::Callback<void()> callback);

    // What is known of the player, a line for each value and record, in order: to compare one state with
    // another.
    std::vector<std::string> describeSaveData();

    void resetUserDataForDebug() {}

    // --- profile ---

    const std::string& getName() const { return m_save.name; }
    const std::string& getMessage() const { return m_save.message; }
    // These change the store alone; a request tells the server.
    void changeName(std::string name) { m_save.name = std::move(name); }
    void changeMessage(std::string message) { m_save.message = std::move(message); }

    int getRank() const { return m_save.rank; }
    int getExp() const { return m_save.exp; }
    std::optional<Vel::DateTime> GetBirthDay() const { return m_save.birthDay; }
    std::optional<Vel::DateTime> GetLastloginDate() const { return m_save.lastlogin; }
    std::optional<Vel::DateTime> GetStartDate() const { return m_save.startDate; }

    TUTORIAL_FLAG GetTutorialFlag() const { return m_save.tutorial; }
    bool isInTutorial() const { return m_save.tutorial != TUTORIAL_FLAG::FINISH; }
    void UpdateLocalTutorialFlag(TUTORIAL_FLAG stage) { m_save.tutorial = stage; }
    bool IsFunctionReleased(LIMITED_FUNCTION function) const {
        return m_save.releasedFunction & int(function);
    }

    // "0" for none.
    std::string GetFavoriteCardId() const { return m_save.favorite.value_or("0"); }
    bool IsFavoriteCard(std::string_view cardId) const { return cardId != "0" && m_save.favorite == cardId; }
    std::string GetIconId() const { return m_save.icon.value_or("0"); }
    void ChangeIconId(std::string icon); // only where there is one already

    // What the growth screens showed last; "0" for none.
    std::string GetLastSelectedCardId() const { return m_save.lastSelectedCardId.value_or("0"); }
    void SetLastSelectedCardId(std::string cardId) { m_save.lastSelectedCardId = std::move(cardId); }
    std::string GetLastSelectedEquipId() const { return m_save.lastSelectedEqupId.value_or("0"); }
    void SetLastSelectedEquipId(std::string equipId) { m_save.lastSelectedEqupId = std::move(equipId); }

    // --- currencies and stamina ---

    int getMoney() const { return m_save.money; }
    int getOd() const { return m_save.od; }
    int getRuby() const { return m_save.pruby + m_save.fruby; }
    int getPruby() const { return m_save.pruby; }
    int getFruby() const { return m_save.fruby; }
    int getFriendPoint() const { return m_save.friendPoint; }
    int getChanges() const { return m_save.changes; }

    // Take what is there, at most, and return how much that was. A request carries the spending.
    int useMoney(int useNum) { return m_save.useMoney(useNum); }
    int useOd(int useNum) { return m_save.useOd(useNum); }

    // As of now. Stamina above its maximum stays there.
    int getStamina() { return recoverStamina(); }
    int recoverStamina();
    int getMaxStamina() const { return m_save.maxStamina; }
    std::chrono::seconds getStaminaRecoverTime() const; // to the next point

    int getArenaStamina() { return recoverArenaStamina(); }
    int recoverArenaStamina();
    int getMaxArenaStamina() const { return m_save.maxArenaStamina; }
    std::chrono::seconds getArenaStaminaRecoverTime() const; // to the next point

    // --- cards ---

    const CSaveCardList& getCardList() const { return m_save.cardList; }
    int GetCardCount() const { return int(m_save.cardList.list.size()); }
    std::shared_ptr<CSaveCard> getCardData(std::string_view cardId) const {
        return m_save.cardList.find(cardId);
    }
    std::shared_ptr<CSaveCard> getDummyCardData(std::string_view id) const;

    using Cards = std::vector<std::shared_ptr<CSaveCard>>;

    // In the order that the player chose. The stored list keeps that order, and the lists below follow it.
    Cards getSortedCardList();
    // Those of them that pass the player's filter.
    Cards getFilterdCardList();
    // ALL takes every unit, but not together with a weapon.
    Cards getCardList(Element element) const;
    Cards getCardList(EQUIP_TYPE weapon) const;
    Cards getCardList(EQUIP_TYPE weapon, Element element) const;

    // Cards for the units of which the player holds nothing but fragments; sorted, those with the most first.
    Cards GetUnreleasedCardList(bool useFilter) const;
    Cards GetUnreleasedCardSortList(bool useFilter) const;

    // --- equipment ---

    const CSaveEquipList& getEquipList() const { return m_save.equipList; }
    int GetEquipCount() const { return int(m_save.equipList.list.size()); }
    std::shared_ptr<CSaveEquip> getEquipData(std::string_view equipId) const {
        return m_save.equipList.find(equipId);
    }

    using Equips = std::vector<std::shared_ptr<CSaveEquip>>;
    Equips getSortedEquipList();
    Equips getFilterdEquipList();

    int GetMaxEquipFrameNum() const; // the capacity
    bool CanExtendEquipFrameNum() const;

    // --- skills ---

    // The skills that a card has learned, by their ids.
    auto GetCardSkilList(std::string_view cardId) const { return m_save.cardSkillList.find(cardId); }
    bool CanEquipSkill(std::string_view cardId, std::string_view skillId) const;

    void ChangeSkill(const CSaveCard* card, const std::string& skillId, SKILL_TYPE type, int passiveIndex);
    Cards GetSkillChangedCardList() const;
    bool IsCardSkillChanged() const { return m_save.cardList.IsSkillChanged(); }
    void ResetCardListForSkillChange() { m_save.cardList.Update(); }

    // --- what can grow ---

    // Marks every card that can grow and every unit that can be released, as many as a frame has time for.
    engine::Routine UpdateCardUpgradeStatusAll(engine::Callback<void()> callback);
    void UpdateCardUpgradeStatusSingle(const CSaveCard* card);
    bool canUpgradeUnit() const;                    // any
    bool canUpgradeUnit(std::string_view id) const; // that card

    bool CanMasterSkill(const CSaveCard* card) const;
    bool CanLevelUpMystery(const CSaveCard* card) const;
    bool CanEvolutionOrLuck(const CSaveCard* card) const;
    bool CanReleaseUnit(const CSaveCard* card) const;

    // --- decks ---
    // A deck's index is its place among those of its kind. Changes to what does not exist do nothing.

    const CSaveDeck& getDeck() const;
    const CSaveSingleDeck* getDeck(DECK_TYPE type, int deckIndex) const { return findDeck(type, deckIndex); }
    bool validateDeck(DECK_TYPE type) const { return GetDeckCount(type) > 0; }
    bool validateDeck(DECK_TYPE type, int deckIndex) const { return findDeck(type, deckIndex) != nullptr; }
    int GetDeckCount(DECK_TYPE type) const;

    int GetActiveDeckIndex(DECK_TYPE type) const;
    int ChangeActiveDeckIndex(DECK_TYPE type, int index); // 1 when it did, else 0
    bool IsActiveDeckChanged() const;
    bool IsDeckChanged(DECK_TYPE type) const;

    // Whether the active deck holds it: of a kind, or of the one that the deck screens show.
    bool isInDeck(std::string_view cardId, DECK_TYPE type) const;
    bool isInDeck(std::string_view cardId) const;
    // The first frame that holds it, or -1.
    int getDeckFrameNum(std::string_view cardId, DECK_TYPE type, int deckIndex) const;
    int getEquipFrameNum(std::string_view equipId, DECK_TYPE type, int deckIndex) const;
    std::shared_ptr<CSaveEquip> getCardEquip(int deckIndex, DECK_TYPE type, int frameIndex) const;
    // Whether any deck holds the piece. True while the decks are unknown, so that nothing worn is sold.
    bool IsEquippedEquip(const CSaveEquip& piece) const;

    void ChangeDeckName(int deckIndex, DECK_TYPE type, const std::string& name);
    // "0" empties the frame with its equipment.
    void ChangeDeckFrame(int deckIndex, DECK_TYPE type, int frameIndex, const std::string& cardId);
    // Refuses equipment for an empty frame.
    void ChangeDeckEquip(int deckIndex, DECK_TYPE type, int frameIndex, const std::string& equipId);
    // Puts a guest into the first deck, during the first-play tutorial only.
    void ChangeTutorialDeckFrame(const std::shared_ptr<CSaveCard>& guest, int frameIndex);
    // Empties the deck, and forgets the chosen supporter.
    void DismissDeck(int deckIndex, DECK_TYPE type);

    // --- support ---

    // The slots of the units that the player lends, by elements.
    std::vector<std::shared_ptr<CSavePlayerSupport>> GetSupportDeck() const;
    std::shared_ptr<CSavePlayerSupport> GetSupportDeck(Element element) const;
    void SetSupportDeck(const CSaveCard* card, Element element) { m_save.supportDeck.SetCard(element, card); }
    void SetSupportDeckEquip(const CSaveEquip* piece, Element element) {
        m_save.supportDeck.SetEquip(element, piece);
    }
    void DismissFriendDeck() { m_save.supportDeck.DismissFriendDeck(); }

    // The first slot that holds it.
    std::shared_ptr<CSavePlayerSupport> GetSupportFrame(const CSaveCard* card) const;
    std::shared_ptr<CSavePlayerSupport> GetEquippedSupportFrame(const CSaveEquip* piece) const;
    bool isInSupportDeck(const CSaveCard* card) const { return GetSupportFrame(card) != nullptr; }
    bool isInSupportDeck(const CSaveEquip* piece) const { return GetEquippedSupportFrame(piece) != nullptr; }

    bool IsSupportDeckChanged() const { return m_save.supportDeck.IsDeckChanged(); }
    std::vector<Vel::Value> GetSupportDeckForSave() const;

    // The units that can be borrowed: all as they came, or friends first those lent for an element or with a
    // weapon.
    const CSaveSupportList::Units& GetSupportList() const { return m_save.supportList.list; }
    CSaveSupportList::Units GetSupportList(Element element) const;
    CSaveSupportList::Units GetSupportList(EQUIP_TYPE weapon) const;

    // The one chosen for the next battle, or none.
    void SetSupportUnit(std::shared_ptr<CSaveSupportUnit> supporter) {
        m_save.supportUnit = std::move(supporter);
    }
    std::shared_ptr<CSaveSupportUnit> GetSupportUnit() const { return m_save.supportUnit; }
    std::optional<std::string> GetSupportSendData() const; // as JSON

    int GetMaxFriendNum() const { return m_save.maxFriendNum; }
    std::vector<std::shared_ptr<CSaveFriend>> GetFriendList(FRIEND_STATUS status) const;

    // --- quests ---

    const std::string& GetActiveMidmapId() const { return m_save.activeMap; }
    const std::string& GetLastQuestId() const { return m_save.lastQuestId; }
    void SetLastQuestId(const std::string& questId, int difficulty); // only where there is progress
    int GetLastDifficulty() const { return m_save.lastDifficulty; }
    void SetLastDifficulty(int difficulty) { m_save.lastDifficulty = difficulty; }

    using Quests = std::vector<std::shared_ptr<CSavePlayerQuest>>;
    using Battles = std::vector<std::shared_ptr<CSavePlayerQuestBattle>>;

    const Quests& GetQuestProgress() const { return m_save.questProgress.list; }
    std::shared_ptr<CSavePlayerQuest> GetQuestProgress(std::string_view questId, int difficulty) const;
    Vel::OrderedMap<int, Quests> GetQuestProgressAllByIds(const std::vector<std::string>& questIds) const;

    std::shared_ptr<CSavePlayerQuestBattle> GetQuestBattleProgress(
        std::string_view battleId, int difficulty) const;
    Battles GetQuestBattleProgressByIds(const std::vector<std::string>& battleIds, int difficulty) const;

    std::vector<std::shared_ptr<CSavePlayerQuestMission>> GetQuestMissionProgresById(
        std::string_view questId, int difficulty) const;
    std::shared_ptr<CSavePlayerPlayCount> GetQuestPlayCount(std::string_view questId) const;

    // --- items, shops, gachas ---

    std::shared_ptr<CSaveItem> GetItem(std::string_view itemId) const { return m_save.itemList.find(itemId); }
    int GetHasItemNum(std::string_view itemId) const;
    const auto& GetItemList() const { return m_save.itemList.list; }
    std::vector<std::shared_ptr<CSaveItem>> GetItemListByType(ITEM_EFFECT_TYPE type) const;

    auto GetShopRecord(std::string_view shopId, int seq) const {
        return m_save.shopRecords.find(shopId, seq);
    }
    std::shared_ptr<CSavePlayerDailyShop> GetDailyShopRecord(std::string_view shopId, int seq) const;

    // By the kind of draw.
    auto getPlayerGacha(std::string_view gachaId) const { return m_save.playerGachaList.find(gachaId); }
    const auto& getPlayerScratchList() const { return m_save.playerScratch.list; }
    auto GetPlayerScratch(std::string_view scratchId) const { return m_save.playerScratch.find(scratchId); }

    // --- missions, login bonuses, events, arenas, presents ---

    auto GetPlayerMission(std::string_view missionId) const { return m_save.playerMisson.find(missionId); }
    std::vector<std::shared_ptr<CSavePlayerMission>> GetClearedAndNotReceivedMissions() const;

    auto GetPlayerLoginBonus(std::string_view id) const { return m_save.loginBonusList.find(id); }
    std::vector<std::shared_ptr<CSavePlayerLoginBonus>> GetPlayerLoginBonusList() const; // by id
    void WatchedLoginBonusEffect() { m_save.loginBonusList = {}; }
    // Once an hour the server is asked for new ones.
    bool IsCheckLoginBonus() const;
    void UpdateLoginBonusCheckTime();

    auto GetPlayerEventData(std::string_view eventId) const { return m_save.eventList.find(eventId); }
    bool IsSpAttackCard(std::string_view unitId) const; // has a bonus in an event that is open now

    auto getArenaDetail(std::string_view arenaId) const { return m_save.arenaDetails.find(arenaId); }
    auto getStepReward(std::string_view id) const { return m_save.stepRewards.find(id); }
    void setArenaRankingData(Vel::DataRef reply) { arenaRankingData = std::move(reply); }
    Vel::DataRef getArenaRankingData() const { return arenaRankingData; }

    std::vector<std::shared_ptr<CSavePresent>> GetPresentList() const; // the newest first
    int GetPresentCount() const { return int(m_save.presentList.list.size()); }

    // --- the device's own save ---
    // The settings of its player stand in CLocalSave.h, for those who ask for them. What is marked "unsaved"
    // leaves the writing to its caller.

    const std::unique_ptr<CLocalSave> m_localSave;

    bool loadLocalData(); // false when there is one that cannot be read: the device then begins anew

    int getUserId() const;
    const std::string& getUUId() const;
    bool isMadeUserData() const { return getUserId() != 0 && !getUUId().empty(); }
    // Only while there is no account. False when the disk refuses: it then lasts no longer than this run.
    bool setUserId(int userId, std::string uuId);
    void ResetUserId(); // unsaved
    const std::string& GetDisplayId() const;

    int getAgreementVersion() const;
    void UpdateAgreementVersion(int version); // unsaved

    int GetDataVersion() const;
    void SetDataVersion(int version);
    bool IsDataVersionChanged() const;
    void BreakDataVersionFlag();

    const std::string& getActiveBattleId() const;
    void setActiveBattle(std::string battleId);
    std::string GetPrevSceneName() const;
    void SetPrevSceneName(std::string scene);

    // Every bit until the first-play tutorial is over.
    int64_t GetFunctionalTutorialFlag() const;
    void SaveFunctionalTutorialFlag(int64_t bits);
    bool ISEventTutorialRead(const std::string& eventId, EVENT_TUTORIAL_POS place) const;
    void SaveEventTutorialFlag(const std::string& eventId, EVENT_TUTORIAL_POS place);

    // The missions whose completion was announced.
    const std::vector<std::string>& getCompletedMissionIds() const;
    void addCompleteMissionIdsLocal(const std::vector<std::string>& ids); // each once
    void replaceCompleteMissionIdsLocal(std::vector<std::string> ids);

    const std::vector<CTCharacterHomeVoice>& getPlayedHomeVoiceList() const;
    void savePlayedHomeVoiceList(const CTCharacterHomeVoice& voice);
    void resetPlayedHomeVoiceList();

    // Schedules the notifications of full stamina when the app pauses, and takes them back when it returns.
    void UpdateLocalPushNotification(bool pause);

    // --- installed pictures and sounds ---

    // The record of the installed versions: each version's id with the names of its archives. "temp" holds
    // those of the version in progress, "tutorial" those for the first-play tutorial. Changes stay in memory
    // until they are saved.
    void createAssetSave(); // reads it anew; a missing or broken one is empty
    void saveAssetVersion() const;

    // Takes away files that are not whole. If any is missing then, no version counts as installed, so that
    // the next look for downloads brings everything again.
    static void forgetDamagedAssets();

    // As the server wants it: the numbered versions, the highest first; else "tutorial", or "0" for none at
    // all. Reads the record anew.
    std::vector<std::string> getAssetVersion();
    bool hasAssetVersion();                           // a numbered one: the menu has no pictures without
    void addAssetVersion(const std::string& zipHash); // to those of the version in progress
    void endAssetVersion(const std::string& version); // it is complete
    // Leaves out the archives that are installed already.
    std::vector<std::string> getAssetVersionTempList(std::vector<std::string> zips) const;

    // Notes the hash of a single bundle, at once.
    static void addAssetSave(const std::string& name, const std::string& hash);

    // Deletes everything that was downloaded: at once, or ten files a frame behind the small loading view.
    static void clearCachedData();
    static engine::Routine clearCachedData(engine::Callback<void()> callback);

    // What this start could not read. It lies aside on the device; the player is told of it once.
    enum class LOSS { NONE, BATTLE, EVERYTHING };
    LOSS takeLoss() { return std::exchange(loss_, LOSS::NONE); }

    // --- the interrupted battle ---

    Vel::DataRef getPauseLog() const { return m_BattleLog.get(); } // none when no battle was interrupted
    void setPauseLog(Vel::DataRef log) { m_BattleLog.set(std::move(log)); }
    // Keeps a battle that the server has let the player into, until it writes its own log.
    void beginPauseLog(const std::string& mapId, int difficulty);
    bool savePauseLog() { return m_BattleLog.save(); } // false when the disk has refused it before
    void deletePauseLog() { m_BattleLog.delete_(); }

    // --- operations that nothing in the game calls yet ---

    int GetReleasedFunction() const { return m_save.releasedFunction; }
    const std::string& getStaminaRecoverTimeAll() const { return m_save.staminaRecoverTime; }
    int getMaxLevel(std::string_view unitId) const; // 1 without the unit
    Equips GetEquipList(EQUIP_TYPE weapon) const;
    bool CanLevelUp(const CSaveCard* card) const;
    Quests GetQuestProgressByIds(const std::vector<std::string>& questIds, int difficulty) const;
    // By difficulty.
    Vel::OrderedMap<int, Battles> GetQuestBattleProgressByQuestId(std::string_view questId) const;
    const auto& GetItemListDict() const { return m_save.itemList.dictionary; }
    // By the number of the goods.
    auto GetShopRecords(std::string_view shopId) const { return m_save.shopRecords.find(shopId); }
    std::vector<std::shared_ptr<CSavePlayerMission>> GetNotReceivedMissions() const;
    static void debug_clearAllData(); // everything that the app keeps as preferences
    Vel::DataRef getAssetVersionList() const { return m_AssetBundle; }

    CSave();
    ~CSave() override;
    void created() override;
    void paused(bool pause) override { UpdateLocalPushNotification(pause); }

    REFLECT(CSave)

private:
    CSaveSingleDeck* findDeck(DECK_TYPE type, int deckIndex) const;
    bool holds(const CTMaterial& material) const;
    void markGrowth(const CSaveCard& card);
    void markRelease(const CSaveCard& card);

    Vel::DataRef m_AssetBundle; // never none
    CSaveBattleLog m_BattleLog;
    LOSS loss_ = LOSS::NONE;
    Vel::DataRef arenaRankingData;
};
