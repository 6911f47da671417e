// How the status panel shows the units of a battle.
#include "battle/CBattleInnerManager.h"
#include "battle/field/CBattleResource.h"
#include "battle/rules/Damage.h"
#include "battle/view/attack/CBattlerData.h"
#include "data/Battle.h"
#include "data/CData.h"
#include "data/Map.h"
#include "data/TableTexts.h"
#include "engine/Time.h"
#include "net/CResource.h"
#include "shell/dialogs/CCardStatusView.h"
#include "toolkit/Maths.h"
#include "toolkit/Parts.h"

using engine::Object;

namespace {

// Width of a bar at full hit points.
constexpr float HP_BAR = 135;
constexpr const char* NOTHING = "--";

// One of the units that are shown. Once the battle is over there is no unit any more, and what belongs to it
// is not looked at.
struct Side {
    // "Left" or "Right". It is part of the path in half() and also picks the portrait in showSide.
    std::string name; // of its half of the panel
    engine::Ref<CBattleUnitBase> unit;
    const CTSkillData* skill = nullptr;    // what it would do to the other one
    const CBattlerData* fighter = nullptr; // during an action
    float bufSeconds = 0;

    Object& half(const CCardStatusView& panel) const {
        return *panel.object().find("Double/frame/" + name + "Status");
    }
};
// Shared by all the functions here and not held per panel, so showing other units replaces what
// the previous call set.
Side left{"Left"}, right{"Right"};

// Assigning whole new sides also clears skill, fighter and bufSeconds. Skills must therefore be
// set after this call.
void setSides(Combatant* leftUnit, Combatant* rightUnit) {
    left = {"Left", CBattleUnitBase::of(leftUnit)};
    right = {"Right", CBattleUnitBase::of(rightUnit)};
}

// The share is held between 0 and 1, so the bar never outgrows its frame: 30 of 120 gives 33.75,
// and 150 of 120 gives 135. A maximum of 0 gives 0.
float barOf(int hp, int maxhp) {
    return maxhp > 0 ? Vel::C::clamp(float(hp) / float(maxhp), 0, 1) * HP_BAR : 0;
}

// --- two units, and what they would do to each other ---

void showSide(const CCardStatusView& panel, const Side& side) {
    const Combatant& unit = *side.unit;
    // The portraits lie outside the two halves. The left one is the same object that the view of a
    // single unit uses.
    parts::setPicture(panel.object(), side.name == "Left" ? "LeftStatus/chara" : "Double/chara",
        CResource::I()->getCharaStatusSprite(unit.resourceId));
    const Object& half = side.half(panel);
    parts::write(half, "skillname", side.skill ? side.skill->name : NOTHING);
    parts::write(half, "skillinfo", side.skill ? withLineBreaks(side.skill->desc) : NOTHING);
    parts::write(half, "hp", std::to_string(unit.hp));
    parts::setWidth(half, "hp_bar", barOf(unit.hp, unit.maxhp()));
    parts::show(half, "icon", false);
}

// Needs a skill on `from` and a unit on both sides; showForecast checks this. A support writes the
// amount healed and is done, without a range or an icon.
void foresee(const CCardStatusView& panel, const Side& from, const Side& to) {
    const Object& half = from.half(panel);
    const CTSkillData& skill = *from.skill;
    if (skill.type == SKILL_TYPE::SUPPORT)
        return parts::write(
            half, "attack", std::to_string(calcSupportSkillHeal(&skill, *from.unit, *to.unit)));

    EFFECT_TYPE elements = EFFECT_TYPE::NONE;
    const float factor = calcAttackMagnification(&skill, *from.unit, *to.unit, elements);
    // A factor of 1.5 takes the up icon and 0.5 the down icon; at exactly 1 no picture is set.
    if (factor != 1) parts::setPicture(half, "icon", factor > 1 ? panel.upIcon : panel.downIcon);
    // Each call builds its own flags from the elements, so the guard of the first figure does not
    // reach the critical hit of the second.
    const auto damage = [&](EFFECT_TYPE roll) {
        EFFECT_TYPE flags = elements | EFFECT_TYPE::DAMAGE | roll;
        return std::to_string(calcAttackSkillDamage(&skill, *from.unit, *to.unit, flags));
    };
    // The range runs from a guarded hit to a critical one.
    parts::write(half, "attack", damage(EFFECT_TYPE::GUARD) + " ～ " + damage(EFFECT_TYPE::CRITICAL));
}

void showForecast(const CCardStatusView& panel) {
    // Both halves are reset first, so a side without a skill keeps the dashes and no figure of an
    // earlier forecast remains.
    for (const Side* side : {&left, &right}) parts::write(side->half(panel), "attack", NOTHING);
    if (!left.unit || !right.unit) return;
    if (left.skill) foresee(panel, left, right);
    if (right.skill) foresee(panel, right, left);
}

// --- what changes while it is shown ---

void followFighter(const CCardStatusView& panel, const Side& side) {
    // Without a unit the fighter is not read, even if its pointer is still set.
    if (!side.fighter || !side.unit) return;
    const Object& half = side.half(panel);
    const int hp = side.fighter->hp, maxhp = side.fighter->maxhp;
    parts::write(half, "hp", std::to_string(hp) + "/" + std::to_string(maxhp));
    parts::setWidth(half, "hp_bar", barOf(hp, maxhp));
}

// Gives one entry for each effect, null when there is no CBattleResource, so the number of entries
// still matches the number of effects.
std::vector<engine::SpritePtr> bufIcons(const Combatant& unit) {
    std::vector<engine::SpritePtr> icons;
    for (const auto& [key, status] : unit.bufStatus)
        icons.push_back(CBattleResource::I() ? CBattleResource::I()->getBufIcon(status.buf) : nullptr);
    return icons;
}

// Icons of effects take turns, half a second each.
size_t turnOf(Side& side) {
    // Each call adds the time of a frame, so a side must be asked only once per frame or its icons
    // turn too fast. At 1.3 seconds the turn is 2.
    side.bufSeconds += engine::Time::frameStep();
    return size_t(Vel::C::floor(side.bufSeconds * 2));
}

// There are four places. With more than three effects, their icons move on from place to place.
void showBufs(const CCardStatusView& panel) {
    if (!left.unit) return;
    const auto icons = bufIcons(*left.unit);
    const size_t turn = turnOf(left);
    for (size_t place = 0; place < 4; ++place) {
        // With five icons and turn 4, the places show icons 4, 0, 1 and 2. With up to three, each
        // keeps its place and the rest are given no picture.
        const size_t at = icons.size() > 3 ? (place + turn) % icons.size() : place;
        parts::setPicture(panel.object(), "LeftStatus/Single/buf/" + std::to_string(place),
            at < icons.size() ? icons[at] : nullptr);
    }
}

void showBufInTurn(const CCardStatusView& panel, Side& side) {
    const auto icons = bufIcons(*side.unit);
    const size_t turn = turnOf(side);
    // One place serves all effects: with two icons, turn 5 shows icon 1. The test for none comes
    // before the remainder, which would otherwise divide by zero.
    parts::setPicture(side.half(panel), "buff", icons.empty() ? nullptr : icons[turn % icons.size()]);
}

void followBoth(const CCardStatusView& panel) {
    // Hit points are followed only while both fighters are set, whereas the icons need just the
    // two units and go on turning after the action.
    if (left.fighter && right.fighter)
        for (const Side* side : {&left, &right}) followFighter(panel, *side);
    if (left.unit && right.unit)
        for (Side* side : {&left, &right}) showBufInTurn(panel, *side);
}

} // namespace

