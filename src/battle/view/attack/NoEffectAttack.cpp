/*
 * Shows all hits of an action on the map in one pass over the list. The numbers and the sounds of
 * misses and parries start while the list is read, so the call itself has to come at the moment of
 * the action. The returned node then plays the hit sounds together, updates the footer's counts
 * and finally lets the units react side by side.
 */
#include "battle/view/attack/NoEffectAttack.h"

#include "battle/field/CBattleUnitBase.h"
#include "battle/field/DamageNumber.h"
#include "battle/view/CBattleFooter.h"
#include "battle/view/attack/CBattleController.h"
#include "battle/view/attack/HitReaction.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"

#include <map>

using namespace Vel;

NodeRef noEffectAttack(CBattleController& action) {
    auto sounds = Spawn::create({Wait::create(0.5f)}); // while the numbers rise
    auto reactions = Spawn::create();
    std::map<Combatant*, int> numbers;            // how many fly over each unit: one stands above the other
    std::map<Combatant*, std::string_view> poses; // to the last blow that landed
    for (const auto& hit : action.m_BattleProcessList) {
        CBattleUnitBase& defender = CBattleUnitBase::of(*hit.defence);
        const HitLook look = hitLook(hit.type, hit.param, false);
        // Three hits on one unit fly at 0, 1.2 and 2.4 above it.
        const float height = 1.2f * float(numbers[hit.defence]++);
        shootDamageNumber(look, defender.screenPosition() + engine::Vec3{0, height, 0});
        soundDefence(look.reaction);
        sounds->addAction(playHit(hit.type));
        std::string_view& pose = poses[hit.defence];
        // Damage followed by a miss stays damage, and a miss followed by damage becomes damage.
        if (pose.empty() || !has(hit.type, EFFECT_TYPE::AVOID)) pose = look.reaction;
        if (hit.isLast) reactions->addAction(reactOnMap(defender, pose, defender.dead()));
    }
    return Sequence::create(
        {std::move(sounds), CBattleFooter::I()->changeAllmysteryCount(), std::move(reactions)});
}
