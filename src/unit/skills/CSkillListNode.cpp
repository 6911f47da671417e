/*
 * Draws one row of the skill list and reports a tap on it. UpdateData takes the row's data, fills
 * in the texts and then splits: a learned skill shows its marks, another one shows through
 * showProgress either a gauge of materials or the conditions that still lock it. The data is kept
 * in m_listData, which the helpers read, so they may run only after it is set.
 */
#include "unit/skills/CSkillListNode.h"

#include "data/CData.h"
#include "data/Skill.h"
#include "data/TableTexts.h"
#include "data/Unit.h"
#include "net/CResource.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"

#include <algorithm>

namespace {

// Goes into both the check of the lock and the text of its conditions, so that the two speak of
// the same grade.
constexpr int GRADE = 0;

// The share of the materials that the player has.
float materialShare(const CTCharacterSkill* needs) {
    int needed = 0, held = 0;
    if (needs)
        for (const CTMaterial& each : needs->material) {
            needed += each.num;
            // Capped for each material, so that plenty of one cannot hide the lack of another:
            // needing 3 and 2 and holding 5 and 0 gives 3 of 5, or 0.6.
            held += std::min(each.num, CSave::I()->GetHasItemNum(each.itemId));
        }
    // Without needs the share is 0, which also avoids a division by zero.
    return needed < 1 ? 0 : float(held) / float(needed);
}

} // namespace

void CSkillListNode::UpdateData(const ListItem& item) {
    m_listData = item.as<CTSkillListNodeData>();
    if (!m_listData) return;
    const CTSkillData* const skill = CData::I()->getSkillData(m_listData->skillId);
    const CTCharacter* const unit = CData::I()->getCharacterData(m_listData->card->tid);
    if (!skill || !unit) return;
    showSkill(*skill);

    const bool isLearned = CSave::I()->CanEquipSkill(m_listData->card->id, skill->id);
    const bool isStatus = skill->type == SKILL_TYPE::STATUS; // works without a slot
    parts::show(object(), "master", isLearned);
    parts::show(object(), "equipped", isEquippedSkill() || (isLearned && isStatus));
    Progress->object().setActive(!isLearned);
    // A learned STATUS skill has no slot to go to, so its row takes no taps.
    if (isLearned)
        equip->setInteractable(!isStatus);
    else
        showProgress(*unit);
}

void CSkillListNode::showSkill(const CTSkillData& skill) {
    const std::string* const type = CData::SKILL_TYPE_NAME.find(skill.type);
    parts::setPicture(object(), "skillIcon", CResource::I()->getSkillIcon(&skill, CResource::min));
    parts::write(object(), "skillName", skill.name);
    parts::write(object(), "skillDesc", withLineBreaks(skill.desc));
    parts::write(object(), "type", type ? *type : "");
    parts::write(object(), "effectType", skill.skillEffectName);
}

void CSkillListNode::showProgress(const CTCharacter& unit) {
    const CData& data = *CData::I();
    const std::string& skillId = m_listData->skillId;
    const int level = m_listData->card->level;
    const bool isUnlocked = data.IsSkillReleased(unit.cId2, skillId, unit.rarity, level, GRADE);
    equip->setInteractable(isUnlocked);
    Progress->setInteractable(isUnlocked);
    parts::show(Progress->object(), "GaugeFrame", isUnlocked);
    parts::show(Progress->object(), "Condition", !isUnlocked);
    // A share of 0.6 makes the bar 147 wide out of 245.
    parts::setWidth(Progress->object(), "GaugeFrame/Gauge/bar",
        GAUGE_MAX_WIDTH * materialShare(data.getCharacterSkill(unit.cId2, skillId)));
    if (!isUnlocked)
        parts::write(Progress->object(), "Condition/conditions",
            withLineBreaks(data.getSkillDescription(unit.cId2, skillId, unit.rarity, level, GRADE)));
}

bool CSkillListNode::isEquippedSkill() const {
    const CSaveCard& card = *m_listData->card;
    const std::string& id = m_listData->skillId;
    return id == card.attackSkill || id == card.supportSkill || id == card.passive1 || id == card.passive2 ||
           id == card.passive3;
}

void CSkillListNode::SelectSkill() {
    object().sendUp("SelectListNodeCallback", ListItem(m_listData));
}
