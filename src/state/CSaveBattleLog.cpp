#include "state/CSaveBattleLog.h"

#include "engine/Log.h"
#include "engine/file/Files.h"
#include "engine/file/Settings.h"
#include "engine/thread/Background.h"
#include "state/CSave.h"
#include "state/CSaveSupport.h"
#include "toolkit/Cipher.h"
#include "toolkit/DataStore.h"
#include "toolkit/RecordMapper.h"

namespace {

Vel::Seal battleLogSeal() {
    return {engine::Settings::text("pauseLogKey"), engine::Settings::text("pauseLogIv")};
}

engine::Files::Path file() {
    return engine::Files::dataFolder() / CSaveBattleLog::fileName;
}

// Throws for what the battle could not take up again. What is missing reads as 0.
void check(const Vel::DataStore& battle) {
    for (const char* number : {"difficulty", "turn", "continue", "userTeamMystery", "enemyTeamMystery"})
        battle.Int(number);
    for (const char* flag : {"arena", "begun"}) battle.Bool(flag);
    const std::string supporter = battle.String("supportUnit");
    if (!supporter.empty() && !Vel::readRecord<CSaveSupportUnit>(supporter))
        throw std::runtime_error("no supporter");

    for (const char* side : {"userUnit", "enemyUnit", "objectUnit"})
        for (const Vel::DataRef& unit :
            battle.List<Vel::DataRef>(side).value_or(std::vector<Vel::DataRef>())) {
            if (!unit) continue;
            for (const char* number : {"hp", "x", "y", "dead_x", "dead_y", "mystery_count"})
                unit->Int(number);
            unit->Bool("active");
        }
}

} // namespace

bool CSaveBattleLog::init() {
    log = nullptr;
    const auto text = engine::Files::read(file());
    if (!text) return true;
    const bool isWhole = engine::guarded("pause log", [&] {
        const std::string json = battleLogSeal().open(*text);
        if (json == "null") return;
        const Vel::DataRef battle = Vel::DataStore::fromJson(json);
        if (!battle || !battle->contains("userUnit")) // damaged text reads as something else
            throw std::runtime_error("it holds no battle");
        check(*battle);
        log = battle;
    });
    if (!isWhole) engine::Files::move(file(), file().string() + ".broken");
    return isWhole;
}

bool CSaveBattleLog::save() {
    const bool isUnderWay = engine::guarded("pause log", [&] {
        std::string text = battleLogSeal().close(log ? log->toJson() : "null");
        writer.request_stop(); // what has not begun is overtaken by this one
        writer = std::jthread([this, before = std::move(writer), file = file(), text = std::move(text),
                                  busy = std::make_unique<engine::Background::Busy>()](
                                  const std::stop_token& overtaken) mutable {
            if (before.joinable()) before.join();
            if (!overtaken.stop_requested()) isStored = engine::Files::write(file, text);
        });
    });
    return isUnderWay && isStored;
}

void CSaveBattleLog::settle() {
    if (writer.joinable()) writer.join();
}

void CSaveBattleLog::delete_() {
    if (log) log->clear();
    log = nullptr;
    writer = {}; // ends first, or the file would come back
    engine::Files::remove(file());
}

// The battle has been paid for, and writes its own log only when its field stands. An app that is killed
// before goes on with this one: a battle whose first turn has not begun. It also takes the place of the log
// of a battle that was left without its result, which must not go on as this one.
void CSave::beginPauseLog(const std::string& mapId, int difficulty) {
    m_BattleLog.set(std::make_shared<Vel::DataStore>(Vel::DataStore{{"battleId", getActiveBattleId()},
        {"mapId", mapId}, {"difficulty", difficulty - 1}, {"supportUnit", GetSupportSendData().value_or("")},
        {"turn", 0}, {"userUnit", Vel::Value::List()}}));
    m_BattleLog.save();
    m_BattleLog.settle(); // what is saved next counts on the battle's id
}
