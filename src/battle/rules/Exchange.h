// One action with what follows from it: the hits, then a counter and a chaser where the rules allow them. It
// is worked out here without any picture; CBattleController is an exchange that shows it.
#pragma once

#include "battle/rules/Damage.h"
#include "battle/rules/TilePos.h"
#include "data/Skill.h"

#include <vector>

class Exchange {
public:
    using EFFECT_TYPE = ::EFFECT_TYPE;

    // One use of a skill. Without a single defender, all are in m_DefenceUnitList.
    struct SUseSkillData {
        Combatant* atk = nullptr;
        Combatant* def = nullptr;
        const CTSkillData* skill = nullptr;
    };
    // One hit.
    struct CBattleProcess {
        Combatant* attack = nullptr;
        Combatant* defence = nullptr;
        const CTSkillData* skill = nullptr;
        bool toDefence = true;
        EFFECT_TYPE type = EFFECT_TYPE::NONE;
        int param = 0; // the damage or the heal
    };

    virtual ~Exchange() = default;

    Combatant* m_AttackUnit = nullptr;
    Combatant* m_DefenceUnit = nullptr;        // none for an area, or for a skill upon oneself
    std::vector<Combatant*> m_DefenceUnitList; // empty when there is a single defender
    const CTSkillData* m_UseSkillData = nullptr;
    std::vector<SUseSkillData> m_UseSkillDataList;   // every attack of the exchange
    std::vector<CBattleProcess> m_BattleProcessList; // the hits of the present attack
    TilePos m_TargetTile;
    bool leftToRight = true; // the present attacker stands on the left
    bool m_bCounterAttack = false, m_bChaserAttack = false;
    int m_nEffectedValue = 0; // of the latest hit

    // Takes an action up. False, and nothing changed, when the skill or its one defender is missing.
    bool begin(
        const CTSkillData* skill, Combatant& attack, std::vector<Combatant*> defence, TilePos targetTile);

    // Has everybody's skills look whether their moment has come.
    void checkUseSkillCondition(const SUseSkillData& use, CTSkillCondition::B moment);

    // Rolls, applies, lists and logs all hits of the present attack on all defenders.
    void strike(bool fixedDamage = false);

    // Ends the present attack. True when a counter or chaser follows; its hits have been dealt then.
    bool followUp();

    // After the last attack: everybody's skills, and the effects that last so many exchanges.
    void finish();
    // What the player's unit earned, given to it.
    void gainExperience();

    // Of all units in it. Those at 0 are removed from the field.
    void removeDead();

protected:
    // Attacker and defender have changed places.
    virtual void swapped() {}

private:
    void calcSkillDamage(Combatant& defender, bool fixedDamage);
    void setForCounterAttack(const CTSkillData& skill);
    void setForChaserAttack(bool swap, const CTSkillData& skill);
    bool hasAttacked(const Combatant& unit) const;
};
