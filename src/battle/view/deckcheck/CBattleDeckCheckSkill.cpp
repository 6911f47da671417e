/*
 * Writes a skill's name and description, or dashes for null. Only an all-mystery skill also gets a
 * type text and an icon; in other rows those two parts are not touched.
 */
#include "battle/view/deckcheck/CBattleDeckCheckSkill.h"

#include "battle/rules/SkillTypes.h"
#include "data/Skill.h"
#include "data/TableTexts.h"
#include "net/CResource.h"
#include "toolkit/Parts.h"

void CBattleDeckCheckSkill::setData(const CTSkillData* skill) {
    parts::write(object(), "skillname", skill ? skill->name : "---");
    parts::write(object(), "desc", skill ? withLineBreaks(skill->desc) : "---");
    if (!skill || !isAllMystery(skill->type)) return;
    parts::write(object(), "type", isDamage(skill->type) ? "アタックスキル" : "サポートスキル");
    parts::setPicture(object(), "icon", CResource::I()->getSkillIcon(skill, CResource::normal));
}
