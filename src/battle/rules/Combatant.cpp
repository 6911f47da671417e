/*
 * Keeps a unit's place, summed stats, hit points, timed effects and mystery charge, and finds the
 * skill with which it strikes back or follows up. A change of place rebuilds the tile effects from
 * two of its positions, then calls a hook for the tile block, which calcStatus adds to the other
 * blocks. Entries of bufStatus serve both as stat blocks and as flags, so dropping one can change
 * the stats and what the unit may do at the same time.
 */
#include "battle/rules/Combatant.h"

#include "battle/rules/BattleState.h"
#include "data/CData.h"
#include "engine/Numbers.h"

#include <algorithm>

// --- where it stands ---

void Combatant::MoveToAimTappedTile(TilePos tile) {
    // preMoveTilePosition stays as it was: attack and defence ground follows this step, while
    // other ground still counts from the start of the move.
    tilePosition = preDecideTilePosition = tile;
    UpdateTileEffect();
}

void Combatant::ResetTilePos() {
    // The positions must be set first, because UpdateTileEffect reads them.
    preMoveTileToNowTile();
    UpdateTileEffect();
}

// --- stats ---

int Combatant::calcStatus(int Status::*stat) const {
    int sum = baseStatus.*stat + tileStatus.*stat;
    for (const Status& equip : equipStatus) sum += equip.*stat;
    for (const Status& leader : leaderSKillStatus) sum += leader.*stat;
    for (const auto& [key, buf] : bufStatus) sum += buf.*stat;
    return sum;
}

int Combatant::maxhp() const {
    const int sum = calcStatus(&Status::maxhp);
    return sum == 0 ? 1 : sum;
}

// Ground that changes attack or defence counts where the unit is about to act; all other ground counts where
// its move began.
void Combatant::enterTileEffect(const CTTileType* tile, bool isCombatEffect) {
    if (!tile) return;
    const auto& targets = tile->effefctTarget;
    const std::string own = moveType ? std::to_string(moveType->id) : "";
    // An empty target list lets the ground work on everyone; otherwise the id of the unit's move
    // type, written as text, must be in it.
    if (!targets.empty() && std::ranges::find(targets, own) == targets.end()) return;
    const bool isCombat = tile->effect == TILE_EFFECT::ATK || tile->effect == TILE_EFFECT::DEF ||
                          tile->effect == TILE_EFFECT::MDEF;
    if (isCombat == isCombatEffect) tileEffect.set(tile->effect, tile);
}

void Combatant::UpdateTileEffect() {
    // Effects are only ever added below, so those of the former place have to go first.
    tileEffect.clear();
    const auto ground = [&](TilePos at) {
        const FieldTile* const tile = battle ? battle->getBattleTile(at) : nullptr;
        return tile && tile->data ? CData::I()->getTileTypeData(tile->data->type) : nullptr;
    };
    enterTileEffect(ground(preDecideTilePosition), true);
    enterTileEffect(ground(preMoveTilePosition), false);

    // When a tile and the object on it have the same effect, the object's counts.
    const Combatant* const object = battle ? battle->getMapObjectUnit(preMoveTilePosition) : nullptr;
    // The object is looked up where the move began and entered with false, so an attack or defence
    // effect on it is dropped by enterTileEffect.
    if (object && object != this && object->mapObjectData->action == CTMapObject::MAP_OBJECT_ACTION::RIDE &&
        object->mapObjectData->reward_type == CTMapObject::MAP_OBJECT_REWARD::TILE_EFFECT) {
        // A reward that is not a number is looked up as type 0.
        const int id = engine::parseNumber<int>(object->mapObjectData->reward).value_or(0);
        enterTileEffect(CData::I()->getTileTypeData(TILE_TYPE(id)), false);
    }
    // Last, because the hook is meant to read the tileEffect that was just filled.
    UpdateTileEffectStatus();
}

// --- life and turn ---

bool Combatant::canAct() const {
    return !dead() && !activeTurn && !isHaveBuf(CTBuf::Effect::SLEEP) && !isHaveBuf(CTBuf::Effect::PARALYSIS);
}

void Combatant::ApplyChangeHP(int changeValue, bool enableDead, bool deadAction) {
    if (isRemoved_) return;
    const int before = hp, least = enableDead ? 0 : 1;
    // With 50 of 100 hit points, +80 gives 100 and -80 gives 0, or 1 when enableDead is false.
    hp = std::max(least, std::min(hp + changeValue, maxhp()));
    // FORBEAR needs at least 2 hit points before the blow; at 1 the next lethal blow kills.
    if (hp == 0 && before >= 2 && isHaveBuf(CTBuf::Effect::FORBEAR)) hp = 1;
    // With deadAction false the unit stays dead in its place until someone calls removeDead, as
    // Exchange does.
    if (dead() && deadAction) removeDead();
}

void Combatant::removeDead() {
    if (isRemoved_) return;
    // Marked before the virtual deadAction runs, so a removal asked for from within it ends at the
    // check above.
    isRemoved_ = true;
    deadAction();
}

void Combatant::deadAction() {
    // Taken before the places go off the map, or the place of death would be lost.
    deadPosition = tilePosition;
    tilePosition = preMoveTilePosition = preDecideTilePosition = OFF_MAP;
}

// --- effects upon it ---

