#include "battle/rules/ai/EvalTeam.h"

#include "battle/rules/ToCome.h"

void EvalUnit::resetNowStatus() {
    toCome();
}

EvalUnit EvalUnit::Copy() const {
    toCome();
    return {};
}

bool EvalUnit::canAct() const {
    toCome();
    return {};
}

EvalTeam::EvalTeam(CBattleTeam&, const std::vector<Combatant*>&, std::string) {
    toCome();
}

void EvalTeam::resetNowStatus() {
    toCome();
}

bool EvalTeam::existAlive() const {
    toCome();
    return {};
}

EvalUnit* EvalTeam::getNextActor() {
    toCome();
    return {};
}
