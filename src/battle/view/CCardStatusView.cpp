/*
 * Shows one unit, card or piece of equipment in the single view, or two units and a forecast in
 * the double view. Calls from outside work on the panel that was shown last. begin() lets go of
 * the former units and changes the view; after it the caller stores the new ones in references
 * shared by the whole file, which showForecast(), frame() and buttonMystery() read later. frame()
 * then keeps the fighters' hit points and the icons of effects up to date.
 */
#include "battle/view/CCardStatusView.h"

#include "battle/CBattleInnerManager.h"
#include "battle/field/CBattleResource.h"
#include "battle/rules/Damage.h"
#include "battle/view/attack/CBattlerData.h"
#include "data/Battle.h"
#include "data/CData.h"
#include "data/Equip.h"
#include "data/Map.h"
#include "data/TableTexts.h"
#include "data/Unit.h"
#include "engine/Time.h"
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

constexpr float SINGLE_BAR = 122, DOUBLE_BAR = 135, FADE_SECONDS = 0.2f;
constexpr const char* NOTHING = "--";

// Set by shown(). While it is empty, the calls that change the panel end early.
engine::Ref<CCardStatusView> current;

// What is shown, on whichever panel. These references are empty once the units' battle is over.
engine::Ref<CBattleUnitBase> showingLeftUnit, showingRightUnit;
// Only ChangeStatusDouble() sets these, and begin() leaves them alone. They mean something only
// together with both units, which showForecast() checks first.
const CTSkillData *showingLeftSkill = nullptr, *showingRightSkill = nullptr;

float barOf(float full, int hp, int maxhp) {
    // A maxhp of 0 gives an empty bar instead of a division by zero. 30 of 120 on a full width of
    // 122 gives 30.5, and the clamp keeps the bar within its frame.
    return maxhp > 0 ? Vel::C::clamp(float(hp) / float(maxhp), 0, 1) * full : 0;
}

std::vector<engine::SpritePtr> bufIcons(const Combatant& unit) {
    std::vector<engine::SpritePtr> icons;
    // A status adds an entry even when there is no icon to be had, so the length of the list is
    // the number of effects.
    for (const auto& [key, status] : unit.bufStatus)
        icons.push_back(CBattleResource::I() ? CBattleResource::I()->getBufIcon(status.buf) : nullptr);
    return icons;
}

// Icons of effects take turns, half a second each.
size_t turnsIn(float seconds) {
    // At 1.4 seconds this is floor(2.8) = 2, so the icons have moved on twice.
    return size_t(Vel::C::floor(seconds * 2));
}

} // namespace

// --- going from one view to the other ---

void CCardStatusView::shown() {
    Action::shown();
    // A panel that is shown later takes over from the one before.
    current = this;
    reset();
}

void CCardStatusView::reset() {
    // A fade still under way would go on changing the parts after they have been set back.
    stopAllAction();
    for (const char* part : {"LeftStatus/chara", "LeftStatus/equip", "LeftStatus/detail"})
        parts::show(object(), part, false);
    // These are the parts that fadeTo() fades. A stopped fade may have left them half transparent,
    // so their alpha is set as well.
    for (const char* part : {"LeftStatus/Single", "Double", "frameDouble"}) setVisible(part, false);
    setVisible("frameSingle", true);
    parts::show(object(), "crest", true);
}

// What can't be seen is switched off, so that its buttons are not in the way.
void CCardStatusView::setVisible(const char* part, bool isVisible) {
    parts::show(object(), part, isVisible);
    parts::setAlpha(object(), part, isVisible);
}

CCardStatusView* CCardStatusView::begin(bool isSingle) {
    // Done even without a panel, so that the units of the former view are let go in either case.
    showingLeftUnit = showingRightUnit = nullptr;
    CCardStatusView* const panel = current.get();
    if (!panel) return nullptr;
    // Has to come before fadeTo(), or an old fade and a new one would work on the same part.
    panel->stopAllAction();
    panel->fadeTo(isSingle);
    panel->bufTimerCount = {};
    panel->hideSkillInfo();
    // What only some of the single views have starts out hidden. showUnit() turns the boss icon
    // and the effects on again where they apply.
    for (const char* part : {"crest", "QuestInfo", "LeftStatus/equip", "LeftStatus/Single/mysteryCount",
             "LeftStatus/Single/bossicon", "LeftStatus/Single/buf"})
        parts::show(panel->object(), part, false);
    return panel;
}

