/*
 * Plays the first hit of an action as one short scene on the map. After half a second, the dash,
 * the hit points, the footer's counts, the number, the sound and the effect start together; once
 * all have finished, both units go back to idling. Positions and hit points are read while the
 * node is built, so it should be built when it is about to run.
 */
#include "battle/view/attack/SimpleAttack.h"

#include "battle/field/CBattleUnitBase.h"
#include "battle/field/DamageNumber.h"
#include "battle/view/CBattleFooter.h"
#include "battle/view/attack/CBattleController.h"
#include "battle/view/attack/HitReaction.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Shows.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

using namespace Vel;
using engine::Vec3;

namespace {

NodeRef dash(CBattleUnitBase& attacker, const CBattleUnitBase& defender) {
    // The attacker returns to where it stood at this moment. From x 0 against a defender at x 4 it
    // runs to 2 and back, which takes 0.67 seconds with the wait.
    const Vec3 from = attacker.object().position();
    const Vec3 middle = (from + defender.object().position()) * 0.5f;
    return Sequence::create({
        MoveTo::create(&attacker.object(), middle, 0.07f),
        MoveTo::create(&attacker.object(), from, 0.2f, Ease::QUART_OUT),
        Wait::create(0.4f),
    });
}

} // namespace

NodeRef simpleAttack(CBattleController& action) {
    // Without a hit there is nothing to show, and the caller gets null.
    if (action.m_BattleProcessList.empty()) return nullptr;
    const Exchange::CBattleProcess& hit = action.m_BattleProcessList[0];
    CBattleUnitBase &attacker = CBattleUnitBase::of(*hit.attack),
                    &defender = CBattleUnitBase::of(*hit.defence);
    const Vec3 place = defender.screenPosition();
    const auto pose = has(hit.type, EFFECT_TYPE::GUARD) ? UNIT_ANIMATION::GUARD : UNIT_ANIMATION::DAMAGED;
    // The hit points are copied now, but m_Defencer is looked up when the callback runs, as it may
    // be unset by then.
    const auto runHitPoints = [&action, hp = defender.hp] {
        if (action.m_Defencer) action.m_Defencer->UpdateStatusTo("hp", hp, 0.3f);
    };
    return Sequence::create({
        Wait::create(0.5f),
        Spawn::create({
            dash(attacker, defender),
            defender.makeHPAnimation(),
            CBattleFooter::I()->changeAllmysteryCount(),
            Callback::create(&action, runHitPoints),
            ChangeEffectAnim::create(defender.animationChild, int(pose), 0),
            createDamageEffect(place, hit.param, hit.type),
            playHit(hit.type),
            ShowEffect::create(
                "effect/battle/simple_attack", "simple_attack", place, {0.5f, 0.5f, 1}, 0, false, false),
        }),
        Spawn::create({attacker.getIdleAnimation(), defender.getIdleAnimation()}),
    });
}
