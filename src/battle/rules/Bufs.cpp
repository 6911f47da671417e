/*
 * Finds the units an effect reaches and lays it upon one unit at a time.
 * ApplyBufInSkillCondition() first clears what the effect replaces, then either acts at once or,
 * unless resisted, stores a status in bufStatus under a key made of skill, effect and condition.
 * Pushes go on to ApplyUnitPushBuf(), which reads the tiles through the unit's battle.
 */
#include "battle/rules/Bufs.h"

#include "battle/rules/BattleState.h"
#include "battle/rules/Combatant.h"
#include "toolkit/Maths.h"
#include "toolkit/Random.h"

#include <algorithm>

// --- whom it reaches ---

namespace {

std::vector<Combatant*> unitsOf(const CBattleTeam* side) {
    return side ? side->units : std::vector<Combatant*>();
}

// The units of a side that stand in the area around a unit.
std::vector<Combatant*> unitsAround(
    const Combatant* middle, const CBattleTeam* side, const std::vector<CTRadiusPoint>& area) {
    // Without a middle the list is empty, so the test below never touches a null middle.
    std::vector<Combatant*> units = unitsOf(middle ? side : nullptr);
    std::erase_if(units, [&](const Combatant* unit) {
        return std::ranges::none_of(area, [&](const CTRadiusPoint& point) {
            // The points are offsets from the middle: with the middle on (3, 4), a point (1, 0)
            // reaches the unit on (4, 4). The middle itself is reached only if the area holds (0,
            // 0).
            return unit->tilePosition == middle->tilePosition + tilePos(point);
        });
    });
    return units;
}

} // namespace

std::vector<Combatant*> makeBufRadiusTarget(Combatant* skillUser, Combatant* skillTarget,
    CTBuf::BUF_TARGET target, const std::vector<CTRadiusPoint>& radius) {
    using To = CTBuf::BUF_TARGET;
    const CBattleTeam* const friends = skillUser ? skillUser->myTeam : nullptr;
    const CBattleTeam* const enemies = skillUser ? skillUser->enemyTeam : nullptr;
    switch (target) {
    case To::SELF: return skillUser ? std::vector{skillUser} : std::vector<Combatant*>();
    case To::OPPO: return skillTarget ? std::vector{skillTarget} : std::vector<Combatant*>();
    case To::FRIENDS: return unitsOf(friends);
    // The side is taken from the target's own team, not from the user's enemyTeam; without a
    // target nobody is reached.
    case To::ENEMYS: return unitsOf(skillTarget ? skillTarget->myTeam : nullptr);
    case To::SELF_RADIUS_FRIEND: return unitsAround(skillUser, friends, radius);
    case To::SELF_RADIUS_ENEMY: return unitsAround(skillUser, enemies, radius);
    case To::ENEMY_RADIUS_FRIEND: return unitsAround(skillTarget, friends, radius);
    case To::ENEMY_RADIUS_ENEMY: return unitsAround(skillTarget, enemies, radius);
    }
    return {};
}

// --- what it does ---

namespace {

bool isResisted(const Combatant& unit, CTBuf::Effect ailment) {
    const auto resists = [&](int Status::*resistance) {
        return Vel::C::prob(float(unit.calcStatus(resistance)));
    };
    switch (ailment) {
    case CTBuf::Effect::POISON: return resists(&Status::poison_resist);
    case CTBuf::Effect::SLEEP: return resists(&Status::sleep_resist);
    case CTBuf::Effect::PARALYSIS: return resists(&Status::paralysis_resist);
    case CTBuf::Effect::SILENCE: return resists(&Status::silence_resist);
    // Any other effect can't be resisted.
    default: return false;
    }
}

void removeReplaced(Combatant& unit, const std::string& key, int group) {
    // The keys are gathered first and removed afterwards, as removing would disturb the loop over
    // bufStatus. The effect's own key is in the list even when the unit does not carry it yet.
    std::vector<std::string> replaced{key};
    for (const auto& [each, status] : unit.bufStatus)
        if (status.buf && status.buf->group == group) replaced.push_back(each);
    for (const std::string& each : replaced) unit.bufStatus.remove(each);
}

} // namespace

bool actsAtOnce(const CTBuf& buf) {
    return buf.hp || buf.mystery_count || buf.react || buf.push_unit;
}

void ApplyBufInSkillCondition(Combatant& unit, const Combatant& skillUser, const CTSkillData& skill,
    const CTBuf& buf, std::string_view conditionId) {
    const std::string key = skill.id + "_" + buf.id + "_" + std::string(conditionId);
    // Before the resistance is rolled, so an ailment that is resisted still ends the earlier
    // effects of its group.
    removeReplaced(unit, key, buf.group);

    // The first kind that is set wins: an effect with both hp and push_unit changes hit points and
    // does not push.
    if (buf.hp) {
        // A share of the maximum plus a fixed amount: valueP 10 and value 50 on a maximum of 1200
        // give 120 + 50 = 170.
        const float change = float(buf.valueP) / 100 * float(unit.maxhp()) + float(buf.value);
        if (!unit.isRemoved()) unit.changeHPByBuf(Vel::C::round(change));
    } else if (buf.mystery_count) {
        unit.MysteryCountUp(buf.value);
    } else if (buf.react) {
        unit.ApplyReactBuf();
    } else if (buf.push_unit) {
        const TilePos way = unit.tilePosition - skillUser.tilePosition;
        // Only the direction away from the user counts, not the distance: from (2, 3) to (5, 2)
        // the way (3, -1) becomes (1, -1), a diagonal push.
        ApplyUnitPushBuf(unit, {std::clamp(way.x, -1, 1), std::clamp(way.y, -1, 1)}, buf.value);
    } else if (!isResisted(unit, buf.effect)) {
        if (auto status = unit.makeBufStatus(buf)) unit.bufStatus.set(key, std::move(*status));
    }
}

void ApplyUnitPushBuf(Combatant& unit, TilePos direction, int length) {
    if (unit.isMapObject()) return; // it could come to lie where nobody reaches it
    const auto isFree = [&](const FieldTile& tile) {
        // Free means no unit or object entered on the tile, nobody shown there, and ground this
        // unit can walk on.
        return tile.unitId.empty() && tile.objectId.empty() && !unit.battle->getUnitInTile(tile.pos()) &&
               tile.data && unit.getMoveCost(tile.data->type) < CTMoveType::NO_COST;
    };
    // Tried from the far end, so the first free tile is the farthest. With length 3 and the third
    // tile taken, the second is tried next, whatever stands on the first. If none is free the unit
    // stays.
    for (int steps = length; steps > 0; --steps) {
        const TilePos place = unit.tilePosition + direction * steps;
        const FieldTile* const tile = unit.battle->getBattleTile(place);
        if (!tile || !isFree(*tile)) continue;
        unit.MoveToAimTappedTile(place);
        return unit.ResetTilePos(); // its next move begins there: a push can't be taken back
    }
}