void CCardStatusView::fadeTo(bool isSingle) {
    // std::exchange stores the new view and gives back the old one, so this is true only when the
    // view really changes.
    const bool isNew = std::exchange(showingSingle, isSingle) != isSingle;
    for (const auto& [part, belongsToSingle] : {std::pair("frameSingle", true), {"frameDouble", false},
             {"LeftStatus/Single", true}, {"Double", false}}) {
        const bool stays = belongsToSingle == isSingle;
        // In the same view nothing fades, but the parts are still set outright, because begin()
        // may just have stopped a fade halfway.
        if (!isNew) {
            setVisible(part, stays);
            continue;
        }
        Object* const faded = object().find(part);
        // A part has to be active to be seen fading, whether in or out. The step after the fade
        // switches off what has gone, so that its buttons don't catch presses.
        faded->setActive(true);
        runAction(Vel::Sequence::create(
            {Vel::FadeTo::create(faded, stays, FADE_SECONDS), Vel::SetActive::create(faded, stays)}));
    }
}

void CCardStatusView::ResetStatus() {
    if (current) current->reset();
}

// --- one unit, card or piece of equipment ---

void CCardStatusView::ChangeStatusSingle(CBattleTeam*, Combatant* unit) {
    // Without a unit begin() is not called, and the panel keeps what it shows.
    CCardStatusView* const panel = unit ? begin(true) : nullptr;
    if (!panel) return;
    // Has to come after begin(), which empties this reference.
    showingLeftUnit = CBattleUnitBase::of(unit);
    panel->showUnit(*unit);
}

void CCardStatusView::showUnit(const Combatant& unit) {
    const CResource& resource = *CResource::I();
    parts::setPicture(object(), "LeftStatus/chara", CResource::I()->getCharaStatusSprite(unit.resourceId));
    parts::show(object(), "LeftStatus/detail", true);
    const engine::SpritePtr badge = resource.getElemnetSprite(unit.element, unit.weapon);
    // When there is no picture for the unit's element and weapon, it gets the void badge and no
    // sign for its way of moving.
    if (badge)
        showBadges(badge,
            unit.moveType ? resource.getMoveTypeIconSprite(unit.element, unit.moveType->moveType) : nullptr);
    else
        showBadges(resource.getVoidElementSprite(), nullptr);
    // Only for the player's units that have a mystery. The picture shows what is left of the wait:
    // a wait of 5 and a count of 2 give 3, and a count beyond the wait gives 0 instead of a
    // negative number.
    if (unit.userUnit && unit.mysterySkill() && CBattleResource::I())
        parts::setPicture(object(), "LeftStatus/Single/mysteryCount",
            CBattleResource::I()->getMysteryCountSprite(
                std::max(unit.mysteryWait() - unit.mystery_count(), 0)));
    showStats(
        unit.unitName, {unit.level, unit.hp, unit.maxhp(), unit.atk(), unit.def(), unit.mdef(), unit.luck});
    // Only an enemy at index 0 that has an AI is marked as the boss.
    parts::show(object(), "LeftStatus/Single/bossicon", unit.isEnemy() && unit.index == 0 && unit.AI);
    parts::show(object(), "LeftStatus/Single/buf", true);

    Skills skills{{"mystery", unit.mysterySkill()}, {"allMystery", unit.allMysterySkill()},
        {"passive1", unit.getPassive(0)}, {"passive2", unit.getPassive(1)}, {"passive3", unit.getPassive(2)}};
    if (unit.userUnit) {
        skills["attack1"] = unit.attackSkill();
        skills["support1"] = unit.supportSkill();
    } else {
        int place = 0;
        // An enemy's attacks and then its supports share one row of places: two attacks and one
        // support become attack1, attack2 and attack3. Those for which the row has no button are
        // not shown.
        for (const auto* kind : {&unit.attackSkills, &unit.supportSkills})
            for (const UnitSkill& skill : *kind) skills["attack" + std::to_string(++place)] = skill.data;
    }
    showSkills(unit.userUnit ? "user" : "enemy", skills);
}

