/*
 * Aims and releases the special skills: DoMystery() for one unit, DoAllMystery() for the leader's
 * skill that takes a whole side. A unit's mystery has a phase of its own, in which the first tap
 * on a tile sets m_MysteryTargetTile and shows the area, and a second one there or on a unit in
 * the area releases it. The user is not stored here but is the selected unit, so the selection
 * must last until the battle action has been given its data. The leader's skill needs no aiming
 * and starts at once.
 */
#include "battle/orders/MysteryTargeting.h"

#include "battle/CBattleInnerManager.h"
#include "battle/field/coords.h"
#include "battle/rules/PatternTiles.h"
#include "battle/view/CBattleFooter.h"
#include "battle/view/CBattleOverlayMain.h"
#include "engine/touch/PointerTarget.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"
#include "toolkit/Random.h"

#include <algorithm>
#include <set>

using PHASE = BattleState::PHASE;

// --- a unit's own ---

void MysteryTargeting::DoMystery(CBattleUserUnit* unit) {
    // The same button switches aiming on and off.
    if (battle.isPhase(PHASE::USER_MYSTERY_SELECT)) return cancelMystery();
    if (!battle.isPhase(PHASE::USER_TURN) || battle.userAIController->isActive()) return;
    if (!unit || !unit->canAct() || !unit->isEnableMystery()) return;

    // Forgets the last aim; otherwise the first tap on that tile would pass for the second and
    // release the mystery.
    m_MysteryTargetTile = NO_TILE;
    // Another selected unit is sent back before it is replaced. The same unit is left where it has
    // walked to, since the range is measured from there.
    if (battle.selection.m_SelectedActUnit != unit) battle.selection.takeBack();
    battle.selection.m_SelectedActUnit = unit;
    battle.selection.ResetTargetUnit(); // its balloon promises an ordinary blow
    MysteryTileReset();
    battle.m_ePhase = PHASE::USER_MYSTERY_SELECT;
    showButton(true);
}

void MysteryTargeting::cancelMystery() {
    if (!battle.isPhase(PHASE::USER_MYSTERY_SELECT)) return;
    // Fetched before clearSelection(), because user() reads the selection. The phase is also back
    // at USER_TURN before the last call, so SelectUserUnit() selects the unit anew instead of
    // aiming again.
    CBattleUserUnit* const unit = user();
    showButton(false);
    battle.m_ePhase = PHASE::USER_TURN;
    battle.clearSelection();
    battle.selection.SelectUserUnit(unit);
}

// Null when nobody is selected or the selected unit is not a CBattleUserUnit.
CBattleUserUnit* MysteryTargeting::user() const {
    return dynamic_cast<CBattleUserUnit*>(battle.selection.m_SelectedActUnit.get());
}

void MysteryTargeting::showButton(bool isOn) {
    if (battle.m_BattleMainUI) battle.m_BattleMainUI->enableMysteryButton(isOn);
}

// Shows how far the unit gets, and how far its mystery reaches.
void MysteryTargeting::MysteryTileReset() {
    // Requires a selected unit with a mystery. The range is drawn last, over the tiles that the
    // unit can walk to.
    const CBattleUserUnit& unit = *user();
    battle.colors.ResetTileMovableColor();
    battle.colors.applyMovableTileColor(true, unit);
    for (const auto& column : battle.m_MapTiles)
        for (FieldTile* tile : column)
            if (distance(tile->pos(), unit.tilePosition) <= unit.mysterySkill()->range)
                tile->showMysteryRangeColor();
}

void MysteryTargeting::selectTileInMystery(TilePos place) {
    const FieldTile* const tile = battle.getBattleTile(place);
    if (!tile || !tile->isInMysteryRange()) {
        // The area goes beyond the reach.
        if (std::ranges::count(unitsInArea(), place, &Combatant::tilePosition)) return DecideMystery();
        // A tap elsewhere gives up the mystery and then counts as an ordinary tap on the ground,
        // with the unit selected again.
        cancelMystery();
        engine::selectObject(nullptr); // the second of two quick taps was meant for the mystery, too
        return battle.selection.SingleTapTile(place);
    }
    if (place == m_MysteryTargetTile) return DecideMystery();
    m_MysteryTargetTile = place;
    // Removes the marks of the previous area before the new one is drawn; unitsInArea() relies on
    // them.
    MysteryTileReset();
    showArea();
}

void MysteryTargeting::showArea() {
    const CTSkillData& skill = *user()->mysterySkill();
    if (skill.radiusType == RADIUS_TYPE::NONE) return;
    for (const TilePos place : patternTiles(skill, m_MysteryTargetTile, user()->tilePosition)) {
        FieldTile* const tile = battle.getBattleTile(place);
        if (!tile) continue;
        if (skill.type == SKILL_TYPE::MYSTERY) tile->showMysteryAttackColor();
        if (skill.type == SKILL_TYPE::SAPPORT_MYSTERY) tile->showMysterySupportColor();
    }
}

