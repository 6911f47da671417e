/*
 * setData() hands over to toCome() without reading the skill.
 */
#include "battle/view/CBattleDeckCheckSkill.h"

#include "battle/rules/ToCome.h"

void CBattleDeckCheckSkill::setData(const CTSkillData*) {
    toCome();
}
