// What the game server says about the player. Each reply replaces the values and lists that it carries.
#pragma once

#include "state/CSaveCard.h"
#include "state/CSaveDeck.h"
#include "state/CSaveEquip.h"
#include "state/CSaveSupport.h"
#include "state/PlayerRecords.h"

#include <optional>

struct CSaveData {
    std::string id;        // as players see it
    std::string activeMap; // the mid map that the player is on
    std::string lastQuestId;
    int lastDifficulty = 0;
    int money = 0, od = 0;
    int pruby = 0, fruby = 0; // paid and free gems
    int friendPoint = 0;
    int changes = 0; // counts the server's changes of this player, up to the last reply that came
    std::string name, message;
    int rank = 0, exp = 0;
    int stamina = 0, arenaStamina = 0;
    std::string staminaRecoverTime, arenaStaminaRecoverTime; // when each reaches its maximum
    int maxStamina = 0, maxArenaStamina = 0;
    int extraEquipFrame = 0; // extensions of the equipment capacity
    int maxFriendNum = 0, maxDeckNum = 0;
    std::optional<std::string> lastSelectedCardId, lastSelectedEqupId; // never from the server
    std::optional<std::string> favorite, icon;
    std::optional<Vel::DateTime> birthDay, lastlogin, startDate;
    TUTORIAL_FLAG tutorial{};
    int releasedFunction = 0; // LIMITED_FUNCTION bits

    CSaveCardList cardList;
    std::optional<CSaveDeck> deck;                 // none until it arrives
    std::shared_ptr<CSaveSupportUnit> supportUnit; // chosen for the next battle
    CSaveEquipList equipList;
    CSaveCardEquipList cardEquipList;
    CSaveCardSkillList cardSkillList;
    CSaveFragmentList fragmentList;
    CSaveItemList itemList;
    CSavePlayerShopList shopRecords;
    CSavePlayerDailyShopList dailyShopRecords;
    CSavePlayerQuestList questProgress;
    CSavePlayerQuestBattleList questBattleProgress;
    CSavePlayerQuestMissionList questMissionProgress;
    CSavePlayerGachaList playerGachaList;
    CSaveSupportList supportList;
    CSavePlayerSupportDeck supportDeck;
    CSavePlayerScratchList playerScratch;
    CSavePlayerPlayCountList playerPlayCount;
    CSaveFriendList friendList;
    CSavePresentList presentList;
    CSavePlayerLoginBonusList loginBonusList;
    CSaveArenaDetails arenaDetails;
    CSavePlayerMissionList playerMisson;
    CPlayerStepRewards stepRewards;
    CSavePlayerEventList eventList;

    // Cards that can grow, and units that can be released, by card id.
    Vel::OrderedMap<std::string, int> growthStatus, releaseStatus;

    // Take what is there, at most, and return how much that was.
    int useMoney(int useNum);
    int useOd(int useNum);

    // Set the values that the recovery times stand for now. An unreadable time changes nothing.
    void recoverStamina();
    void recoverArenaStamina();
};
