// What stays on the device: the account, the settings, and what the player has seen. It is kept as one
// ciphered text. CSave holds it, and offers the rest of it; the settings are asked for here:
//
//     CSave::I()->m_localSave->GetVoiceVolume()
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

// A new setting that begins as "on" is switched on in two places: firstRun(), and read() for saves that are older
// than the setting.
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

    bool saveLocalData() const; // false when the disk refuses

    // Sets a value, and writes all.
    template <class T>
    void store(T& field, std::type_identity_t<T> value) {
        field = std::move(value);
        saveLocalData();
    }

    // --- the settings ---
    // What is marked "unsaved" leaves the writing to its caller.

    bool isOnTimeLimit() const { return timeLimitOn; }
    int getTimeLimitSec() const { return timeLimitSec; }
    void setTimeLimit(bool on, int seconds);
    bool isOnEffect() const { return effectOn; }
    void setEffectOn(bool on) { store(effectOn, on); }
    bool isOnCutin() const { return cutinOn; }
    void setCutinOn(bool on) { store(cutinOn, on); }

    // Whether attacks are played as scenes; unsaved.
    bool isEffectSwitchBattle() const { return effectSwitchBattle; }
    void setEffectSwitchBattle(bool on) { effectSwitchBattle = on; }
    bool isEffectSwitchMystery() const { return effectSwitchMystery; }
    void setEffectSwitchMystery(bool on) { effectSwitchMystery = on; }
    bool isEffectSwitchAllMystery() const { return effectSwitchAllMystery; }
    void setEffectSwitchAllMystery(bool on) { effectSwitchAllMystery = on; }

    const CSaveCardSort& GetCardSort() const { return cardSort; }
    void SaveCardSort(SORT_ORDER order, CARD_SORT_TYPE type) { store(cardSort, {order, type}); }
    const CSaveEquipSort& GetEquipSort() const { return equipSort; }
    void SaveEquipSort(SORT_ORDER order, EQUIP_SORT_TYPE type) { store(equipSort, {order, type}); }
    int GetCardFilter() const { return cardFilter; }
    void SaveCardFilter(int bits) { store(cardFilter, bits); }
    int GetEquipFilter() const { return equipFilter; }
    void SaveEquipFilter(int bits) { store(equipFilter, bits); }

    // From 0 to 10; unsaved.
    float GetVoiceVolume() const { return voiceVolume; }
    void SetVoiceVolume(float volume) { voiceVolume = volume; }
    float GetBGMVolume() const { return bgmVolume; }
    void SetBGMVolume(float volume) { bgmVolume = volume; }
    float GetSEVolume() const { return seVolume; }
    void SetSEVolume(float volume) { seVolume = volume; }
    int GetTextSpeed() const { return 1; }
    int GetAutoSpeed() const { return 1; }

    // Unsaved.
    int GetOperationAction() const { return operationAction; }
    void SetOperationAction(int option) { operationAction = option; }
    int GetOperationStand() const { return operationStand; }
    void SetOperationStand(int option) { operationStand = option; }
    bool GetOperationDoubleTap() const { return operationDoubleTap; }
    void SetOperationDoubleTap(bool on) { operationDoubleTap = on; }

    // Notifications; unsaved.
    bool GetRemotePush() const { return remotePush; }
    void SetRemotePush(bool on) { remotePush = on; }
    bool GetPushStaminaRecovery() const { return pushStaminaRecovery; }
    void SetPushStaminaRecovery(bool on) { pushStaminaRecovery = on; }
    bool GetPushArenaStaminaRecovery() const { return pushArenaStaminaRecovery; }
    void SetPushArenaStaminaRecovery(bool on) { pushArenaStaminaRecovery = on; }
    bool GetPushEventStart() const { return pushEventStart; }
    void SetPushEventStart(bool on); // also joins or leaves the topic, at once

    REFLECT(CLocalSave, userId, displayId, uuId, timeLimitOn, effectOn, cutinOn, timeLimitSec, activeBattleId,
        prevSceneName, agreementVersion, lastLoginBonusCheckTime, completedMissions, cardSort, equipSort,
        cardFilter, equipFilter, dataVersion, dataVersionChanged, assetBundle, functionalTutorialFlag,
        bgmVolume, voiceVolume, seVolume, remotePush, pushStaminaRecovery, pushArenaStaminaRecovery,
        pushEventStart, operationAction, operationStand, operationDoubleTap, playedHomeVoiceList,
        effectSwitchBattle, effectSwitchMystery, effectSwitchAllMystery, eventTutorialFlags)
};
