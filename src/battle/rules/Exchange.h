// One action with what follows from it: the hits, then a counter and a chaser where the rules allow them. It
// is worked out here without any picture; CBattleController is an exchange that shows it.
#pragma once

#include "battle/rules/Damage.h"
#include "battle/rules/TilePos.h"
#include "data/Skill.h"

#include <string_view>
#include <utility>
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
        int param = 0;      // the damage or the heal
        bool isLast = true; // no further one follows upon the same unit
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

    // Before the first attack: fires the effects of skills whose moment has come.
    void prepare();

    // Deals the first attack: rolls, applies, lists and logs all hits on all defenders.
    void strike();

    // Ends the present attack. True when a counter or chaser follows; its hits have been dealt then.
    bool followUp();

    // After the last attack: fires effects once more, and ends those that have lasted enough exchanges.
    void finish();
    // The same for an exchange that is shown as a dash on the map: effects of the last attack alone fire.
    void finishSimple();

    // Gives the player's unit the experience that the last attack earned.
    void gainExperience();

    // The single one, or those of the area.
    std::vector<Combatant*> defenders() const;
    // Those of them that are at 0 leave the field.
    void removeDead();

protected:
    // Attacker and defender have changed places.
    virtual void swapped() {}

private:
    void checkUseSkillCondition(const SUseSkillData& use, CTSkillCondition::B moment);
    void checkUseSkillCondition(CTSkillCondition::B moment) {
        checkUseSkillCondition(m_UseSkillDataList.back(), moment);
    }

    void hitAll();
    void calcSkillDamage(Combatant& defender);
    void damage(CBattleProcess& hit);
    void heal(CBattleProcess& hit);

    void setForCounterAttack(const CTSkillData& skill);
    void setForChaserAttack(bool swap, const CTSkillData& skill);
    void swapFighters();
    void use(const CTSkillData& skill);
    bool hasAttacked(const Combatant& unit) const;

    // What the hit earns, and the word for it in the program's log.
    std::pair<int, std::string_view> experienceOf(const CBattleProcess& hit) const;

    bool isDamageFixed_ = false; // the present attack is a counter of the first guided battle
};
