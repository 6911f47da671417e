#include "battle/rules/CBattleLog.h"

#include "battle/rules/ToCome.h"

namespace {
engine::Ref<CBattleLog> runningLog;
}

CBattleLog* CBattleLog::I() {
    return runningLog.get();
}

void CBattleLog::created() {
    runningLog = this;
}

void CBattleLog::addMoveLog(const Combatant&, TilePos, TilePos) {
    toCome();
}

void CBattleLog::addSkillLog(const Combatant&, const Combatant&, const std::string&, int, EFFECT_TYPE) {
    toCome();
}

void CBattleLog::addResultLog(const CBattleTeam&, const CBattleTeam&, const std::vector<Combatant*>&) {
    toCome();
}

std::string CBattleLog::getLogString() const {
    toCome();
    return {};
}

bool CBattleLog::checkQuestMission(std::string_view) const {
    toCome();
    return {};
}
