/*
 * Shows one unit's slots and its skill list, and turns a tap on a row into a change of slots or a
 * purchase. ShowSkillDetail takes the card, fills the view and opens the panel. A tapped row goes
 * through processSkill either to changeSkill or to the popup, a confirmation and a request, whose
 * answer ends in changeSkill as well. Slot changes meet in put, which writes to CSave, fetches the
 * card anew and redraws. m_card is shared with the rows of the list, so the two have to be
 * replaced together.
 */
#include "unit/skills/CCardSkillUI.h"

#include "data/CData.h"
#include "data/Skill.h"
#include "data/Unit.h"
#include "net/CNetwork.h"
#include "net/CResource.h"
#include "net/NetResult.h"
#include "shell/dialogs/Confirm.h"
#include "shell/effects/CAudio.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"
#include "toolkit/Parts.h"
#include "unit/skills/CSkillListNode.h"
#include "unit/skills/CSkillMasterPopup.h"
#include "unit/skills/PassiveSlots.h"
#include "unit/skills/SkillChanges.h"

#include <algorithm>

namespace {

// The upper form brings its own plus sign, while the lower one relies on the minus of the number:
// 12 gives (+12), -5 gives (-5).
constexpr const char *CORRECTION_TEXT_UP = "<color=#A48241>(+{0})</color>",
                     *CORRECTION_TEXT_DOWN = "<color=#C63D57>({0})</color>";
constexpr const char* LEARNED_VOICE = "116";
// Passed to put to clear a slot, and compared with the other active slot before one is cleared.
constexpr const char* EMPTY = "0"; // a slot

void refuse(const char* reason) {
    notice(CMSG::T("SKILL_EQUIP_ERROR"), CMSG::T(reason));
}

} // namespace

void CCardSkillUI::ShowSkillDetail(std::shared_ptr<CSaveCard> card, engine::Callback<void()> closeCallback) {
    // If nothing can be shown, the panel stays shut and closeCallback is not called.
    if (!card || !CData::I()->getCharacterData(card->tid)) return;
    m_card = std::move(card);
    setStatus();
    setSkills();
    ShowSkillList();
    // Captures the callback but not this, so sending the changes does not depend on the screen
    // outliving its panel.
    const auto save = [closeCallback] { saveChangedSkills(closeCallback); };
    CGlobalNavigation::I()->OpenPanel(*this, CGlobalNavigation::enhance, {engine::nobody, save});
}

void CCardSkillUI::start() {
    CSceneManager::I()->ShowFunctionalTutorialHelp(FUNCTIONAL_TUTORIAL_FLAG::SKILL, false);
}

// Replaces the card in m_card and in the rows alike, since a row left with the old one would draw
// old slots. If the save no longer has the card, the present one stays.
void CCardSkillUI::takeAnew() {
    if (const auto fresh = CSave::I()->getCardData(m_card->id)) m_card = fresh;
    for (const auto& row : rows_) row->card = m_card;
    COverlayManager::I()->UpdateListView(showingSkillList.get(), false);
}

// --- the unit ---

void CCardSkillUI::setStatus() {
    const auto unit = CData::I()->getCharacterDataWithStatus(m_card.get());
    unitIcon->sprite = CResource::I()->getCharaIconSpriteAsync(m_card->tid, unitIcon.get());
    unitLevel->text = "Lv." + std::to_string(m_card->level);
    // The value already contains the added part, so the base is their difference: hp 120 with
    // hp_add 20 is written as 100 and (+20). A correction of 0 writes an empty text, which also
    // wipes what stood there before.
    for (const auto& [stat, value, added] :
        {std::tuple(HP, unit->hp, unit->hp_add), {ATK, unit->atk, unit->atk_add},
            {DEF, unit->def, unit->def_add}, {MDEF, unit->mdef, unit->mdef_add}}) {
        stat->get<engine::Text>()->text = std::to_string(value - added);
        parts::write(*stat, "correction",
            added == 0 ? "" : CMSG::F(added > 0 ? CORRECTION_TEXT_UP : CORRECTION_TEXT_DOWN, added));
    }
}

