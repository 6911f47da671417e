/*
 * The battle, team and swap calls go straight to toCome() without reading their arguments. start()
 * and frame() first run the base class's own step.
 */
#include "battle/view/CBattleController.h"

#include "battle/rules/ToCome.h"

void CBattleController::IntoSkillActionBattle(
    const CTSkillData*, Combatant&, std::vector<Combatant*>, TilePos, bool, engine::Callback<void()>) {
    toCome();
}

void CBattleController::setTeam(CBattleTeam*, CBattleTeam*) {
    toCome();
}

void CBattleController::start() {
    Action::start();
    toCome();
}

void CBattleController::frame() {
    Action::frame();
    toCome();
}

void CBattleController::swapped() {
    toCome();
}
