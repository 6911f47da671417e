#include "state/CSaveBattleLog.h"

#include "engine/Log.h"
#include "engine/file/Files.h"
#include "engine/file/Settings.h"
#include "toolkit/Cipher.h"
#include "toolkit/DataStore.h"

namespace {

Vel::Seal battleLogSeal() {
    return {engine::Settings::text("pauseLogKey"), engine::Settings::text("pauseLogIv")};
}

engine::Files::Path file() {
    return engine::Files::dataFolder() / CSaveBattleLog::fileName;
}

} // namespace

void CSaveBattleLog::init() {
    log = nullptr;
    engine::guarded("pause log", [&] {
        const auto text = engine::Files::read(file());
        if (!text) return;
        const Vel::DataRef battle = Vel::DataStore::fromJson(battleLogSeal().open(*text));
        if (battle && battle->contains("userUnit")) // damaged text reads as something else
            log = battle;
        else
            engine::logError("the pause log is damaged");
    });
}

void CSaveBattleLog::save() const {
    engine::guarded("pause log",
        [&] { engine::Files::write(file(), battleLogSeal().close(log ? log->toJson() : "null")); });
}

void CSaveBattleLog::delete_() {
    if (log) log->clear();
    log = nullptr;
    engine::Files::remove(file());
}