void CCardSkillUI::setSkills() {
    const CTCharacter* const unit = CData::I()->getCharacterData(m_card->tid);
    // The order is that of the children of Skills: the slot at place i shows ids[i]. If the
    // lengths differ, the shorter one decides.
    const std::string ids[]{m_card->attackSkill, m_card->supportSkill, m_card->mystery,
        unit ? unit->all_mystery : EMPTY, m_card->passive1, m_card->passive2, m_card->passive3};
    for (size_t i = 0; i < std::min(std::size(ids), Skills->children().size()); ++i) {
        engine::Object& slot = *Skills->children()[i];
        const CTSkillData* const skill = CData::I()->getSkillData(ids[i]);
        slot.setActive(skill);
        if (!skill) continue;
        auto& click = slot.get<Vel::LButton>()->click;
        // This runs again after each change, so without clearing the handlers would pile up and
        // one tap would open several dialogs.
        click.clear();
        parts::setPicture(slot, "icon", CResource::I()->getSkillIcon(skill, CResource::min));
        const int level = skill->type == SKILL_TYPE::MYSTERY ? m_card->mysteryLevel : 0;
        click.add(this, [skill, level] { CSceneManager::I()->ShowSkillDescDialog(skill->id, level); });
    }
}

// --- the list ---

CCardSkillUI::SkillRows CCardSkillUI::GetSkillList() const {
    // What the save lists comes first, then what the unit's table adds, without doubles: a, b in
    // the save and b, c in the table give a, b, c. Without a family only the first part is there.
    std::vector<std::string> ids;
    for (const auto& [id, learned] : CSave::I()->GetCardSkilList(m_card->id)) ids.push_back(id);
    if (const auto family = CData::I()->GetCid2ByCharacterTid(m_card->tid))
        for (const CTCharacterSkill* const row : CData::I()->getCharacterSkill(*family))
            if (std::ranges::find(ids, row->skillId) == ids.end()) ids.push_back(row->skillId);
    SkillRows rows;
    for (const std::string& id : ids)
        rows.push_back(std::make_shared<CTSkillListNodeData>(CTSkillListNodeData{m_card, id}));
    return rows;
}

void CCardSkillUI::ShowSkillList() {
    COverlayManager& overlay = *COverlayManager::I();
    const engine::Vec2 size = List->size();
    showingSkillList = overlay.createListViewObject({size, {}, size, {}}, List.get());
    showingSkillList->setActive(true);
    // Kept as a member besides being handed to the list, because takeAnew has to reach the rows
    // later.
    rows_ = GetSkillList();
    overlay.SetListViewItems(showingSkillList.get(), SkillNodeTemplate, rows_);
    overlay.SetListViewItemCallback(showingSkillList.get(), then([this](const ListItem& item) {
        if (const auto row = item.as<CTSkillListNodeData>()) processSkill(row->skillId);
    }));
}

void CCardSkillUI::processSkill(const std::string& skillId) {
    if (CSave::I()->CanEquipSkill(m_card->id, skillId))
        changeSkill(skillId);
    else
        ShowSkillMasterDialog(skillId);
}

// --- slots ---

void CCardSkillUI::changeSkill(const std::string& skillId) {
    const CTSkillData* const skill = CData::I()->getSkillData(skillId);
    if (!skill) return;
    // processSkill has asked this before, but learned comes here directly, even after a request
    // that failed.
    if (!CSave::I()->CanEquipSkill(m_card->id, skillId)) return refuse("SKILL_NOT_LEARNED");
    // Types without a slot to choose, such as STATUS, end here without a change or a message.
    switch (skill->type) {
    case SKILL_TYPE::ATTACK: return changeActive(*skill, m_card->attackSkill, m_card->supportSkill);
    case SKILL_TYPE::SUPPORT: return changeActive(*skill, m_card->supportSkill, m_card->attackSkill);
    case SKILL_TYPE::PASSIVE: return changePassive(*skill);
    default: return;
    }
}

