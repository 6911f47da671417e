/*
 * Loads, changes and writes the one record that stays on the device. It travels as a text that is
 * sealed with a key from the settings and kept in the preferences; loading opens and parses it
 * again, or begins with a fresh record. The CSave methods work on the copy in m_localSave, so
 * loadLocalData has to run before their answers mean anything. Setters that go through store write
 * the whole record each time, while a few change memory alone and last only if a later save
 * follows.
 */
#include "state/CLocalSave.h"

#include "data/Event.h"
#include "engine/Log.h"
#include "engine/device/Device.h"
#include "engine/file/Preferences.h"
#include "engine/file/Settings.h"
#include "state/CSave.h"
#include "toolkit/Cipher.h"
#include "toolkit/Clock.h"
#include "toolkit/Log.h"
#include "toolkit/RecordMapper.h"

#include <algorithm>
#include <set>

CLocalSave CLocalSave::firstRun() {
    CLocalSave save;
    save.effectOn = save.cutinOn = true;
    save.timeLimitSec = 10;
    save.prevSceneName = "home";
    // Counts as checked now, to the second: a first start at 14:50:20 makes IsCheckLoginBonus true
    // from 15:50:20.
    save.lastLoginBonusCheckTime = Vel::formatDate(Vel::C::Now(), "yyyy/MM/dd HH:mm:ss");
    save.bgmVolume = save.seVolume = 5;
    save.voiceVolume = 10;
    save.remotePush = save.pushStaminaRecovery = save.pushArenaStaminaRecovery = save.pushEventStart = true;
    save.operationAction = save.operationStand = 2;
    save.operationDoubleTap = true;
    save.effectSwitchBattle = save.effectSwitchMystery = save.effectSwitchAllMystery = true;
    return save;
}

std::optional<CLocalSave> CLocalSave::read(const std::string& json) {
    // Refuses empty or wrongly opened text before the mapper sees it, since a record without this
    // key is no local save.
    if (json.find("\"userId\"") == json.npos) return {};
    std::optional<CLocalSave> save;
    // An exception in readRecord skips the assignment, so save stays none.
    engine::guarded("local save", [&] { save = Vel::readRecord<CLocalSave>(json); });
    // Saves from before these switches.
    if (save && json.find("effectSwitchBattle") == json.npos)
        save->effectSwitchBattle = save->effectSwitchMystery = save->effectSwitchAllMystery = true;
    return save;
}

namespace {

constexpr const char* SAVE = "local_save";
constexpr const char* BROKEN = "local_save.broken";
constexpr const char* CREATED = "_create_"; // 1 once there is a save on this device

// Writing and reading must use the same pair of settings: after a change to either, saves already
// on devices no longer open.
Vel::Seal localSaveSeal() {
    return {engine::Settings::text("localSaveKey"), engine::Settings::text("localSaveIv")};
}

// Event "12" at a place of value 1 gives "12_1". These texts are stored, so renumbering the enum
// would change what old saves mean.
std::string eventTutorial(const std::string& eventId, EVENT_TUTORIAL_POS place) {
    return eventId + "_" + std::to_string(int(place));
}

} // namespace

bool CLocalSave::saveLocalData() const {
    bool isStored = false;
    engine::guarded("local save", [&] {
        engine::Preferences::setText(SAVE, localSaveSeal().close(Vel::writeRecord(*this)));
        // Assigned last, so a failure while sealing or setting the text leaves the answer false.
        isStored = engine::Preferences::save();
    });
    return isStored;
}

void CLocalSave::setTimeLimit(bool on, int seconds) {
    // Set before store, whose single write then holds both values.
    timeLimitOn = on;
    store(timeLimitSec, seconds);
}

void CLocalSave::SetPushEventStart(bool on) {
    constexpr const char* TOPIC = "/topics/qmt";
    pushEventStart = on;
    if (on)
        engine::Device::subscribe(TOPIC);
    else
        engine::Device::unsubscribe(TOPIC);
}

// --- what the store offers of it ---

bool CSave::loadLocalData() {
    if (engine::Preferences::getInt(CREATED) != 1) {
        *m_localSave = CLocalSave::firstRun();
        m_localSave->saveLocalData(); // first: the mark alone would promise a save that does not exist
        engine::Preferences::setInt(CREATED, 1);
        engine::Preferences::save();
        // Broken preferences lack the mark too and look like a first start. False lets created()
        // report the loss and drop the paused battle.
        return !engine::Preferences::wereBroken();
    }
    const std::string text = engine::Preferences::getText(SAVE);
    std::optional<CLocalSave> save;
    engine::guarded("local save", [&] { save = CLocalSave::read(localSaveSeal().open(text)); });
    *m_localSave = save ? *save : CLocalSave::firstRun();
    if (save) return true;
    Vel::C::LOG_E("the local save cannot be read: this device begins anew");
    // The next save overwrites it, so the broken text is kept under another key for whoever can repair it.
    if (!text.empty()) engine::Preferences::setText(BROKEN, text);
    // Also writes out the copy under BROKEN, and gives the next start a save that it can read.
    m_localSave->saveLocalData();
    return false;
}

// The mark goes too, so the next loadLocalData acts as on a new device. The record in memory stays
// as it is.
void CSave::debug_clearAllData() {
    engine::Preferences::removeAll();
    engine::Preferences::save();
}