// --- one unit ---

void CCardStatusView::ChangeStatusSingle(CBattleTeam*, Combatant* unit) {
    // Without a unit begin is not called, and both sides stay as they were.
    CCardStatusView* const panel = unit ? begin(true) : nullptr;
    if (!panel) return;
    setSides(unit, nullptr);
    // The callback holds a bare pointer to the panel it is stored in, so it must not be kept
    // anywhere that outlives that panel.
    panel->follow_ = [panel] { showBufs(*panel); };
    panel->showUnit(*unit);
}

void CCardStatusView::showUnit(const Combatant& unit) {
    const CResource& resource = *CResource::I();
    parts::setPicture(object(), "LeftStatus/chara", CResource::I()->getCharaStatusSprite(unit.resourceId));
    parts::show(object(), "LeftStatus/detail", true);
    // Without a picture for the element, the void badge is used and the move type is left out.
    const engine::SpritePtr badge = resource.getElemnetSprite(unit.element, unit.weapon);
    if (badge)
        showBadges(badge,
            unit.moveType ? resource.getMoveTypeIconSprite(unit.element, unit.moveType->moveType) : nullptr);
    else
        showBadges(resource.getVoidElementSprite(), nullptr);
    // Shows how much of the wait remains, not below 0: a wait of 5 with a count of 2 shows 3.
    if (unit.userUnit && unit.mysterySkill() && CBattleResource::I())
        parts::setPicture(object(), "LeftStatus/Single/mysteryCount",
            CBattleResource::I()->getMysteryCountSprite(
                std::max(unit.mysteryWait() - unit.mystery_count(), 0)));
    showStats(
        unit.unitName, {unit.level, unit.hp, unit.maxhp(), unit.atk(), unit.def(), unit.mdef(), unit.luck});
    // An enemy gets the boss icon only if it is first in index and has an AI.
    parts::show(object(), "LeftStatus/Single/bossicon", unit.isEnemy() && unit.index == 0 && unit.AI);
    parts::show(object(), "LeftStatus/Single/buf", true);

    // The keys name the places that showSkills fills. More are added below, depending on whose
    // unit it is.
    Skills skills{{"mystery", unit.mysterySkill()}, {"allMystery", unit.allMysterySkill()},
        {"passive1", unit.getPassive(0)}, {"passive2", unit.getPassive(1)}, {"passive3", unit.getPassive(2)}};
    if (unit.userUnit) {
        skills["attack1"] = unit.attackSkill();
        skills["support1"] = unit.supportSkill();
    } else {
        // Attack and support skills share one numbering here: with two attacks and one support,
        // the support becomes "attack3".
        int place = 0;
        for (const auto* kind : {&unit.attackSkills, &unit.supportSkills})
            for (const UnitSkill& skill : *kind) skills["attack" + std::to_string(++place)] = skill.data;
    }
    showSkills(unit.userUnit ? "user" : "enemy", skills);
}

