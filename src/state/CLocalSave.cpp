#include "state/CLocalSave.h"

#include "data/Event.h"
#include "engine/Log.h"
#include "engine/device/Device.h"
#include "engine/file/Preferences.h"
#include "engine/file/Settings.h"
#include "state/CSave.h"
#include "toolkit/Cipher.h"
#include "toolkit/Clock.h"
#include "toolkit/RecordMapper.h"

#include <algorithm>
#include <set>

CLocalSave CLocalSave::firstRun() {
    CLocalSave save;
    save.effectOn = save.cutinOn = true;
    save.timeLimitSec = 10;
    save.prevSceneName = "home";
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
    if (json.find("\"userId\"") == json.npos) return {};
    std::optional<CLocalSave> save;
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

Vel::Seal localSaveSeal() {
    return {engine::Settings::text("localSaveKey"), engine::Settings::text("localSaveIv")};
}

std::string eventTutorial(const std::string& eventId, EVENT_TUTORIAL_POS place) {
    return eventId + "_" + std::to_string(int(place));
}

} // namespace

bool CSave::saveLocalData() const {
    bool isStored = false;
    engine::guarded("local save", [&] {
        engine::Preferences::setText(SAVE, localSaveSeal().close(Vel::writeRecord(m_localSave)));
        isStored = engine::Preferences::save();
    });
    return isStored;
}

bool CSave::loadLocalData() {
    if (engine::Preferences::getInt(CREATED) != 1) {
        m_localSave = CLocalSave::firstRun();
        saveLocalData(); // first: the mark alone would promise a save that does not exist
        engine::Preferences::setInt(CREATED, 1);
        engine::Preferences::save();
        return !engine::Preferences::wereBroken();
    }
    const std::string text = engine::Preferences::getText(SAVE);
    std::optional<CLocalSave> save;
    engine::guarded("local save", [&] { save = CLocalSave::read(localSaveSeal().open(text)); });
    m_localSave = save ? *save : CLocalSave::firstRun();
    if (save) return true;
    engine::logError("the local save cannot be read: this device begins anew");
    // The next save overwrites it, so the broken text is kept under another key for whoever can repair it.
    if (!text.empty()) engine::Preferences::setText(BROKEN, text);
    saveLocalData();
    return false;
}

void CSave::debug_clearAllData() {
    engine::Preferences::removeAll();
    engine::Preferences::save();
}

bool CSave::setUserId(int userId, std::string uuId) {
    if (isMadeUserData()) return true;
    m_localSave.userId = userId;
    m_localSave.uuId = std::move(uuId);
    return saveLocalData();
}

void CSave::ResetUserId() {
    m_localSave.userId = 0;
    m_localSave.uuId.clear();
}

void CSave::SetDataVersion(int version) {
    m_localSave.dataVersionChanged |= version != m_localSave.dataVersion;
    store(m_localSave.dataVersion, version);
}

std::string CSave::GetPrevSceneName() const {
    return m_localSave.prevSceneName.empty() ? "home" : m_localSave.prevSceneName;
}

void CSave::setTimeLimit(bool on, int seconds) {
    m_localSave.timeLimitOn = on;
    store(m_localSave.timeLimitSec, seconds);
}

int64_t CSave::GetFunctionalTutorialFlag() const {
    return m_save.tutorial == TUTORIAL_FLAG::FINISH ? m_localSave.functionalTutorialFlag
                                                    : std::numeric_limits<int64_t>::max();
}

bool CSave::ISEventTutorialRead(const std::string& eventId, EVENT_TUTORIAL_POS place) const {
    return std::ranges::count(m_localSave.eventTutorialFlags, eventTutorial(eventId, place)) > 0;
}

void CSave::SaveEventTutorialFlag(const std::string& eventId, EVENT_TUTORIAL_POS place) {
    if (!ISEventTutorialRead(eventId, place))
        m_localSave.eventTutorialFlags.push_back(eventTutorial(eventId, place));
    saveLocalData();
}

void CSave::addCompleteMissionIdsLocal(const std::vector<std::string>& ids) {
    std::vector<std::string> all = m_localSave.completedMissions;
    all.insert(all.end(), ids.begin(), ids.end());
    std::set<std::string> seen;
    std::erase_if(all, [&](const std::string& id) { return !seen.insert(id).second; });
    store(m_localSave.completedMissions, std::move(all));
}

void CSave::savePlayedHomeVoiceList(const CTCharacterHomeVoice& voice) {
    m_localSave.playedHomeVoiceList.push_back(voice);
    saveLocalData();
}

void CSave::SetPushEventStart(bool on) {
    constexpr const char* TOPIC = "/topics/qmt";
    m_localSave.pushEventStart = on;
    if (on)
        engine::Device::subscribe(TOPIC);
    else
        engine::Device::unsubscribe(TOPIC);
}

bool CSave::IsCheckLoginBonus() const {
    const auto checked = Vel::parseDate(m_localSave.lastLoginBonusCheckTime);
    if (!checked) return true;
    const int passed = Vel::C::CompareSecondUnix(Vel::C::UnixTime(), Vel::C::Date2UnixTime(*checked));
    return passed >= 3600 || passed < 0; // the device's clock may have been ahead
}

void CSave::UpdateLoginBonusCheckTime() {
    store(m_localSave.lastLoginBonusCheckTime, Vel::formatDate(Vel::C::Now(), "yyyy/MM/dd HH:00:00"));
}