// Shows a card from the save, which is no unit on the field. showingLeftUnit is not set here, so
// frame() has no effects to show for it.
void CCardStatusView::ChangeStatus(const CSaveCard* card) {
    const auto unit = CData::I()->getCharacterDataWithStatus(card);
    CCardStatusView* const panel = unit ? begin(true) : nullptr;
    if (!panel) return;
    const CData& data = *CData::I();
    CResource& resource = *CResource::I();
    parts::setPicture(panel->object(), "LeftStatus/chara", resource.getCharaStatusSprite(unit->resourceId));
    panel->showBadges(resource.getElemnetSprite(unit->element, unit->weapon),
        resource.getMoveTypeIconSprite(unit->element, unit->move));
    // A card has taken no damage, so its hit points serve as the maximum too and the bar is full.
    panel->showStats(
        unit->name, {card->level, unit->hp, unit->hp, unit->atk, unit->def, unit->mdef, unit->luck});
    // Attack, support and passives are the card's own, while both mysteries come from the
    // character's data.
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
    // The character's picture makes way for the icon of the equipment.
    parts::show(panel->object(), "LeftStatus/chara", false);
    parts::setPicture(panel->object(), "LeftStatus/equip",
        CResource::I()->getEquipIconSprite(equip->id, CResource::normal));
    // Clears the badges that a unit shown before may have left.
    panel->showBadges(nullptr, nullptr);
    panel->showStats(equip->name, {CData::I()->getEquipLevel(piece), equip->hp, equip->hp, equip->atk,
                                      equip->def, equip->mdef, equip->luck});
    const CTSkillData* const skill = CData::I()->getSkillData(equip->skill);
    panel->showSkills("weapon", {{"skill", skill}});
    // Written even without a skill, so that the description of the piece before does not stay.
    parts::write(
        panel->object(), "LeftStatus/Single/skill/weapon/desc", skill ? withLineBreaks(skill->desc) : "");
}

void CCardStatusView::showStats(const std::string& name, const Stats& stats) {
    const Object& view = *object().find("LeftStatus/Single");
    parts::write(view, "name", name);
    for (const auto& [part, value] : {std::pair("level", stats.level), {"hp", stats.hp}, {"atk", stats.atk},
             {"def", stats.def}, {"mdef", stats.mdef}, {"luck", stats.luck}})
        parts::write(view, part, std::to_string(value));
    // Equal values mean a full bar, even 0 of 0, as with equipment that gives no hit points;
    // barOf() alone would leave that empty. 50 of 200 gives 122 * 0.25 = 30.5.
    parts::setWidth(
        view, "hp_bar", stats.hp == stats.maxhp ? SINGLE_BAR : barOf(SINGLE_BAR, stats.hp, stats.maxhp));
}

void CCardStatusView::showBadges(engine::SpritePtr element, engine::SpritePtr moveType) {
    parts::setPicture(object(), "LeftStatus/Single/element", std::move(element));
    parts::setPicture(object(), "LeftStatus/Single/movetype", std::move(moveType));
}

// Rows and buttons are matched by name: only the row called shownRow is active, and each button in
// it takes the skill stored under its own name. A button without a skill is hidden, and a skill
// without a button is passed over.
void CCardStatusView::showSkills(const std::string& shownRow, const Skills& skills) {
    for (Object* row : object().find("LeftStatus/Single/skill")->children()) {
        row->setActive(row->name() == shownRow);
        if (row->name() != shownRow) continue;
        for (Object* icon : row->children()) {
            auto* const button = icon->get<engine::Button>();
            if (!button) continue;
            const auto found = skills.find(icon->name());
            const CTSkillData* const skill = found == skills.end() ? nullptr : found->second;
            // The same buttons serve one unit after the other. Without this a press would also
            // open the skill of the one before.
            button->click.clear();
            icon->setActive(skill);
            if (!skill) continue;
            icon->get<engine::Image>()->sprite =
                CResource::I()->getSkillIconSprite(skill->resourceId, CResource::normal);
            button->click.add(this, [this, skill] { showSkillInfo(skill); });
        }
    }
}

// --- two units, and what they would do to each other ---

void CCardStatusView::ChangeStatusDouble(CBattleTeam*, Combatant* left, Combatant* right, bool, bool,
    const CTSkillData* leftSkill, const CTSkillData* rightSkill) {
    CCardStatusView* const panel = begin(false);
    if (!panel) return;
    showingLeftUnit = CBattleUnitBase::of(left);
    showingRightUnit = CBattleUnitBase::of(right);
    // Against a support the left side does nothing, so its skill counts only when the right one is
    // an attack or absent.
    const bool leftCounts = !rightSkill || rightSkill->type == SKILL_TYPE::ATTACK;
    showingLeftSkill = leftCounts ? leftSkill : nullptr;
    // Stored as it comes; showForecast() decides whether the right side gets to act.
    showingRightSkill = rightSkill;
    const bool rightCounts = !leftSkill || leftSkill->type == SKILL_TYPE::ATTACK;
    if (left) panel->showSide("Left", *left, showingLeftSkill);
    if (right) panel->showSide("Right", *right, rightCounts ? rightSkill : nullptr);
    parts::show(panel->object(), "LeftStatus/detail", left);
    panel->showForecast();
}