void CCardStatusView::buttonMystery() {
    // Works on the left unit. If there is none, or it is not a CBattleUserUnit, the cast gives
    // null and DoMystery is called with that.
    if (auto* battle = CBattleInnerManager::I())
        battle->mystery.DoMystery(dynamic_cast<CBattleUserUnit*>(left.unit.get()));
}

// --- two units ---

void CCardStatusView::ChangeStatusDouble(CBattleTeam*, Combatant* leftUnit, Combatant* rightUnit, bool, bool,
    const CTSkillData* leftSkill, const CTSkillData* rightSkill) {
    CCardStatusView* const panel = begin(false);
    if (!panel) return;
    // Either unit may be null here. This must precede the skills below, which it would clear.
    setSides(leftUnit, rightUnit);
    panel->follow_ = [panel] { followBoth(*panel); };
    // Nobody strikes back at a support.
    const auto isAnswered = [](const CTSkillData* skill) {
        return !skill || skill->type == SKILL_TYPE::ATTACK;
    };
    // Each skill is judged by the opposite one. If the left skill is a support, the right one is
    // dropped and its half shows dashes; the left one stays if the right had none or an attack.
    left.skill = isAnswered(rightSkill) ? leftSkill : nullptr;
    right.skill = isAnswered(leftSkill) ? rightSkill : nullptr;
    if (leftUnit) showSide(*panel, left);
    if (rightUnit) showSide(*panel, right);
    parts::show(panel->object(), "LeftStatus/detail", leftUnit);
    showForecast(*panel);
}

void CCardStatusView::calcUpdateSkillEffect() {
    // Works from the stored units and skills, so the figures follow changes in the units. With a
    // single unit it only writes the dashes.
    if (current_) showForecast(*current_);
}

void CCardStatusView::UpdateCharaStatus(CBattlerData* leftFighter, CBattlerData* rightFighter) {
    if (!current_) return;
    left.fighter = leftFighter;
    right.fighter = rightFighter;
    for (Side* side : {&left, &right}) {
        // The side takes over the unit of its fighter, so the icons match whoever is fighting.
        // When the fighter is null, the previous unit stays.
        if (side->fighter) side->unit = CBattleUnitBase::of(side->fighter->unitData);
        // Writes the hit points at once, without waiting for follow_.
        followFighter(*current_, *side);
    }
}

// --- the quest, when its battle begins ---

void CCardStatusView::FirstQuestInfo() {
    if (!current_) return;
    const Object* const info = current_->object().find("QuestInfo");
    // The quest part replaces the crest even when the data below is not found; its texts are then
    // left alone.
    parts::show(current_->object(), "QuestInfo", true);
    parts::show(current_->object(), "crest", false);
    const auto* const battle = CBattleInnerManager::I();
    const CActiveMapData* const map = battle ? battle->getActiveMapData() : nullptr;
    const CTBattleData* const quest = map ? CData::I()->getBattleData(map->id) : nullptr;
    // Each lookup depends on the one before, so a detail that is not null also proves that battle,
    // map and quest exist.
    const CTBattleDetail* const detail = quest ? battle->getBattleDetail() : nullptr;
    if (!info || !detail) return;
    constexpr const char* difficulties[] = {"", "Normal", "Hard", "Elite", "--"};
    parts::write(*info, "title", quest->name);
    parts::write(*info, "info", quest->info);
    // Difficulties outside the table go to its ends: 7 shows "--".
    parts::write(*info, "difficulty", difficulties[std::clamp(battle->getDifficulty(), 0, 4)]);
    if (const CTWinloseCondition* const win = CData::I()->getWinloseCondition(detail->win_condition))
        parts::write(*info, "win_condition", "勝利条件:" + win->name);
}
