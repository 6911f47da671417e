// The smaller records of the player: what is held, done, bought and received. Each list arrives whole and
// replaces the one before.
#pragma once

#include "data/Enums.h"
#include "state/RecordList.h"
#include "toolkit/DateTime.h"

// --- held ---

struct CSaveItem {
    // The key of the list. GetHasItemNum answers 0 for an item without a record.
    std::string itemId;
    int num = 0;
    REFLECT(CSaveItem, itemId, num)
};
using CSaveItemList = RecordList<CSaveItem, &CSaveItem::itemId>;

// The growth tests do not read this record by name; they count fragments through the item queries,
// with the fragment's id as the item id.
struct CSaveFragment {
    std::string fragmentId;
    int num = 0;
    REFLECT(CSaveFragment, fragmentId, num)
};
using CSaveFragmentList = RecordList<CSaveFragment, &CSaveFragment::fragmentId>;

// A skill that a card has learned.
struct CSaveCardSkill {
    // Card and skill together form the key, without the user. CanEquipSkill asks just whether such
    // a record exists, so the record itself means that the skill is learned.
    std::string userId, cardId, skillId;
    REFLECT(CSaveCardSkill, userId, cardId, skillId)
};
using CSaveCardSkillList = RecordList<CSaveCardSkill, &CSaveCardSkill::cardId, &CSaveCardSkill::skillId>;

// --- quests ---

struct CSavePlayerQuest {
    // The key takes in the difficulty, so one quest can have a record for each difficulty. A
    // record may exist before the quest is cleared; clear tells the two apart.
    std::string userId, questId;
    int difficulty = 0;
    bool clear = false;
    REFLECT(CSavePlayerQuest, userId, questId, difficulty, clear)
};
using CSavePlayerQuestList =
    RecordList<CSavePlayerQuest, &CSavePlayerQuest::questId, &CSavePlayerQuest::difficulty>;

struct CSavePlayerQuestBattle {
    std::string userId, battleId;
    int difficulty = 0;
    bool isClear = false;
    bool mission1 = false, mission2 = false, mission3 = false;
    // afterRead gathers these into the lists below, so code that goes through the party need not
    // name each frame.
    std::string frame1, frame2, frame3, frame4;                     // the party, as cards
    std::string equipFrame1, equipFrame2, equipFrame3, equipFrame4; // and their equipment
    std::vector<std::string> cardIds, equipIds;                     // the same by frame

    // Not among the reflected fields: afterRead fills them from battleId. They stay 0 if the id
    // does not have four parts, and a later change of battleId does not reach them.
    int world = 0, midmap = 0, quest = 0, battle = 0; // the parts of the battle id
    std::string questId() const;

    // To be run once, after the fields are filled, since a second run would append the frames
    // again.
    void afterRead();
    REFLECT(CSavePlayerQuestBattle, userId, battleId, difficulty, isClear, mission1, mission2, mission3,
        frame1, frame2, frame3, frame4, equipFrame1, equipFrame2, equipFrame3, equipFrame4, cardIds, equipIds)
};
using CSavePlayerQuestBattleList = RecordList<CSavePlayerQuestBattle, &CSavePlayerQuestBattle::battleId,
    &CSavePlayerQuestBattle::difficulty>;

// A step of a quest's mission reward that was granted.
struct CSavePlayerQuestMission {
    // Several records can share a quest and a difficulty, one for a step, which is why they are
    // kept in groups rather than as single rows.
    std::string userId, questId;
    int difficulty = 0, step = 0;
    REFLECT(CSavePlayerQuestMission, userId, questId, difficulty, step)
};
using CSavePlayerQuestMissionList = GroupedRecords<CSavePlayerQuestMission, &CSavePlayerQuestMission::questId,
    &CSavePlayerQuestMission::difficulty>;

struct CSavePlayerPlayCount {
    std::string questId;
    // Holds for the day below. GetQuestPlayCount gives null once that day is over, so a stale
    // count is seen by code that reads the list directly.
    int count = 0;       // plays today
    int npcUseCount = 0; // of them with a supporter that the battle offers