void CCardStatusView::showSide(const std::string& side, const Combatant& unit, const CTSkillData* skill) {
    // The left picture is shared with the single view, while the right one belongs to the double
    // view.
    parts::setPicture(object(), side == "Left" ? "LeftStatus/chara" : "Double/chara",
        CResource::I()->getCharaStatusSprite(unit.resourceId));
    const Object& view = *object().find("Double/frame/" + side + "Status");
    parts::write(view, "skillname", skill ? skill->name : NOTHING);
    parts::write(view, "skillinfo", skill ? withLineBreaks(skill->desc) : NOTHING);
    parts::write(view, "hp", std::to_string(unit.hp));
    parts::setWidth(view, "hp_bar", barOf(DOUBLE_BAR, unit.hp, unit.maxhp()));
    // Hidden until foresee() finds a factor other than 1, so that the sign of the former pair does
    // not stay.
    parts::show(view, "icon", false);
}

void CCardStatusView::calcUpdateSkillEffect() {
    if (current) current->showForecast();
}

void CCardStatusView::showForecast() {
    // Both sides start from "--", since each test below may leave one or both without a number.
    for (const char* side : {"Left", "Right"})
        parts::write(object(), "Double/frame/" + std::string(side) + "Status/attack", NOTHING);
    if (!showingLeftUnit || !showingRightUnit) return;
    if (showingLeftSkill) foresee("Left", *showingLeftSkill, *showingLeftUnit, *showingRightUnit);
    // Nobody strikes back at a support.
    if (showingRightSkill && (!showingLeftSkill || showingLeftSkill->type == SKILL_TYPE::ATTACK))
        foresee("Right", *showingRightSkill, *showingRightUnit, *showingLeftUnit);
}

void CCardStatusView::foresee(
    const std::string& side, const CTSkillData& skill, const Combatant& from, const Combatant& to) {
    const Object& view = *object().find("Double/frame/" + side + "Status");
    // A support has one amount, what it heals, so it gets neither a range nor a sign for its
    // strength.
    if (skill.type == SKILL_TYPE::SUPPORT)
        return parts::write(view, "attack", std::to_string(calcSupportSkillHeal(&skill, from, to)));

    EFFECT_TYPE elements = EFFECT_TYPE::NONE;
    const float factor = calcAttackMagnification(&skill, from, to, elements);
    // At exactly 1 there is no sign; 1.5 would show upIcon and 0.5 downIcon.
    if (factor != 1) parts::setPicture(view, "icon", factor > 1 ? upIcon : downIcon);
    const auto damage = [&](EFFECT_TYPE roll) {
        // Built anew for each call, so that nothing set during the guard's calculation carries
        // over to the critical one.
        EFFECT_TYPE flags = elements | EFFECT_TYPE::DAMAGE | roll;
        return std::to_string(calcAttackSkillDamage(&skill, from, to, flags));
    };
    // The forecast is a range, from the damage against a guard to that of a critical hit.
    parts::write(view, "attack", damage(EFFECT_TYPE::GUARD) + " ～ " + damage(EFFECT_TYPE::CRITICAL));
}

// --- the fighters of an action ---

void CCardStatusView::UpdateCharaStatus(CBattlerData* left, CBattlerData* right) {
    if (!current) return;
    // The panel keeps these pointers, and frame() reads through them again, so hit points that
    // change during the action show without another call.
    current->leftBattler = left;
    current->rightBattler = right;
    // Without a fighter the side keeps the unit it had, but showFighters() passes over it.
    if (left) showingLeftUnit = CBattleUnitBase::of(left->unitData);
    if (right) showingRightUnit = CBattleUnitBase::of(right->unitData);
    current->showFighters();
}

// The fighters' data lives only as long as the units do, whose references become empty.
void CCardStatusView::showFighters() {
    if (leftBattler && showingLeftUnit) showHitPoints("Left", *leftBattler);
    if (rightBattler && showingRightUnit) showHitPoints("Right", *rightBattler);
}

void CCardStatusView::showHitPoints(const std::string& side, const CBattlerData& fighter) {
    const Object& view = *object().find("Double/frame/" + side + "Status");
    // During an action the maximum is shown too, as in "35/120", while showSide() writes the hit
    // points alone.
    parts::write(view, "hp", std::to_string(fighter.hp) + "/" + std::to_string(fighter.maxhp));
    parts::setWidth(view, "hp_bar", barOf(DOUBLE_BAR, fighter.hp, fighter.maxhp));
}

// --- effects upon units ---

