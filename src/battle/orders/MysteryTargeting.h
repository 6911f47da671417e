// How the player aims the mystery of a unit, and fires the all-mystery of the side.
#pragma once

#include "battle/rules/TilePos.h"

#include <vector>

class CBattleInnerManager;
class CBattleUserUnit;
class Combatant;

class MysteryTargeting {
public:
    explicit MysteryTargeting(CBattleInnerManager& battle) : battle(battle) {}

    // Begins to aim, in the player's turn and with a unit that can act; while aiming it cancels.
    void DoMystery(CBattleUserUnit* unit);
    void cancelMystery(); // when the player does something else; nothing unless aiming
    // The second tap on a tile decides. So does one on a unit that would be hit beyond the reach.
    void selectTileInMystery(TilePos tile);
    void DecideMystery(); // nothing when it would hit nobody

    void DoAllMystery();

    // Hides the charge that is shown over each living enemy.
    void hideMysteryCountImage();

private:
    CBattleUserUnit* user() const; // who aims
    void showButton(bool isOn);
    void MysteryTileReset();
    void showArea();
    std::vector<Combatant*> unitsInArea() const;
    void DecideAllMystery();
    void bringIntoView(const std::vector<Combatant*>& units) const;

    TilePos m_MysteryTargetTile = NO_TILE;
    CBattleInnerManager& battle;
};
