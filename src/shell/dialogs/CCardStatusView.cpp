/*
 * Fills one panel with the values, badges and skill buttons of a card or a piece of equipment. The
 * static calls look up the panel shown last, and begin ends its running fades, hides the parts
 * that belong to other uses and switches between the views for one unit and for two. The caller
 * then writes the new content over it. Skill buttons open a small window with the skill's
 * description, which goes with the next change. In each frame a stored function may refresh what
 * is shown.
 */
#include "shell/dialogs/CCardStatusView.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "data/Skill.h"
#include "data/TableTexts.h"
#include "data/Unit.h"
#include "engine/ui/Button.h"
#include "net/CResource.h"
#include "state/CSaveCard.h"
#include "state/CSaveEquip.h"
#include "toolkit/Maths.h"
#include "toolkit/Parts.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

using engine::Object;

namespace {

constexpr float HP_BAR = 122, FADE_SECONDS = 0.2f;
constexpr int NO_LIFE = 0; // of equipment, which only adds hit points

} // namespace

engine::Ref<CCardStatusView> CCardStatusView::current_;

// --- going from one view to the other ---

void CCardStatusView::shown() {
    current_ = this;
    reset();
}

void CCardStatusView::reset() {
    stopAllAction();
    hideSkillInfo();
    for (const char* part : {"LeftStatus/chara", "LeftStatus/equip", "LeftStatus/detail"})
        parts::show(object(), part, false);
    // isSingle_ stays as it was, so the same view comes back at once, without a fade.
    for (const char* part : {"LeftStatus/Single", "Double", "frameDouble"}) setVisible(part, false);
    parts::show(object(), "crest", true);
}

// What can't be seen is switched off, so that its buttons are not in the way.
void CCardStatusView::setVisible(const char* part, bool isVisible) {
    parts::show(object(), part, isVisible);
    // The alpha too, since a fade that was stopped midway leaves it between 0 and 1.
    parts::setAlpha(object(), part, isVisible);
}

CCardStatusView* CCardStatusView::begin(bool isSingle) {
    CCardStatusView* const panel = current_.get();
    if (!panel) return nullptr;
    // Before fadeTo, whose new fades it would otherwise stop. If a fade to the same view is cut
    // off here, fadeTo sets its end state directly.
    panel->stopAllAction();
    panel->fadeTo(isSingle);
    panel->follow_ = nullptr;
    panel->hideSkillInfo();
    // "LeftStatus/chara" is not among these, so the view of equipment hides it itself.
    for (const char* part : {"crest", "QuestInfo", "LeftStatus/equip", "LeftStatus/Single/mysteryCount",
             "LeftStatus/Single/bossicon", "LeftStatus/Single/buf"})
        parts::show(panel->object(), part, false);
    return panel;
}

// The frame of the single view always stays below, so that the field never shines through.
void CCardStatusView::fadeTo(bool isSingle) {
    // exchange stores the new view and returns the old one, so this is true only when the view
    // changes.
    const bool isNew = std::exchange(isSingle_, isSingle) != isSingle;
    for (const auto& [part, belongsToSingle] :
        {std::pair("frameDouble", false), {"LeftStatus/Single", true}, {"Double", false}}) {
        // From single to double, "LeftStatus/Single" gets false and fades to 0, while both double
        // parts get true and fade to 1.
        const bool stays = belongsToSingle == isSingle;
        if (!isNew) {
            setVisible(part, stays);
            continue;
        }
        Object* const faded = object().find(part);
        // On for both directions, or a part that appears would fade in unseen; the last step
        // switches off the one that went.
        faded->setActive(true);
        runAction(Vel::Sequence::create(
            {Vel::FadeTo::create(faded, stays, FADE_SECONDS), Vel::SetActive::create(faded, stays)}));
    }
}

void CCardStatusView::ResetStatus() {
    if (current_) current_->reset();
}

void CCardStatusView::frame() {
    Action::frame();
    if (follow_) follow_();
}

// --- one card or piece of equipment ---

void CCardStatusView::ChangeStatus(const CSaveCard* card) {
    const auto unit = CData::I()->getCharacterDataWithStatus(card);
    // begin already clears the panel, so it waits until the unit is found.
    CCardStatusView* const panel = unit ? begin(true) : nullptr;
    if (!panel) return;
    const CData& data = *CData::I();
    CResource& resource = *CResource::I();
    parts::setPicture(panel->object(), "LeftStatus/chara", resource.getCharaStatusSprite(unit->resourceId));
    panel->showBadges(resource.getElemnetSprite(unit->element, unit->weapon),
        resource.getMoveTypeIconSprite(unit->element, unit->move));
    // The hit points stand for the maximum as well, which gives a full bar.
    panel->showStats(
        unit->name, {card->level, unit->hp, unit->hp, unit->atk, unit->def, unit->mdef, unit->luck});
    panel->showSkills("user",
        {{"attack1", data.getSkillData(card->attackSkill)},
            {"support1", data.getSkillData(card->supportSkill)},
            {"mystery", data.getSkillData(unit->mystery)},
            {"allMystery", data.getSkillData(unit->all_mystery)},
            {"passive1", data.getSkillData(card->passive1)}, {"passive2", data.getSkillData(card->passive2)},
            {"passive3", data.getSkillData(card->passive3)}});
}

