#include "battle/rules/Exchange.h"

#include "battle/rules/ToCome.h"

bool Exchange::begin(const CTSkillData*, Combatant&, std::vector<Combatant*>, TilePos) {
    toCome();
    return {};
}

void Exchange::checkUseSkillCondition(const SUseSkillData&, CTSkillCondition::B) {
    toCome();
}

void Exchange::strike(bool) {
    toCome();
}

bool Exchange::followUp() {
    toCome();
    return {};
}

void Exchange::finish() {
    toCome();
}

void Exchange::gainExperience() {
    toCome();
}

void Exchange::removeDead() {
    toCome();
}
