/*
 * Writes units into the named parts of a deck's views: icons from CResource, values with the bonus
 * of the equipment, and the skill of a leader. The functions keep no state of their own. A view
 * may have shown another unit before, so the empty case is written out as well.
 */
#include "deck/UnitView.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "data/Skill.h"
#include "data/TableTexts.h"
#include "data/Unit.h"
#include "engine/draw/Image.h"
#include "net/CResource.h"
#include "toolkit/Parts.h"

void showUnitIcon(const engine::Object& place, std::string_view unitId, const engine::SpritePtr& empty) {
    engine::Image& image = *place.get<engine::Image>();
    // Called before the id is looked at, so that the loader hears of the change without a unit
    // too. The next line then prefers `empty` to what it returned.
    const engine::SpritePtr icon = CResource::I()->getCharaIconSpriteAsync(unitId, &image);
    image.sprite = unitId.empty() ? empty : icon;
}

engine::SpritePtr wornIcon(std::string_view equipId, EQUIP_TYPE weapon) {
    CResource& resource = *CResource::I();
    return CData::I()->getEquipData(equipId) ? resource.getEquipIconSprite(equipId, CResource::min)
                                             : resource.getEquipIconSpriteDefault(weapon, CResource::min);
}

std::string withBonus(int value, int bonus) {
    // The bonus stands beside the value and is not added to it. A negative number brings its own
    // minus, so 480 and -20 give 480 with (-20) behind, and a bonus of 0 adds no text.
    std::string text = std::to_string(value);
    if (bonus > 0) text += "<color=#F7D358>(+" + std::to_string(bonus) + ")</color>";
    if (bonus < 0) text += "<color=#FE2E2E>(" + std::to_string(bonus) + ")</color>";
    return text;
}

void showStats(
    const engine::Object& stats, const CTCharacter& unit, const std::optional<CTEquip>& equipment) {
    // A default CTEquip stands in for none, so the lines below need no second case.
    const CTEquip bonus = equipment.value_or(CTEquip());
    parts::write(stats, "hp", withBonus(unit.hp, bonus.hp));
    parts::write(stats, "atk", withBonus(unit.atk, bonus.atk));
    parts::write(stats, "def", withBonus(unit.def, bonus.def));
    parts::write(stats, "mdef", withBonus(unit.mdef, bonus.mdef));
}

void showSupportSlot(const engine::Object& slot, const std::optional<CTCharacter>& unit,
    const std::string& level, const std::optional<CTEquip>& equipment) {
    for (const char* part : {"character", "equip", "Lv", "HP", "Attack", "Defence", "MDefence"})
        parts::show(slot, part, unit.has_value());
    parts::show(slot, "empty", !unit);
    const engine::SpritePtr placeholder = CResource::I()->getCharaIconDammySprite();
    // Comes before the return, so that an emptied slot gets its placeholder. The slot must have a
    // part "character".
    showUnitIcon(*slot.find("character"), unit ? unit->id : "", placeholder);
    if (!unit) return;

    const CTEquip bonus = equipment.value_or(CTEquip());
    parts::setPicture(slot, "equip", wornIcon(bonus.id, unit->weapon));
    parts::write(slot, "Lv", level);
    parts::write(slot, "HP/value", withBonus(unit->hp, bonus.hp));
    parts::write(slot, "Attack/value", withBonus(unit->atk, bonus.atk));
    parts::write(slot, "Defence/value", withBonus(unit->def, bonus.def));
    parts::write(slot, "MDefence/value", withBonus(unit->mdef, bonus.mdef));
}

void showDeckSkill(const engine::Object& line, const CTSkillData* skill) {
    for (const char* part : {"name", "desc", "type"}) parts::show(line, part, skill != nullptr);
    // The icon is not among the parts that are hidden above, so it is set without a skill too, and
    // getSkillIcon() is then given null.
    parts::setPicture(line, "icon", CResource::I()->getSkillIcon(skill, CResource::normal));
    if (!skill) return;
    parts::write(line, "name", skill->name);
    parts::write(line, "desc", withLineBreaks(skill->desc));
    // Only ALL_MYSTERY is written as an attack skill; every other type is written as a support
    // skill.
    parts::write(line, "type", skill->type == SKILL_TYPE::ALL_MYSTERY ? "アタックスキル" : "サポートスキル");
}