void CCardStatusView::frame() {
    Action::frame();
    // Refreshed here only when both fighters are known; a single one is shown just once, by
    // UpdateCharaStatus().
    if (leftBattler && rightBattler) showFighters();
    if (showingLeftUnit && showingSingle) showBufsOf(*showingLeftUnit);
    // The two views share the timers. The double view uses the first two, one for each side, and
    // begin() sets them back to 0.
    if (showingLeftUnit && showingRightUnit && !showingSingle) {
        showBufInTurn("Left", *showingLeftUnit, bufTimerCount[0]);
        showBufInTurn("Right", *showingRightUnit, bufTimerCount[1]);
    }
}

// There are four places. With more than three effects, their icons move on from place to place.
void CCardStatusView::showBufsOf(const Combatant& unit) {
    const auto icons = bufIcons(unit);
    for (size_t place = 0; place < bufTimerCount.size(); ++place) {
        bufTimerCount[place] += engine::Time::frameStep();
        // With five effects, places 0 to 3 show icons 1, 2, 3 and 4 after half a second, and 2, 3,
        // 4 and 0 after a whole one. With three or fewer each icon stays in its own place, and the
        // places left over get no picture.
        const size_t at = icons.size() > 3 ? (place + turnsIn(bufTimerCount[place])) % icons.size() : place;
        parts::setPicture(object(), "LeftStatus/Single/buf/" + std::to_string(place),
            at < icons.size() ? icons[at] : nullptr);
    }
}

void CCardStatusView::showBufInTurn(const std::string& side, const Combatant& unit, float& seconds) {
    seconds += engine::Time::frameStep();
    const auto icons = bufIcons(unit);
    // The test for an empty list also prevents a remainder by zero. With three effects at 2.2
    // seconds, floor(4.4) = 4 and 4 % 3 = 1, so the second icon is shown.
    parts::setPicture(object(), "Double/frame/" + side + "Status/buff",
        icons.empty() ? nullptr : icons[turnsIn(seconds) % icons.size()]);
}

// --- the quest, when its battle begins ---

void CCardStatusView::FirstQuestInfo() {
    if (!current) return;
    const Object* const info = current->object().find("QuestInfo");
    parts::show(current->object(), "QuestInfo", true);
    parts::show(current->object(), "crest", false);
    const auto* const battle = CBattleInnerManager::I();
    // Each lookup needs the one before, and a missing link makes the rest null. Testing detail at
    // the end therefore covers battle, map and quest as well.
    const CActiveMapData* const map = battle ? battle->getActiveMapData() : nullptr;
    const CTBattleData* const quest = map ? CData::I()->getBattleData(map->id) : nullptr;
    const CTBattleDetail* const detail = quest ? battle->getBattleDetail() : nullptr;
    if (!info || !detail) return;
    constexpr const char* difficulties[] = {"", "Normal", "Hard", "Elite", "--"};
    parts::write(*info, "title", quest->name);
    parts::write(*info, "info", quest->info);
    // The clamp keeps the index inside the table: a difficulty of 7 shows "--", and a negative one
    // shows no text.
    parts::write(*info, "difficulty", difficulties[std::clamp(battle->getDifficulty(), 0, 4)]);
    if (const CTWinloseCondition* const win = CData::I()->getWinloseCondition(detail->win_condition))
        parts::write(*info, "win_condition", "勝利条件:" + win->name);
}

// --- its buttons ---

void CCardStatusView::showSkillInfo(const CTSkillData* skill) {
    // Nothing opens without a skill or without the box in the scene.
    if (!skill || !skillInfo) return;
    skillInfo->setActive(true);
    parts::setPicture(
        *skillInfo, "frame/icon", CResource::I()->getSkillIconSprite(skill->resourceId, CResource::normal));
    parts::write(*skillInfo, "frame/title", skill->name);
    parts::write(*skillInfo, "frame/desc", withLineBreaks(skill->desc));
    const std::string* const type = CData::SKILL_TYPE_NAME.find(skill->type);
    // A type without a name clears the text, so that the type of the skill before does not stay.
    parts::write(*skillInfo, "frame/type", type ? *type : "");
    parts::write(*skillInfo, "frame/range", skill->skillEffectName);
}

void CCardStatusView::hideSkillInfo() {
    if (skillInfo) skillInfo->setActive(false);
}

void CCardStatusView::buttonMystery() {
    // The cast gives null when the unit shown is not a CBattleUserUnit or when there is none, and
    // DoMystery() is then called with null.
    if (auto* battle = CBattleInnerManager::I())
        battle->mystery.DoMystery(dynamic_cast<CBattleUserUnit*>(showingLeftUnit.get()));
}
