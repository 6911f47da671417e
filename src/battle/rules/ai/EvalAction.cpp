/*
 * Makes up one possible action of a unit on copies of the units, leaving the battle itself as it
 * is. init has to come first, since it fills the copies that the other steps look up. decideMoveTo
 * then moves the actor's copy by a random walk, and decideSkillTo aims from where that copy stands
 * and changes the hit points of the targets' copies. The units of both EvalTeams must be among the
 * copies, because they are looked up there without a check.
 */
#include "battle/rules/ai/EvalAction.h"

#include "battle/rules/BattleState.h"
#include "battle/rules/Combatant.h"
#include "battle/rules/Damage.h"
#include "battle/rules/PatternTiles.h"
#include "battle/rules/SkillTypes.h"
#include "toolkit/Random.h"

#include <algorithm>

using Kind = SkillKey::Kind;

namespace {

constexpr int MOST_STEPS_TRIED = 10, MOST_WALKS = 100;

bool isInTheWay(const Combatant& object) {
    return object.mapObjectData->action == CTMapObject::MAP_OBJECT_ACTION::ATTACK;
}

// Whether the skill is charged, and the roll for using it succeeds.
bool isTried(const UnitSkill& slot) {
    // The order spares the roll for a slot that is empty or not charged.
    return slot.data && slot.isCharged() && Vel::C::prob(float(slot.prob));
}

} // namespace

bool isObstacle(const Combatant& object) {
    const std::string& reward = object.mapObjectData->reward;
    return isInTheWay(object) && (reward.empty() || reward == "0");
}

const std::vector<UnitSkill>& SkillKey::slots(const Combatant& unit, Kind kind) {
    switch (kind) {
    case Kind::SUPPORT: return unit.supportSkills;
    case Kind::MYSTERY: return unit.mysterySkills;
    default: return unit.attackSkills;
    }
}

const CTSkillData* SkillKey::of(const Combatant& unit) const {
    const auto& all = slots(unit, kind);
    // A negative index turns into a huge size_t, so one comparison covers both ends.
    return size_t(index) < all.size() ? all[size_t(index)].data : nullptr;
}

void EvalAction::init(Combatant& who, const EvalUnits& previous) {
    actor = &who;
    move = {};
    skill.reset();
    targetTile = NO_TILE;
    targets.clear();
    sumValue = 0;
    units.clear();
    units.reserve(previous.size());
    // Copy reads the unit's present numbers, so of previous only the set of units and their paths
    // carry over.
    for (const auto& [unit, view] : previous) units.add(unit, view.Copy());
}

// --- the walk ---

bool EvalAction::isTaken(TilePos tile, const EvalUnits& by) const {
    return std::ranges::any_of(
        by, [&](const auto& entry) { return entry.first != actor && units.at(entry.first).pos == tile; });
}

void EvalAction::decideMoveTo(const EvalTeam& own, const EvalTeam& other) {
    EvalUnit& me = *units.find(actor);
    for (int i = 0; i < MOST_WALKS; ++i) {
        const TilePos way = walk(own, other), end = me.pos + way;
        // A walk that ends off the map, on another unit or on a map object is thrown away and
        // drawn again, while standing still passes without a check. After MOST_WALKS failures the
        // actor stays where init put it, with move still zero.
        if (way != TilePos{} && (!actor->battle->getBattleTile(end) || isTaken(end, units))) continue;
        me.pos = end;
        move = way;
        return;
    }
}

// Standing still is a step too, and is paid for.
TilePos EvalAction::walk(const EvalTeam& own, const EvalTeam& other) const {
    const EvalUnit& me = units.at(actor);
    // remaining pays the cost of the ground and steps counts the moves, so ground that costs
    // nothing cannot lead further than move() tiles.
    int remaining = actor->move(), steps = remaining;
    TilePos offset;
    std::vector<TilePos> visited;
    for (int i = 0; i < MOST_STEPS_TRIED && remaining >= 1 && steps >= 1; ++i) {
        std::array<TilePos, 5> directions{{{0, 0}, {1, 0}, {0, 1}, {-1, 0}, {0, -1}}};
        // Drawn in a statement of its own: within the brackets it would come after the shuffle,
        // and the random numbers would be used in another order.
        const int drawn = Vel::C::mt_rand(0, 4);
        const TilePos step = Vel::C::ShuffleArray(directions)[size_t(drawn)];
        const TilePos next = me.pos + offset + step;

        // Right and up add to 1, the others to 0 or less. A refused step uses up a try but no
        // movement.
        const bool isForward = step.x + step.y > 0; // only these keep off tiles that it has passed
        if (isForward && std::ranges::find(visited, next) != visited.end()) continue;
        const FieldTile* const tile = actor->battle->getBattleTile(next);
        if (!tile || !tile->data || isTaken(next, other.units)) continue;
        const Combatant* const object = actor->battle->getMapObjectUnit(next);
        if (object && isInTheWay(*object)) continue;
        const int cost = actor->getMoveCost(tile->data->type);
        // -1 is refused by itself, since it would pass the comparison and then add to remaining.
        if (cost == -1 || cost > remaining) continue;
        // It may pass a unit of its own side, but not end on its tile.
        if (remaining - cost < 1 && isTaken(next, own.units)) continue;

        offset = offset + step;
        visited.push_back(next);
        remaining -= cost;
        --steps;
    }
    return offset;
}