// Those who stand on the marked tiles. A unit that has walked but not acted counts where its move began.
std::vector<Combatant*> MysteryTargeting::unitsInArea() const {
    std::vector<Combatant*> units;
    std::set<TilePos> seen;
    for (const TilePos place :
        patternTiles(*user()->mysterySkill(), m_MysteryTargetTile, user()->tilePosition)) {
        const FieldTile* const tile = battle.getBattleTile(place);
        // A pattern may name a tile twice or reach beyond the map. The set lets each tile count
        // once, so nobody is listed twice for it.
        if (!tile || !seen.insert(place).second) continue;
        // The marks decide which side is hit: showArea() has set them by the type of the skill.
        if (tile->isEnableMysteryAttack())
            for (Combatant* enemy : battle.m_EnemyTeam.living())
                if (enemy->tilePosition == place) units.push_back(enemy);
        if (tile->isEnableMysterySupport())
            for (Combatant* ally : battle.m_UserTeam.living())
                if ((ally->activeTurn ? ally->tilePosition : ally->preMoveTilePosition) == place)
                    units.push_back(ally);
    }
    return units;
}

void MysteryTargeting::DecideMystery() {
    if (!battle.isPhase(PHASE::USER_MYSTERY_SELECT) || !user() || !battle.getBattleTile(m_MysteryTargetTile))
        return;
    CBattleUserUnit& unit = *user();
    const CTSkillData& skill = *unit.mysterySkill();
    std::vector<Combatant*> targets = unitsInArea();
    // With nobody in the area nothing is spent, and the player goes on aiming.
    if (targets.empty()) return;
    if (skill.random) {
        const std::vector<Combatant*> candidates = std::exchange(targets, {});
        // Every hit draws from the full list, so one unit may be hit repeatedly and another not at
        // all. With 3 candidates and an attack_count of 5, targets ends up with 5 entries.
        for (int hit = 0; hit < skill.attack_count; ++hit) targets.push_back(Vel::C::drawOne(candidates));
    }
    if (battle.playerTutorialFlag == TUTORIAL_FLAG::BATTLE1) battle.tutorial.showNextTutorial();
    battle.actions.IntoMystery(skill, unit, std::move(targets), m_MysteryTargetTile);
    showButton(false);
    battle.clearSelection();
}

// --- the side's ---

void MysteryTargeting::DoAllMystery() {
    if (battle.isArena()) return; // the button is dimmed there, but still takes taps
    // This also refuses while a unit's own mystery is being aimed, as that phase is not among
    // those allowed.
    if (!battle.selection.isEnableUserInteract()) return;
    const CBattleTeam& team = battle.m_UserTeam;
    const CTSkillData* const skill = team.leaderUnit ? team.leaderUnit->allMysterySkill() : nullptr;
    // Without a leader `skill` is null, so the test stops before leaderUnit is used. The count
    // must have reached the skill's: with 5 needed, 4 is refused and 5 is enough.
    if (!skill || team.allMysteryCount < skill->count || team.leaderUnit->dead()) return;

    // Rearranging ends here without endChangeFormaion(), which would send the turn back to its
    // beginning. Its flags are therefore cleared by hand.
    if (battle.isPhase(PHASE::USER_RESET_FORMATION)) {
        battle.formation.IsResetFormation(false);
        CBattleFooter::I()->enableAutoButton(true);
    }
    battle.selection.takeBack();
    // The middle of the map, rounded down: (3, 4) on a map of 7 × 9 tiles.
    m_MysteryTargetTile = {battle.m_MapData->w / 2, battle.m_MapData->h / 2};
    DecideAllMystery();
}

void MysteryTargeting::DecideAllMystery() {
    CBattleUnitBase& leader = CBattleUnitBase::of(*battle.m_UserTeam.leaderUnit);
    const CTSkillData& skill = *leader.allMysterySkill();
    std::vector<Combatant*> targets;
    if (skill.type == SKILL_TYPE::ALL_MYSTERY) targets = battle.m_EnemyTeam.living();
    if (skill.type == SKILL_TYPE::SAPPORT_ALL_MYSTERY) targets = battle.m_UserTeam.living();
    // Has to come before the list is moved into the action.
    bringIntoView(targets);
    battle.actions.IntoAllMystery(skill, leader, std::move(targets), m_MysteryTargetTile);
    battle.clearSelection();
}

// The map scrolls to their middle while the close-up begins; without one they are hit at once.
void MysteryTargeting::bringIntoView(const std::vector<Combatant*>& units) const {
    const auto isSeen = [this](const Combatant* unit) {
        return visibility(unit->tilePosition, battle.mapObjParent->getPosition()) == 1;
    };
    // Also true for an empty list, which keeps units[0] below from being read without units.
    if (std::ranges::all_of(units, isSeen)) return;
    TilePos low = units[0]->tilePosition, high = low;
    for (const Combatant* unit : units) {
        const auto [x, y] = unit->tilePosition;
        low = {std::min(low.x, x), std::min(low.y, y)};
        high = {std::max(high.x, x), std::max(high.y, y)};
    }
    // The middle of the rectangle around them, not their average. Units on (1, 2), (5, 2) and (2,
    // 9) span (1, 2) to (5, 9), so the map goes to (3, 5).
    battle.mapObjParent->AnimationMoveTo(
        {(low.x + high.x) / 2, (low.y + high.y) / 2}, CSave::I()->m_localSave->isEffectSwitchAllMystery());
}

void MysteryTargeting::hideMysteryCountImage() {
    for (Combatant* enemy : battle.m_EnemyTeam.living()) enemy->hideMysteryCountImage();
}
