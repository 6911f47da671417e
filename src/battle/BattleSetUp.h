// Builds a battle: the map, what stands on it, both sides, and the banners that open it.
#pragma once

#include "battle/rules/BattleState.h"

class CBattleInnerManager;
class CBattleEnemyUnit;

class BattleSetUp {
public:
    explicit BattleSetUp(CBattleInnerManager& battle) : battle(battle) {}

    // From the scene's start hook: reads the parameters and opens the overlay's views.
    void start();
    // The whole set-up, once. Leaves the phase INITIAL in any case.
    void PhaseInitial();

    // One more enemy in a running battle; none without such an enemy.
    CBattleEnemyUnit* AddEnemyUnit(int index, const std::string& enemyId, TilePos pos);

private:
    void SetOverlayView();
    void setMapInit();
    void makeMapObjectUnits();
    void makeUserUnits();
    void makeEnemyUnits();
    void makeUserLeaderSkill();
    void playOpening(BattleState::PHASE afterwards);

    CBattleInnerManager& battle;
};
