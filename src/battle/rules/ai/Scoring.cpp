/*
 * Puts a number on one possible action of the computer player. makeEvaluation keeps a fixed order:
 * init fills the copies, the walk settles the place, the skill is aimed from there, and only then
 * is the sum taken. That sum joins the worth of the move, of the ways followed and of being in
 * reach with an average over the targets, all weighted by the actor's AI. previous must hold the
 * units and objects of both teams, since they are looked up in it or in its copies.
 */
#include "battle/rules/ai/Scoring.h"

#include "battle/rules/Combatant.h"
#include "data/Ai.h"
#include "data/Map.h"

#include <algorithm>
#include <cmath>

namespace {

// A value from low to high, by the share. Low when the share is no number, as when a unit cannot move.
float between(int low, int high, float share) {
    // The share is not held to 0 and 1: from 10 to 30, 0.5 gives 20 and 1.5 gives 40.
    return std::isfinite(share) ? float(low) + float(high - low) * share : float(low);
}

// --- what it means for the unit itself ---

float singleActionValueMove(const EvalAction& action, const CTAIType& ai) {
    // The net offset counts, not the steps walked: a move of {2, -1} is 3, or 0.75 when the actor
    // can move 4, and a walk back to the start is 0.
    const float steps = float(distance({}, action.move));
    return between(ai.self_move_low, ai.self_move_high, steps / float(action.actor->move()));
}

// How far it gets on the ways that lead to its opponents, and how many of them it follows. One that cannot be
// reached at all counts as near.
float singleActionValueDistance(const EvalAction& action, const EvalTeam& other, const CTAIType& ai) {
    static const SPath NO_WAY;
    const EvalUnit& me = action.units.at(action.actor);
    int followed = 0, progress = 0;
    for (const auto& [opponent, view] : other.units) {
        if (opponent->dead()) continue;
        const SPath* way = me.shortestPath ? me.shortestPath->find(opponent) : nullptr;
        if (!way) way = &NO_WAY;
        const int place = way->PathPosition(me.pos);
        // Place -1 alone does not drop an opponent; its way must also be longer than the actor's
        // move.
        if (place == -1 && int(way->size()) > action.actor->move()) continue;
        ++followed;
        progress += place;
    }
    // The divisor counts dead opponents too, so following 2 of 4 gives 0.5. Without opponents this
    // is 0 / 0, which between turns into self_distance_far.
    const float share = float(followed) / float(other.units.size());
    return float(progress) + between(ai.self_distance_far, ai.self_distance_near, share);
}

// Whether a skill has exactly that range, charged or not.
bool reaches(const std::vector<UnitSkill>& slots, int steps, std::optional<SKILL_TYPE> only = {}) {
    return std::ranges::any_of(slots, [&](const UnitSkill& slot) {
        return slot.data && slot.data->range == steps && (!only || slot.data->type == *only);
    });
}

float singleActionValueAtkSpt(
    const EvalAction& action, const EvalTeam& own, const EvalTeam& other, const CTAIType& ai) {
    const Combatant& unit = *action.actor;
    const auto steps = [&](const EvalUnit& view) {
        return distance(action.units.at(action.actor).pos, view.pos);
    };
    const auto any = [&](const EvalUnits& side, auto test) {
        return std::ranges::any_of(side, [&](const auto& entry) {
            // The foreseen copy is tested, so an opponent that the chosen skill would finish no
            // longer counts as in reach, nor does a mate healed to full hit points call for
            // support.
            const EvalUnit& foreseen = action.units.at(entry.first);
            return !foreseen.dead() && test(foreseen);
        });
    };
    const bool attacks = any(other.units, [&](const EvalUnit& view) {
        return reaches(unit.attackSkills, steps(view)) ||
               reaches(unit.mysterySkills, steps(view), SKILL_TYPE::MYSTERY);
    }) || any(own.objects, [&](const EvalUnit& view) {
        return isObstacle(*view.unit) && reaches(unit.attackSkills, steps(view));
    });
    const bool supports = any(own.units, [&](const EvalUnit& view) {
        return view.hp < view.mhp &&
               (reaches(unit.supportSkills, steps(view)) ||
                   reaches(unit.mysterySkills, steps(view), SKILL_TYPE::SAPPORT_MYSTERY));
    });
    return float(attacks ? ai.self_attack_high : ai.self_attack_low) +
           float(supports ? ai.self_support_high : ai.self_support_low);
}

// --- what it means for those whom it hits, on average ---

float targetStats(const EvalUnit& before, const EvalUnit& me, const CTAIType& ai) {
    // A stat of 60 against the actor's 40 is a share of 1.5. If the actor's stat is 0, the share
    // is not finite and the low value is taken.
    const auto compared = [&](int low, int high, int EvalUnit::*stat) {
        return between(low, high, float(before.*stat) / float(me.*stat));
    };
    return between(ai.target_hp_low, ai.target_hp_high, float(before.hp) / float(before.mhp)) +
           compared(ai.target_atk_low, ai.target_atk_high, &EvalUnit::atk) +
           compared(ai.target_def_low, ai.target_def_high, &EvalUnit::def) +
           compared(ai.target_mdef_low, ai.target_mdef_high, &EvalUnit::mdef);
}

float targetDamage(const EvalUnit& before, const EvalUnit& after, const EvalUnit& me, const CTAIType& ai) {
    const bool isFinished = after.dead() && !before.dead();
    // The loss is that of all hits together and cannot exceed the hit points that were left. With
    // an atk of 40, losing 50 is heavy and losing 40 is not.
    const bool isHeavy = before.hp - after.hp > me.atk;
    return float((isFinished ? ai.target_damage_last : 0) + (isHeavy ? ai.target_damage_max : 0));
}

float targetKind(const Combatant& target, const CTAIType& ai) {
    // The order must follow the numbers of the kinds: kind 2 reads target_move_heavy.
    const int moves[] = {ai.target_move_walk, ai.target_move_heavy, ai.target_move_eque, ai.target_move_fly};
    const int elements[] = {ai.target_element_fire, ai.target_element_aqua, ai.target_element_wood,
        ai.target_element_light, ai.target_element_dark};
    const auto weight = [](const auto& weights, int kind) { // kinds count from 1; others weigh nothing
        return kind >= 1 && kind <= int(std::size(weights)) ? weights[kind - 1] : 0;
    };
    return float(weight(moves, target.moveType ? int(target.moveType->moveType) : 0) +
                 weight(elements, int(target.element)));
}

} // namespace