void CCardStatusView::ChangeStatus(const CSaveEquip* piece) {
    const auto equip = CData::I()->getEquipDataWithStatus(piece);
    CCardStatusView* const panel = equip ? begin(true) : nullptr;
    if (!panel) return;
    parts::show(panel->object(), "LeftStatus/chara", false);
    parts::setPicture(panel->object(), "LeftStatus/equip",
        CResource::I()->getEquipIconSprite(equip->id, CResource::normal));
    panel->showBadges(nullptr, nullptr);
    // NO_LIFE as the maximum hides the bar, though the hit points are still written.
    panel->showStats(equip->name, {CData::I()->getEquipLevel(piece), equip->hp, NO_LIFE, equip->atk,
                                      equip->def, equip->mdef, equip->luck});
    const CTSkillData* const skill = CData::I()->getSkillData(equip->skill);
    panel->showSkills("weapon", {{"skill", skill}});
    // Written without a skill too, or the text of the piece before would stay.
    parts::write(
        panel->object(), "LeftStatus/Single/skill/weapon/desc", skill ? withLineBreaks(skill->desc) : "");
}

void CCardStatusView::showStats(const std::string& name, const Stats& stats) {
    const Object& view = *object().find("LeftStatus/Single");
    parts::write(view, "name", name);
    for (const auto& [part, value] : {std::pair("level", stats.level), {"hp", stats.hp}, {"atk", stats.atk},
             {"def", stats.def}, {"mdef", stats.mdef}, {"luck", stats.luck}})
        parts::write(view, part, std::to_string(value));
    // 30 of 40 hit points give 0.75 and a bar 91.5 wide. With a maximum of 0 the comparison fails
    // for hit points from 0 up, so nothing is divided by zero.
    const float share =
        stats.hp < stats.maxhp ? Vel::C::clamp(float(stats.hp) / float(stats.maxhp), 0, 1) : 1;
    parts::setWidth(view, "hp_bar", HP_BAR * share);
    for (const char* bar : {"hp_frame", "hp_bar"}) parts::show(view, bar, stats.maxhp != NO_LIFE);
}

void CCardStatusView::showBadges(engine::SpritePtr element, engine::SpritePtr moveType) {
    parts::setPicture(object(), "LeftStatus/Single/element", std::move(element));
    parts::setPicture(object(), "LeftStatus/Single/movetype", std::move(moveType));
}

void CCardStatusView::showSkills(const std::string& shownRow, const Skills& skills) {
    for (Object* row : object().find("LeftStatus/Single/skill")->children()) {
        row->setActive(row->name() == shownRow);
        if (row->name() != shownRow) continue;
        for (Object* icon : row->children()) {
            auto* const button = icon->get<engine::Button>();
            if (!button) continue;
            const auto found = skills.find(icon->name());
            const CTSkillData* const skill = found == skills.end() ? nullptr : found->second;
            // The buttons are used again for the next unit, and an old handler would open its own
            // skill as well.
            button->click.clear();
            icon->setActive(skill);
            if (!skill) continue;
            icon->get<engine::Image>()->sprite = CResource::I()->getSkillIcon(skill, CResource::normal);
            // The plain pointer is held until the next clear, so the skill's table entry must live
            // that long.
            button->click.add(this, [this, skill] { showSkillInfo(skill); });
        }
    }
}

// --- its buttons ---

void CCardStatusView::showSkillInfo(const CTSkillData* skill) {
    if (!skill || !skillInfo) return;
    skillInfo->setActive(true);
    parts::setPicture(*skillInfo, "frame/icon", CResource::I()->getSkillIcon(skill, CResource::normal));
    parts::write(*skillInfo, "frame/title", skill->name);
    parts::write(*skillInfo, "frame/desc", withLineBreaks(skill->desc));
    // A type without a name gives an empty text.
    const std::string* const type = CData::SKILL_TYPE_NAME.find(skill->type);
    parts::write(*skillInfo, "frame/type", type ? *type : "");
    parts::write(*skillInfo, "frame/range", skill->skillEffectName);
}

void CCardStatusView::hideSkillInfo() {
    if (skillInfo) skillInfo->setActive(false);
}
