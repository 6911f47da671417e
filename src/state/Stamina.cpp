// The recovery of stamina with time, and the notification when it is full.
#include "data/CData.h"
#include "data/Parameter.h"
#include "engine/device/Device.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"
#include "toolkit/Clock.h"
#include "toolkit/Maths.h"

namespace {

constexpr int ARENA_STEP = 3600; // seconds for a point

int staminaStep() {
    const int step =
        CData::I()->GetGameParameterInt(GAME_PARAM_IDS::STAMINA_RECOVER_TIME, GAME_PARAM_INDEX::VALUE1);
    return step > 0 ? step : 180;
}

// Whole seconds until a time that the server named, negative once it has passed; none when it is no time.
std::optional<int> secondsUntil(const std::string& time) {
    const auto date = Vel::parseDate(time);
    if (!date) return {};
    return Vel::C::CompareSecondUnix(Vel::C::Date2UnixTime(*date), Vel::C::UnixTime());
}

// The points that are still missing so long before the maximum.
int missingPoints(int seconds, int step) {
    return seconds > 0 ? Vel::C::ceil(float(seconds) / float(step)) : 0;
}

std::chrono::seconds untilNextPoint(const std::string& fullAt, int step) {
    return std::chrono::seconds(secondsUntil(fullAt).value_or(0) % step);
}

void notifyWhenFull(const std::string& fullAt, int value, int maximum, const char* text) {
    const int seconds = secondsUntil(fullAt).value_or(0);
    if (seconds > 0 && value < maximum) engine::Device::schedule(seconds, text, "お知らせ");
}

} // namespace

// Time only gives. A device whose clock runs behind would take away what the server has told.
void CSaveData::recoverStamina() {
    if (const auto seconds = secondsUntil(staminaRecoverTime))
        stamina = std::max(stamina, maxStamina - missingPoints(*seconds, staminaStep()));
}

void CSaveData::recoverArenaStamina() {
    if (const auto seconds = secondsUntil(arenaStaminaRecoverTime))
        arenaStamina = std::max(arenaStamina, maxArenaStamina - missingPoints(*seconds, ARENA_STEP));
}

int CSave::recoverStamina() {
    if (m_save.stamina < m_save.maxStamina) m_save.recoverStamina();
    return m_save.stamina;
}

std::chrono::seconds CSave::getStaminaRecoverTime() const {
    return untilNextPoint(m_save.staminaRecoverTime, staminaStep());
}

int CSave::recoverArenaStamina() {
    if (m_save.arenaStamina < m_save.maxArenaStamina) m_save.recoverArenaStamina();
    return m_save.arenaStamina;
}

std::chrono::seconds CSave::getArenaStaminaRecoverTime() const {
    return untilNextPoint(m_save.arenaStaminaRecoverTime, ARENA_STEP);
}

void CSave::UpdateLocalPushNotification(bool pause) {
    engine::Device::cancelNotifications();
    if (!pause) return;
    if (m_localSave->pushStaminaRecovery)
        notifyWhenFull(m_save.staminaRecoverTime, m_save.stamina, m_save.maxStamina, "APが全回復しました");
    if (m_localSave->pushArenaStaminaRecovery)
        notifyWhenFull(m_save.arenaStaminaRecoverTime, m_save.arenaStamina, m_save.maxArenaStamina,
            "闘技場挑戦権が全回復しました");
}