void makeEvaluation(EvalAction& action, Combatant& actor, const EvalUnits& previous, const EvalTeam& own,
    const EvalTeam& other) {
    action.init(actor, previous);
    action.decideMoveTo(own, other);
    action.decideSkillTo(own, other);
    action.sumValue = singleActionSumValue(action, previous, own, other);
}

float singleActionSumValue(
    const EvalAction& action, const EvalUnits& previous, const EvalTeam& own, const EvalTeam& other) {
    static const CTAIType NO_TEMPERAMENT;
    const CTAIType& ai = action.actor->AI ? *action.actor->AI : NO_TEMPERAMENT;
    const EvalUnit& me = action.units.at(action.actor);

    float targets = 0;
    // A target listed twice is added and counted twice: entries worth 30, 30 and 15 average 25.
    for (const Combatant* target : action.targets) {
        const EvalUnit &before = previous.at(target), &after = action.units.at(target);
        targets +=
            targetStats(before, me, ai) + targetDamage(before, after, me, ai) + targetKind(*target, ai);
    }
    // The average keeps a skill from scoring higher merely for hitting many; without targets the
    // division is skipped and the part stays 0.
    if (!action.targets.empty()) targets /= float(action.targets.size());

    return singleActionValueMove(action, ai) + singleActionValueDistance(action, other, ai) +
           singleActionValueAtkSpt(action, own, other, ai) + targets;
}