    // Set by Update from the clock and not reflected. A record stamped on one day is no longer
    // returned on the next, even if no new list has come.
    Vel::DateTime day; // on which it came
    void Update();
    REFLECT(CSavePlayerPlayCount, questId, count, npcUseCount)
};
using CSavePlayerPlayCountList = RecordList<CSavePlayerPlayCount, &CSavePlayerPlayCount::questId>;

// --- missions, login bonuses, events ---

struct CSavePlayerMission {
    std::string missionId;
    int progress = 0;
    // A reward waits while isCleared is true and isReceived is false.
    bool isCleared = false, isReceived = false;
    REFLECT(CSavePlayerMission, missionId, progress, isCleared, isReceived)
};
using CSavePlayerMissionList = RecordList<CSavePlayerMission, &CSavePlayerMission::missionId>;

// GetPlayerLoginBonusList hands these out in the order of their ids.
struct CSavePlayerLoginBonus {
    std::string id;
    int day = 0; // days stamped
    bool isPlayed = false;
    REFLECT(CSavePlayerLoginBonus, id, day, isPlayed)
};
using CSavePlayerLoginBonusList = RecordList<CSavePlayerLoginBonus, &CSavePlayerLoginBonus::id>;

struct CSavePlayerEvent {
    std::string eventId;
    int point = 0;
    int rank = 0; // the place
    REFLECT(CSavePlayerEvent, eventId, point, rank)
};
using CSavePlayerEventList = RecordList<CSavePlayerEvent, &CSavePlayerEvent::eventId>;

// --- shops, gachas, scratch cards ---

struct CSavePlayerShop {
    // The shop and the seq form the key, so purchases are counted for each kind of goods and not
    // for the shop as a whole.
    std::string userId, shopId;
    int seq = 0; // the goods within the shop
    int num = 0; // times bought
    REFLECT(CSavePlayerShop, userId, shopId, seq, num)
};
using CSavePlayerShopList = RecordList<CSavePlayerShop, &CSavePlayerShop::shopId, &CSavePlayerShop::seq>;

// Has the same key as CSavePlayerShop, but its count ends with the day: GetDailyShopRecord
// compares the stamped day with today and gives null if they differ.
struct CSavePlayerDailyShop {
    std::string shopId;
    int seq = 0;
    int count = 0; // times bought today

    Vel::DateTime day; // on which it came
    void Update();
    REFLECT(CSavePlayerDailyShop, shopId, seq, count)
};
using CSavePlayerDailyShopList =
    RecordList<CSavePlayerDailyShop, &CSavePlayerDailyShop::shopId, &CSavePlayerDailyShop::seq>;

struct CSavePlayerGacha {
    std::string gachaId;
    // Part of the key, so one gacha can have a separate number of purchases for each type.
    int type = 0; // a GACHA_TYPE
    int numberOfPurchases = 0;
    REFLECT(CSavePlayerGacha, gachaId, type, numberOfPurchases)
};
using CSavePlayerGachaList =
    RecordList<CSavePlayerGacha, &CSavePlayerGacha::gachaId, &CSavePlayerGacha::type>;

struct CScratchItem {
    int id = 0; // the reward's number; 0 while closed
    bool opened = false;
};

struct CSavePlayerScratch {
    // The list finds a card by scratchId; id is not part of the key.
    std::string id, scratchId;
    int page = 0;
    int scratchCount = 0; // scratches left
    std::string chanceTimeLimit;
    // Each cell is a pair of fields with the same number, id3 with opened3 for example. afterRead
    // copies the pairs into items, so a later change here does not show there.
    int id1 = 0, id2 = 0, id3 = 0, id4 = 0, id5 = 0, id6 = 0, id7 = 0, id8 = 0, id9 = 0, id10 = 0;
    bool opened1 = false, opened2 = false, opened3 = false, opened4 = false, opened5 = false, opened6 = false,
         opened7 = false, opened8 = false, opened9 = false, opened10 = false;
    bool active = false;

    // The text chanceTimeLimit as a date, made by afterRead. The names differ in their first
    // letter alone.
    Vel::DateTime ChanceTimeLimit;
    std::vector<CScratchItem> items; // the ten cells