int CSave::getUserId() const {
    return m_localSave->userId;
}
const std::string& CSave::getUUId() const {
    return m_localSave->uuId;
}
bool CSave::setUserId(int userId, std::string uuId) {
    // An existing account is kept and nothing is written, even if the arguments differ from it.
    if (isMadeUserData()) return true;
    m_localSave->userId = userId;
    m_localSave->uuId = std::move(uuId);
    return m_localSave->saveLocalData();
}

// Afterwards isMadeUserData() is false, so setUserId accepts an account again. displayId stays.
void CSave::ResetUserId() {
    m_localSave->userId = 0;
    m_localSave->uuId.clear();
}

const std::string& CSave::GetDisplayId() const {
    return m_save.id.empty() ? m_localSave->displayId : m_save.id;
}

int CSave::getAgreementVersion() const {
    return m_localSave->agreementVersion;
}
void CSave::UpdateAgreementVersion(int version) {
    m_localSave->agreementVersion = version;
}

int CSave::GetDataVersion() const {
    return m_localSave->dataVersion;
}
void CSave::SetDataVersion(int version) {
    // Compared before store overwrites the old version. The |= keeps a raised flag: going from 5
    // to 6 raises it, and setting 6 again does not lower it.
    m_localSave->dataVersionChanged |= version != m_localSave->dataVersion;
    m_localSave->store(m_localSave->dataVersion, version);
}
bool CSave::IsDataVersionChanged() const {
    return m_localSave->dataVersionChanged;
}
void CSave::BreakDataVersionFlag() {
    m_localSave->store(m_localSave->dataVersionChanged, false);
}

const std::string& CSave::getActiveBattleId() const {
    return m_localSave->activeBattleId;
}
void CSave::setActiveBattle(std::string battleId) {
    m_localSave->store(m_localSave->activeBattleId, std::move(battleId));
}
std::string CSave::GetPrevSceneName() const {
    return m_localSave->prevSceneName.empty() ? "home" : m_localSave->prevSceneName;
}
void CSave::SetPrevSceneName(std::string scene) {
    m_localSave->store(m_localSave->prevSceneName, std::move(scene));
}

// The maximum is 2^63 - 1: bits 0 to 62 read as set, the sign bit does not. The stored bits are
// left alone.
int64_t CSave::GetFunctionalTutorialFlag() const {
    return m_save.tutorial == TUTORIAL_FLAG::FINISH ? m_localSave->functionalTutorialFlag
                                                    : std::numeric_limits<int64_t>::max();
}
// Replaces the stored bits instead of adding to them, so the caller passes the old ones along.
void CSave::SaveFunctionalTutorialFlag(int64_t bits) {
    m_localSave->store(m_localSave->functionalTutorialFlag, bits);
}

bool CSave::ISEventTutorialRead(const std::string& eventId, EVENT_TUTORIAL_POS place) const {
    return std::ranges::count(m_localSave->eventTutorialFlags, eventTutorial(eventId, place)) > 0;
}

void CSave::SaveEventTutorialFlag(const std::string& eventId, EVENT_TUTORIAL_POS place) {
    if (!ISEventTutorialRead(eventId, place))
        m_localSave->eventTutorialFlags.push_back(eventTutorial(eventId, place));
    m_localSave->saveLocalData();
}

const std::vector<std::string>& CSave::getCompletedMissionIds() const {
    return m_localSave->completedMissions;
}
void CSave::addCompleteMissionIdsLocal(const std::vector<std::string>& ids) {
    std::vector<std::string> all = m_localSave->completedMissions;
    all.insert(all.end(), ids.begin(), ids.end());
    std::set<std::string> seen;
    // Keeps the first of equal ids and the order: a, b with b, c added becomes a, b, c.
    std::erase_if(all, [&](const std::string& id) { return !seen.insert(id).second; });
    m_localSave->store(m_localSave->completedMissions, std::move(all));
}
void CSave::replaceCompleteMissionIdsLocal(std::vector<std::string> ids) {
    m_localSave->store(m_localSave->completedMissions, std::move(ids));
}

const std::vector<CTCharacterHomeVoice>& CSave::getPlayedHomeVoiceList() const {
    return m_localSave->playedHomeVoiceList;
}
// Appends without looking for repeats; the list grows until resetPlayedHomeVoiceList empties it.
void CSave::savePlayedHomeVoiceList(const CTCharacterHomeVoice& voice) {
    m_localSave->playedHomeVoiceList.push_back(voice);
    m_localSave->saveLocalData();
}
void CSave::resetPlayedHomeVoiceList() {
    m_localSave->store(m_localSave->playedHomeVoiceList, {});
}

bool CSave::IsCheckLoginBonus() const {
    const auto checked = Vel::parseDate(m_localSave->lastLoginBonusCheckTime);
    // A time that cannot be parsed counts as due, and the next update replaces it.
    if (!checked) return true;
    const int passed = Vel::C::CompareSecondUnix(Vel::C::UnixTime(), Vel::C::Date2UnixTime(*checked));
    return passed >= 3600 || passed < 0; // the device's clock may have been ahead
}

void CSave::UpdateLoginBonusCheckTime() {
    // Rounds down to the full hour, so a check at 14:50 is due again at 15:00, not at 15:50.
    m_localSave->store(
        m_localSave->lastLoginBonusCheckTime, Vel::formatDate(Vel::C::Now(), "yyyy/MM/dd HH:00:00"));
}
