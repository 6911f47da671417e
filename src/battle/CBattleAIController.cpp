/*
 * The computer player's hooks, all of which lead to toCome(). start and frame run the Action base
 * first, so its own work comes before anything added here.
 */
#include "battle/CBattleAIController.h"

#include "battle/rules/ToCome.h"

void CBattleAIController::initTeam(CBattleTeam&, CBattleTeam&, const std::string&, const std::string&) {
    toCome();
}

void CBattleAIController::start() {
    Action::start();
    toCome();
}

void CBattleAIController::startTurn() {
    toCome();
}

void CBattleAIController::setONOFF(bool) {
    toCome();
}

void CBattleAIController::stop() {
    toCome();
}

void CBattleAIController::frame() {
    Action::frame();
    toCome();
}