bool Combatant::isHaveBuf(CTBuf::Effect effect) const {
    using E = CTBuf::Effect;
    // These effects may also come as a flag on a buf whose main effect is another one; either way
    // counts.
    static constexpr std::pair<E, bool CTBuf::*> FLAGS[] = {
        {E::FORCE_COUNTER, &CTBuf::force_counter},
        {E::COUNTER_DELETE, &CTBuf::counter_delete},
        {E::CHASER, &CTBuf::chaser},
        {E::CHASER_DELETE, &CTBuf::chaser_delete},
        {E::FORBEAR, &CTBuf::forbear},
        {E::ELEMENT_INTENSE, &CTBuf::element_intense},
        {E::ELEMENT_INTENSE_DELETE, &CTBuf::element_intense_delete},
        {E::SPATK_DELETE, &CTBuf::spatk_delete},
    };
    const auto* const flag = std::ranges::find(FLAGS, effect, &std::pair<E, bool CTBuf::*>::first);
    return std::ranges::any_of(bufStatus, [&](const auto& entry) {
        const CTBuf* const buf = entry.second.buf;
        return buf && (buf->effect == effect || (flag != std::end(FLAGS) && buf->*flag->second));
    });
}

void Combatant::countBufs(int Status::*counter, int CTBuf::*limit) {
    // Keys are gathered first, so that the map does not change while the loop walks over it.
    std::vector<std::string> over;
    for (auto& [key, status] : bufStatus) {
        if (!status.buf) continue;
        // The count goes up before the test: with a limit of 2 the effect ends at the second call.
        // A limit below 1 never ends it here.
        const int count = ++(status.*counter), last = status.buf->*limit;
        if (last >= 1 && count >= last) over.push_back(key);
    }
    for (const std::string& key : over) bufStatus.remove(key);
}

void Combatant::Damaged() {
    std::vector<std::string> sleeps;
    for (const auto& [key, status] : bufStatus)
        if (status.buf && status.buf->effect == CTBuf::Effect::SLEEP) sleeps.push_back(key);
    for (const std::string& key : sleeps) bufStatus.remove(key);
}

void Combatant::ApplyReactBuf() {
    ResetTilePos(); // the ground under it counts for what it does next
    activeTurn = false;
}

// --- skills ---

const CTSkillData* Combatant::getPassive(int index) const {
    return index >= 0 && index < int(passiveSkills.size()) ? passiveSkills[size_t(index)].data : nullptr;
}

const CTSkillData* Combatant::isEnableCounter(const Combatant& attacker) const {
    return isHaveBuf(CTBuf::Effect::SLEEP) ? nullptr : foreseeCounter(attacker);
}

const CTSkillData* Combatant::foreseeCounter(const Combatant& attacker) const {
    if (dead() || attacker.dead() || isHaveBuf(CTBuf::Effect::PARALYSIS) ||
        attacker.isHaveBuf(CTBuf::Effect::COUNTER_DELETE))
        return nullptr;
    // FORCE_COUNTER answers at any distance. Otherwise the range must match exactly: a skill of
    // range 2 does not answer at 1 step.
    if (isHaveBuf(CTBuf::Effect::FORCE_COUNTER)) return attackSkill();
    const int steps = distance(preDecideTilePosition, attacker.preDecideTilePosition);
    for (const UnitSkill& skill : attackSkills)
        if (skill.data && skill.data->range == steps) return skill.data;
    return nullptr;
}

const CTSkillData* Combatant::isEnableChaser(const Combatant& target) const {
    if (dead() || target.dead() || isHaveBuf(CTBuf::Effect::PARALYSIS) || isHaveBuf(CTBuf::Effect::SLEEP) ||
        target.isHaveBuf(CTBuf::Effect::CHASER_DELETE))
        return nullptr;
    // Unlike a counter, a chaser does not look at the distance.
    return isHaveBuf(CTBuf::Effect::CHASER) ? attackSkill() : nullptr;
}

// --- the charge of its mystery ---

void Combatant::MysteryCountUp(int addCount) {
    if (dead()) return;
    bool isChanged = false;
    for (UnitSkill& skill : mysterySkills) {
        const int before = skill.c;
        // A slot at 4 of 5 charged by 3 stops at 5. When no slot changes, the picture is set
        // without animation.
        skill.c = std::min(before + addCount, skill.count);
        isChanged |= skill.c != before;
    }
    setMysteryCountImage(isChanged, mysterySkills.empty() ? nullptr : &mysterySkills.back());
}

void Combatant::TeamMysteryCountUp() {
    if (!myTeam) return;
    // The dead are still in this list; MysteryCountUp passes them over.
    for (Combatant* unit : myTeam->units) unit->MysteryCountUp(1);
}

void Combatant::MysteryCountFix() {
    if (dead()) return hideMysteryCountImage();
    for (UnitSkill& skill : mysterySkills) skill.c = mysterySkills[0].c;
    setMysteryCountImage(false, mysterySkills.empty() ? nullptr : &mysterySkills.back());
}

void Combatant::resetMysteryCount(std::string_view skillId) {
    for (UnitSkill& skill : mysterySkills) {
        // Every slot with this id is emptied, and the last of them is the one left showing.
        if (skill.id != skillId) continue;
        skill.c = 0;
        setMysteryCountImage(false, &skill);
    }
}