    void afterRead();
    REFLECT(CSavePlayerScratch, id, scratchId, page, scratchCount, chanceTimeLimit, id1, opened1, id2,
        opened2, id3, opened3, id4, opened4, id5, opened5, id6, opened6, id7, opened7, id8, opened8, id9,
        opened9, id10, opened10, active)
};
using CSavePlayerScratchList = RecordList<CSavePlayerScratch, &CSavePlayerScratch::scratchId>;

// --- presents and friends ---

enum class PRESENT_ACTION { REQUEST = 1, ACCEPT, DECLINE, DELETE };

struct CSavePresent {
    std::string presentId;
    ITEM_TYPE itemType{};
    std::string itemId, name, description;
    int num = 0;
    std::string day; // when it came
    bool recieve = false;
    // The actions start at 1, so the initial 0 is none of them and stands for no action chosen.
    PRESENT_ACTION action{};

    // Derived by afterRead from the master item and not reflected, like the date below. False for
    // presents that are not items and for items without a master row.
    bool isItemPack = false;
    Vel::DateTime getDate;

    void afterRead();
    REFLECT(CSavePresent, presentId, itemType, itemId, name, description, num, day, recieve, action)
};
using CSavePresentList = RecordList<CSavePresent, &CSavePresent::presentId>;

// Starts at 1, so a friend record whose status was not filled in has 0 and matches no status that
// GetFriendList is asked for.
enum class FRIEND_STATUS { FRIEND = 1, DELETED, REQUESTING, REQUESTED };
enum class FRIEND_ACTION { REQUEST = 1, ACCEPT, DECLINE, DELETE };

struct CSaveFriend {
    // A number here, while a borrowed unit has its owner as text. CSaveSupportList::Update parses
    // that text to find out whether the owner is a friend.
    int friendId = 0;      // the other player's user id
    std::string displayId; // as players see it
    std::string name, message, icon;
    int rank = 0;
    FRIEND_STATUS status{};
    std::string lastLogin, lastSupportTime;
    FRIEND_ACTION action{}; // of the next request
    int arenaWinCount = 0, arenaMaxWin = 0;

    // The two texts above as dates, filled by afterRead. Setting a text later leaves its date as
    // it was.
    Vel::DateTime LastLogin, LastSupportTime;

    void afterRead();
    REFLECT(CSaveFriend, friendId, displayId, name, message, icon, rank, status, lastLogin, lastSupportTime,
        action, arenaWinCount, arenaMaxWin)
};
using CSaveFriendList = RecordList<CSaveFriend, &CSaveFriend::friendId>;

// --- arenas and reward tracks ---

struct CSaveArenaDetail {
    // Records are found by arenaId, not by id.
    std::string id, arenaId;
    int period = 0;
    int point_all = 0, point = 0; // in all, and in this period
    int win_count = 0, win_sequence = 0, max_win_sequence = 0;
    int step = 0; // the floor
    int ranking = 0;
    int defenceCount = 0, defenceBattleCount = 0; // won and fought
    int yesterdayDefenceCount = 0, yesterdatDefenceBattleCount = 0;
    REFLECT(CSaveArenaDetail, id, arenaId, period, point_all, point, win_count, win_sequence,
        max_win_sequence, step, ranking, defenceCount, defenceBattleCount, yesterdayDefenceCount,
        yesterdatDefenceBattleCount)
};
using CSaveArenaDetails = RecordList<CSaveArenaDetail, &CSaveArenaDetail::arenaId>;

// One stepRewardId can have many of these, so they are grouped by it; stepRewardIndex, idx and
// category are not part of the key.
struct CPlayerStepReward {
    std::string stepRewardId;
    int stepRewardIndex = 0, idx = 0, category = 0;
    bool isReceived = false;
    REFLECT(CPlayerStepReward, stepRewardId, stepRewardIndex, idx, category, isReceived)
};
using CPlayerStepRewards = GroupedRecords<CPlayerStepReward, &CPlayerStepReward::stepRewardId>;
