/*
 * Makes an enemy out of its data record and charges its skills turn by turn. init() reads the
 * record, places the unit, copies the record's values, works out the status and sorts the skills
 * by type into lists. The status methods build their results from the record anew, either plain,
 * with the tile's effect or with one buf, so effects don't pile up in the record. A tap or double
 * tap selects the enemy.
 */
#include "battle/field/CBattleEnemyUnit.h"

#include "battle/CBattleInnerManager.h"
#include "battle/field/Figure.h"
#include "data/CData.h"
#include "data/Enemy.h"

#include <algorithm>

void CBattleEnemyUnit::init(int index, const std::string& id, const std::string& tid, const std::string& rid,
    TilePos firstPos, engine::Vec2 tileSize) {
    // Set first: placing the unit on its tile needs these.
    enemyData = CData::I()->getEnemyData(id);
    moveType = CData::I()->getMoveTypeData(enemyData->move);
    CBattleUnitBase::init(index, id, tid, rid, firstPos, tileSize);

    m_characterData = CData::I()->getCharacterData(tid);
    cId = enemyData->id;
    unitName = enemyData->name;
    level = enemyData->level;
    exp_in_battle = enemyData->exp_in_battle;
    exp_in_dead = enemyData->exp_in_dead;
    attack_element = enemyData->attack_element;
    element = enemyData->element;
    tribe = enemyData->tribe;
    job = enemyData->job;
    realm = enemyData->realm;
    weapon = enemyData->weapon;
    rare = enemyData->rarity;
    AI = CData::I()->getAIType(enemyData->AI);
    UpdateStatus();
    // The order counts: hp is filled after UpdateStatus() has set baseStatus, and the mystery
    // counter below is set after makeSkills() has filled its list.
    hp = maxhp();
    makeSkills();
    placeFigure(*this, true);
    setMysteryCountImage(false, mysterySkills.empty() ? nullptr : &mysterySkills[0]);
}

void CBattleEnemyUnit::makeSkills() {
    const CTEnemyData& e = *enemyData;
    const UnitSkill slots[] = {
        {e.skill1, e.skill1_count_s, e.skill1_count, e.skill1_prob},
        {e.skill2, e.skill2_count_s, e.skill2_count, e.skill2_prob},
        {e.skill3, e.skill3_count_s, e.skill3_count, e.skill3_prob},
        {e.skill4, e.skill4_count_s, e.skill4_count, e.skill4_prob},
        {e.skill5, e.skill5_count_s, e.skill5_count, e.skill5_prob},
        {e.passive1, 0, 0, 100},
        {e.passive2, 0, 0, 100},
        {e.passive3, 0, 0, 100},
    };
    // The skill's type decides the list, not its slot, and the order of the slots is kept: with
    // mysteries in skill2 and skill4, the one from skill2 becomes mysterySkills[0], which the
    // counter shows.
    for (const UnitSkill& slot : slots) {
        if (!slot.data) continue;
        switch (slot.data->type) {
        case SKILL_TYPE::ATTACK: attackSkills.push_back(slot); break;
        case SKILL_TYPE::SUPPORT: supportSkills.push_back(slot); break;
        case SKILL_TYPE::PASSIVE: passiveSkills.push_back(slot); break;
        case SKILL_TYPE::MYSTERY:
        case SKILL_TYPE::SAPPORT_MYSTERY: mysterySkills.push_back(slot); break;
        default: break;
        }
    }
}

void CBattleEnemyUnit::UpdateStatus() {
    baseStatus = Status(*enemyData);
}

void CBattleEnemyUnit::UpdateTileEffectStatus() {
    tileStatus = Status(*enemyData, tileEffect);
}

std::optional<Status> CBattleEnemyUnit::makeBufStatus(const CTBuf& buf) const {
    return Status(*enemyData, buf);
}

// Attack and support counters rise without a limit, while a mystery stops at its count: 2 of 3
// becomes 3, then stays 3. After a restore the loop starts at 1 and spares the first mystery.
void CBattleEnemyUnit::addSkillCount(bool isResumed) {
    for (auto* skills : {&attackSkills, &supportSkills})
        for (UnitSkill& skill : *skills) ++skill.c;
    for (size_t i = isResumed ? 1 : 0; i < mysterySkills.size(); ++i)
        mysterySkills[i].c = std::min(mysterySkills[i].c + 1, mysterySkills[i].count);
    if (!mysterySkills.empty()) setMysteryCountImage(false, &mysterySkills[0]);
}

void CBattleEnemyUnit::onSPRTap(engine::Vec2 position) {
    CBattleUnitBase::onSPRTap(position);
    manager().selection.SelectEnemyUnit(this);
}

void CBattleEnemyUnit::onSPRDoubleTap(engine::Vec2) {
    manager().selection.SelectEnemyUnit(this);
}