// --- the skill ---

void EvalAction::decideSkillTo(const EvalTeam& own, const EvalTeam& other) {
    for (const Kind kind : Vel::C::ShuffleArray(skillType)) {
        if (kind == Kind::SUPPORT && actor->isHaveBuf(CTBuf::Effect::SILENCE)) continue;
        const auto& slots = SkillKey::slots(*actor, kind);
        // Set as soon as a slot finds someone in reach, even if its pattern then hits nobody. It
        // ends the search through the kinds and, for later slots of this kind, rules out
        // obstacles.
        bool hasAimed = false;
        for (int i = 0; i < int(slots.size()); ++i) {
            if (!isTried(slots[size_t(i)])) continue;
            const CTSkillData& tried = *slots[size_t(i)].data;
            auto found = aim(tried, own, other);
            // Obstacles are struck only when nobody else is in reach.
            if (!found && !hasAimed && tried.type == SKILL_TYPE::ATTACK) found = aimAtObject(tried, other);
            if (!found) continue;
            hasAimed = true;
            if (found->targets.empty()) continue;
            skill = {kind, i}; // of several that hit, the last one counts
            targetTile = found->tile;
            targets = found->targets;
        }
        if (hasAimed) break;
    }
    if (skill) foresee();
}

std::optional<EvalAction::Aim> EvalAction::aim(
    const CTSkillData& skill, const EvalTeam& own, const EvalTeam& other) const {
    const bool heals = isHeal(skill.type);
    if (isAllMystery(skill.type) || !(heals || isDamage(skill.type))) return std::nullopt;
    const EvalUnits& side = heals ? own.units : other.units;
    const TilePos from = units.at(actor).pos;

    // Only the first one in reach is considered.
    const auto aimed = std::ranges::find_if(side, [&](const auto& entry) {
        return !entry.second.dead() && distance(from, entry.second.pos) == skill.range;
    });
    // A heal is dropped when the one found has full hit points; later ones are not looked at.
    if (aimed == side.end() || (heals && aimed->second.hp >= aimed->second.mhp)) return std::nullopt;

    Aim result{aimed->second.pos, {}};
    for (const TilePos tile : patternTiles(skill, result.tile, from)) {
        const auto hit =
            std::ranges::find_if(side, [&](const auto& entry) { return units.at(entry.first).pos == tile; });
        if (hit != side.end()) result.targets.push_back(hit->second.unit);
    }
    if (skill.random && !result.targets.empty()) {
        // The list is emptied before the draws, so they replace it: 3 units hit and an
        // attack_count of 5 give 5 entries, with repeats.
        const auto all = std::exchange(result.targets, {});
        for (int i = 0; i < skill.attack_count; ++i) result.targets.push_back(Vel::C::drawOne(all));
    }
    return result;
}

std::optional<EvalAction::Aim> EvalAction::aimAtObject(
    const CTSkillData& skill, const EvalTeam& other) const {
    for (const auto& [object, view] : other.objects)
        if (!view.dead() && isObstacle(*object) && distance(units.at(actor).pos, view.pos) == skill.range)
            return Aim{view.pos, {view.unit}};
    return std::nullopt;
}

// Foresees what the skill would do to its targets, without any luck.
void EvalAction::foresee() {
    const CTSkillData* const used = skill->of(*actor);
    for (const Combatant* target : targets) {
        EvalUnit& view = *units.find(target);
        EFFECT_TYPE flags = EFFECT_TYPE::NONE;
        const int change = isHeal(used->type) ? calcSupportSkillHeal(used, *actor, *target)
                                              : -calcAttackSkillDamage(used, *actor, *target, flags);
        // A target listed twice is changed twice, held between 0 and mhp: with 50 left, two hits
        // of 30 leave 20 and then 0.
        view.hp = std::max(0, std::min(view.hp + change, view.mhp));
    }
}