// Tapping the worn skill takes it off, another one replaces it. With attack "a" and support "0", a
// tap on "a" is refused; with support "b" it empties the attack slot.
void CCardSkillUI::changeActive(const CTSkillData& skill, const std::string& worn, const std::string& other) {
    const bool isWorn = skill.id == worn;
    if (isWorn && other == EMPTY) return refuse("SKILL_ATTACK_SUPPORT_ERROR");
    put(isWorn ? EMPTY : skill.id, skill.type, 1);
}

void CCardSkillUI::changePassive(const CTSkillData& skill) {
    const auto slot = passiveSlotFor(skill, *m_card);
    if (!slot) return refuse("SKILL_SLOT_FULL");
    if (!slot->skill) return put(skill.id, skill.type, slot->index);
    // Comparing addresses is enough, as both come from getSkillData. The same skill in the slot
    // means that the tap takes it off.
    if (slot->skill == &skill) return put(EMPTY, skill.type, slot->index);
    // What is left is a rival of the same group, which goes only after the player agrees. The
    // index is copied because slot ends with this call, long before the answer.
    confirm(CMSG::T("SKILL_EQUIP"), CMSG::T("SKILL_EXCHANGE", slot->skill->name, skill.name),
        then([this, &skill, index = slot->index] { put(skill.id, skill.type, index); }));
}

void CCardSkillUI::put(const std::string& skillId, SKILL_TYPE type, int index) {
    CSave::I()->ChangeSkill(m_card.get(), skillId, type, index);
    // Has to come before setSkills, which reads the slots from m_card.
    takeAnew();
    setSkills();
}

// --- learning ---

void CCardSkillUI::ShowSkillMasterDialog(const std::string& skillId) {
    const CTSkillData* const skill = CData::I()->getSkillData(skillId);
    // The range relies on the order of the enumerators: a type outside ATTACK to STATUS gets no
    // popup.
    if (!skill || skill->type < SKILL_TYPE::ATTACK || skill->type > SKILL_TYPE::STATUS) return;
    auto& popup = *GetSkillMasterPopup()->get<CSkillMasterPopup>();
    popup.SetInformation(*m_card, skillId, then([this, skill] { masterSkill(*skill); }));
    popup.appear();
    // Remembered so that learned can close it once the answer is there.
    skillMasterPopup = &popup;
}

void CCardSkillUI::masterSkill(const CTSkillData& skill) {
    confirm(CMSG::T("SKILL_MASTER_TITLE"), CMSG::T("SKILL_MASTER_MESSAGE", skill.name), then([this, &skill] {
        CNetwork::I()->MasterSkill(m_card.get(), skill.id, underLoading(then([this, &skill](int result) {
            // The answer may arrive after the screen is gone, and learned uses its members.
            if (isAlive()) learned(skill, result);
        })));
    }));
}

// Runs for failures too: the result decides only about the voice, while the card, the header and
// the status are refreshed in either case.
void CCardSkillUI::learned(const CTSkillData& skill, int result) {
    takeAnew();
    if (result == NET_OK)
        if (const auto family = CData::I()->GetCid2ByCharacterTid(m_card->tid))
            CAudio::I()->playVoice(*family, LEARNED_VOICE);
    // A new skill goes straight into its slot. For a passive one this may still ask for an
    // exchange or report full slots.
    changeSkill(skill.id);
    CSave::I()->UpdateCardUpgradeStatusSingle(m_card.get());
    COverlayManager::I()->UpdateHomeHeader();
    if (skillMasterPopup) skillMasterPopup->close();
    setStatus();
}
