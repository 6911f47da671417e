/*
 * Draws one supporter's row from the record that the list hands over. UpdateData keeps it in
 * m_Data, and the show methods, the skill dialog and the selection read it from there. Level,
 * equipment and five of the skills come from that record, while the mystery and the leader skill
 * come from the unit's entry in CData.
 */
#include "deck/CSupportUnitNode.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "data/Skill.h"
#include "data/TableTexts.h"
#include "data/Unit.h"
#include "deck/UnitView.h"
#include "net/CResource.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/DateTime.h"
#include "toolkit/Parts.h"
#include "toolkit/TimeAgo.h"

using engine::Object;

namespace {

// The position here is the type that skillId takes, so the two lists must keep the same order.
constexpr const char* SKILL_ICONS[] = {"Attack", "Support", "Passive1", "Passive2", "Passive3", "Mystery"};
constexpr int MYSTERY = 5;

} // namespace

Object& CSupportUnitNode::body() const {
    return *object().find("body");
}

void CSupportUnitNode::UpdateData(const ListItem& item) {
    m_Data = item.as<CSaveSupportUnit>();
    // An item of another kind leaves the row drawn as it was, but with m_Data empty.
    if (!m_Data) return;
    const CTCharacter* const unit = CData::I()->getCharacterData(m_Data->tid);
    CResource& resource = *CResource::I();
    // A unit that CData does not know is drawn under the id "0".
    showUnitIcon(*body().find("Character/charaIcon"), unit ? unit->id : "0", nullptr);
    parts::show(body(), "Character/sp_attack", CSave::I()->IsSpAttackCard(m_Data->tid));

    for (int type = 0; type <= MYSTERY; ++type) {
        const CTSkillData* const skill = CData::I()->getSkillData(skillId(type));
        parts::setPicture(body(), "Status/Skills/" + std::string(SKILL_ICONS[type]) + "/icon",
            resource.getSkillIcon(skill, CResource::normal));
    }
    showStatus();
    showLeaderSkill();
    parts::write(body(), "Status/name", m_Data->name);
    parts::write(body(), "Status/lastLogin", getLastLogin(m_Data->lastLogin));
    showGreeting();
}

// The unit stands in the middle of its row when nobody greets below it.
void CSupportUnitNode::showGreeting() {
    Object& greeting = *object().find("Greeting");
    greeting.setActive(!m_Data->message.empty());
    parts::write(greeting, "text", m_Data->message);
    // With a greeting 60 high, the body stands at y 0 when there is a text and at -30 when there
    // is none.
    body().setPosition({0, greeting.isActiveSelf() ? 0 : -greeting.size().y / 2});
}

// With its equipment.
void CSupportUnitNode::showStatus() {
    const CData& data = *CData::I();
    const auto unit = data.getCharacterDataWithStatus(m_Data->tid, m_Data->level, m_Data->additionalLuck);
    const auto equipment = data.getEquipDataWithStatus(m_Data->equipId, m_Data->equipLevel);
    const CTCharacter own = unit.value_or(CTCharacter());
    // Equipment counts only with a known unit: hp 900 and 120 from the equipment are then written
    // as 1020.
    const CTEquip worn = unit ? equipment.value_or(CTEquip()) : CTEquip();
    parts::write(body(), "Status/lv", std::to_string(unit ? m_Data->level : 0));
    parts::write(body(), "Status/HP", std::to_string(own.hp + worn.hp));
    parts::write(body(), "Status/Attack", std::to_string(own.atk + worn.atk));
    parts::write(body(), "Status/Defence", std::to_string(own.def + worn.def));
    parts::write(body(), "Status/MDefence", std::to_string(own.mdef + worn.mdef));

    // The unit's weapon is needed to choose the picture, so an unknown unit gets a fixed one.
    parts::setPicture(body(), "Character/equipIcon",
        unit ? wornIcon(m_Data->equipId, unit->weapon)
             : CResource::I()->getEquipIconSprite("select", CResource::min));
}

void CSupportUnitNode::showLeaderSkill() {
    const CTCharacter* const unit = CData::I()->getCharacterData(m_Data->tid);
    const CTSkillData* const skill = unit ? CData::I()->getSkillData(unit->leader) : nullptr;
    parts::show(body(), "LeaderSkill", skill != nullptr);
    // Texts of an earlier supporter may remain, but the panel that holds them is hidden.
    if (!skill) return;
    parts::write(body(), "LeaderSkill/name", skill->name);
    parts::write(body(), "LeaderSkill/desc", withLineBreaks(skill->desc));
    parts::write(body(), "LeaderSkill/type", skill->skillEffectName);
    // Whatever is not an attack skill gets the support picture.
    parts::setPicture(
        body(), "LeaderSkill/icon", skill->type == SKILL_TYPE::ATTACK ? AttackType : SupportType);
}

std::string CSupportUnitNode::getLastLogin(const std::string& lastLogin) {
    const auto date = Vel::parseDate(lastLogin);
    // A date that can't be read shows as "--".
    return date ? Vel::timeAgo(*date) : "--";
}

void CSupportUnitNode::SelectSupport() {
    // The item wraps the same type that CSupportListUI::choose takes out of it.
    object().sendUp("SelectListNodeCallback", ListItem(m_Data));
}

std::string CSupportUnitNode::skillId(int type) const {
    const CTCharacter* const unit = CData::I()->getCharacterData(m_Data->tid);
    // The order is that of SKILL_ICONS. type must be 0 to 5, as it is not checked here, and m_Data
    // must be set, which both callers see to.
    const std::string ids[] = {m_Data->attackSkill, m_Data->supportSkill, m_Data->passive1, m_Data->passive2,
        m_Data->passive3, unit ? unit->mystery : ""};
    return ids[type];
}

void CSupportUnitNode::ShowSkillDesc(int type) {
    // A row that has no supporter ignores the tap. Only the mystery passes a level; the other
    // skills pass 0.
    if (m_Data)
        CSceneManager::I()->ShowSkillDescDialog(skillId(type), type == MYSTERY ? m_Data->mysteryLevel : 0);
}
