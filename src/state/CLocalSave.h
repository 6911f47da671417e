// What stays on the device: the account, the settings, and what the player has seen. It is kept as one
// ciphered text.
#pragma once

#include "data/Unit.h"

#include <optional>

enum class SORT_ORDER { ASCENDING = 1, DESCENDING };
enum class CARD_SORT_TYPE { ID = 1, OBTAIN, LEVEL, ELEMENT, RARITY, RARITY_STAR, HP, ATK, DEF, MDEF, LUCK };
enum class EQUIP_SORT_TYPE { ID = 1, OBTAIN, LEVEL, WEAPON, RARITY, RARITY_STAR, HP, ATK, DEF, MDEF, LUCK };

struct CSaveCardSort {
    SORT_ORDER order = SORT_ORDER::ASCENDING;
    CARD_SORT_TYPE sortType = CARD_SORT_TYPE::ID;
    REFLECT(CSaveCardSort, order, sortType)
};
struct CSaveEquipSort {
    SORT_ORDER order = SORT_ORDER::ASCENDING;
    EQUIP_SORT_TYPE sortType = EQUIP_SORT_TYPE::ID;
    REFLECT(CSaveEquipSort, order, sortType)
};

struct CLocalSave {
    int userId = 0; // 0: no account on this device
    std::string displayId, uuId;
    bool timeLimitOn = false, effectOn = false, cutinOn = false;
    int timeLimitSec = 0;
    std::string activeBattleId; // the server's id of the battle in progress
    std::string prevSceneName;  // the inner screen to return to after a battle
    int agreementVersion = 0;   // of the terms that the player accepted
    std::string lastLoginBonusCheckTime;
    std::vector<std::string> completedMissions; // whose completion was announced
    CSaveCardSort cardSort;
    CSaveEquipSort equipSort;
    int cardFilter = 0, equipFilter = 0; // filter bits; 0 for no filter
    int dataVersion = 0;                 // of the installed master data
    bool dataVersionChanged = false;
    int assetBundle = 0;
    int64_t functionalTutorialFlag = 0;                 // FUNCTIONAL_TUTORIAL_FLAG bits
    float bgmVolume = 0, voiceVolume = 0, seVolume = 0; // from 0 to 10
    bool remotePush = false, pushStaminaRecovery = false, pushArenaStaminaRecovery = false,
         pushEventStart = false;
    int operationAction = 0, operationStand = 0; // 1 or 2
    bool operationDoubleTap = false;
    std::vector<CTCharacterHomeVoice> playedHomeVoiceList;
    bool effectSwitchBattle = false, effectSwitchMystery = false, effectSwitchAllMystery = false;
    std::vector<std::string> eventTutorialFlags; // explanation pages of events that were shown

    // As it is on a new device.
    static CLocalSave firstRun();

    // None for any text that is no local save.
    static std::optional<CLocalSave> read(const std::string& json);

    REFLECT(CLocalSave, userId, displayId, uuId, timeLimitOn, effectOn, cutinOn, timeLimitSec, activeBattleId,
        prevSceneName, agreementVersion, lastLoginBonusCheckTime, completedMissions, cardSort, equipSort,
        cardFilter, equipFilter, dataVersion, dataVersionChanged, assetBundle, functionalTutorialFlag,
        bgmVolume, voiceVolume, seVolume, remotePush, pushStaminaRecovery, pushArenaStaminaRecovery,
        pushEventStart, operationAction, operationStand, operationDoubleTap, playedHomeVoiceList,
        effectSwitchBattle, effectSwitchMystery, effectSwitchAllMystery, eventTutorialFlags)
};
