/*
 * Fills a window with one unit's numbers, picture and skill icons. The setStatusAll for a
 * CTCharacter looks up experience and skills, stores them in fields, and hands a flat Shown to
 * fill, which writes everything out. fill reads expnum, rate and the skill pointers, so they have
 * to be set before it runs. ShowSKillDesc reads the same pointers later, on a tap, so they must
 * stay valid as long as the window is open.
 */
#include "shell/dialogs/CUnitDetail.h"

#include "data/CData.h"
#include "data/Skill.h"
#include "data/Unit.h"
#include "net/CResource.h"
#include "shell/character/CharacterImageController.h"
#include "shell/lists/RarityStar.h"
#include "shell/scenes/CSceneManager.h"
#include "toolkit/Parts.h"

#include <algorithm>

void CUnitDetail::setStatusAll(const CTCharacter& unit, int level) {
    const CData& data = *CData::I();
    expnum = data.getNeedExpNextLevelFull(level, unit.id);
    rate = 0;
    aSkill = data.getSkillData(unit.attack);
    sSkill = data.getSkillData(unit.support);
    // No passive skills are taken from a CTCharacter. Clearing the three keeps a second call on
    // the same window from showing those of the unit before.
    p1Skill = p2Skill = p3Skill = nullptr;
    mSkill = data.getSkillData(unit.mystery);
    allmSkill = data.getSkillData(unit.all_mystery);
    fill({unit.id, unit.cId, unit.name, unit.resourceId, level, unit.hp, unit.atk, unit.def, unit.mdef,
        unit.luck, unit.Rarity2(), unit.element, unit.weapon, unit.move});
}

void CUnitDetail::fill(Shown unit) {
    const CData& data = *CData::I();
    // An underscore in cId means no level limit: the level is then written alone, as "12" instead
    // of "12/80", and the gauge is left untouched.
    const bool hasLimit = unit.cId.find('_') == std::string::npos; // enemies have none
    const int limit = hasLimit ? data.getCharacterMaxLevel(unit.characterId) : 0;
    // Without a limit this compares with 0, so a unit of level 1 or higher does not count as fully
    // grown.
    const bool isFullyGrown = unit.level == limit;
    const CTCharacter* const record = isFullyGrown ? data.getCharacterData(unit.characterId) : nullptr;
    // At the limit the given stats, luck included, give way to those for max_level and max_luck,
    // and nothing is missing to a next level. If no record is found, the given values stay.
    if (record) {
        // As the picture book shows it.
        const auto best =
            data.getCharacterDataForPicturebook(record->id, record->max_level, record->max_luck);
        unit.hp = best->hp;
        unit.atk = best->atk;
        unit.def = best->def;
        unit.mdef = best->mdef;
        unit.luck = best->luck;
        expnum = 0;
    }

    // Without a character object the rarity, element and move type pictures are skipped too, since
    // showPicture sets them all.
    if (character) showPicture(unit);
    showSkills();
    parts::write(object(), "ribbon/name", unit.name);
    parts::write(*Status, "Lv/Text",
        std::to_string(unit.level) + (hasLimit ? "/" + std::to_string(limit) : std::string()));
    for (const auto& [part, value] :
        {std::pair("HP/Base", unit.hp), {"Attack/Base", unit.atk}, {"Defense/Base", unit.def},
            {"MagicDefense/Base", unit.mdef}, {"Luck/Base", unit.luck}, {"EXP/Title/Text", expnum}})
        parts::write(*Status, part, std::to_string(value));
    // A rate of 0.4 gives a bar 67 wide out of 167.5, and a rate above 1 is cut to the full width.
    if (hasLimit && !isFullyGrown)
        parts::setWidth(*Status, "EXP/Gauge/bar", std::min(1.f, rate) * STATUS_GAUGE_MAX_WIDTH);
}

void CUnitDetail::showPicture(const Shown& unit) {
    const CResource& resource = *CResource::I();
    parts::setPicture(object(), "ribbon/Rare", resource.getRaritySprite(unit.rarity));
    parts::setPicture(object(), "ribbon/element", resource.getElemnetSprite(unit.element, unit.weapon));
    parts::setPicture(object(), "ribbon/movetype",
        unit.move ? resource.getMoveTypeIconSprite(unit.element, *unit.move) : nullptr);
    RarityStar::placeIn(*object().find("ribbon/RareStar")).SetRarity(unit.characterId);

    character->get<CharacterImageController>()->setResource(unit.resourceId, CHARA_FACE::NORMAL);
    character->setPosition(CharacterImageController::centred(unit.resourceId));
    character->setActive(true);
}

void CUnitDetail::showSkills() {
    for (const auto& [part, skill] : {std::pair("Attack", aSkill), {"Support", sSkill}, {"Passive1", p1Skill},
             {"Passive2", p2Skill}, {"Passive3", p3Skill}, {"Mystery", mSkill}, {"AllMystery", allmSkill}})
        parts::setPicture(*Status, "Skill/" + std::string(part) + "/icon",
            CResource::I()->getSkillIcon(skill, CResource::normal));
}

// A known slot without a skill does nothing, while an unknown slot still opens the dialog, with
// the id "0".
void CUnitDetail::ShowSKillDesc(int slot) {
    const CTSkillData* skill = nullptr;
    switch (slot) {
    case 1: skill = aSkill; break;
    case 2: skill = sSkill; break;
    case 3: skill = p1Skill; break;
    case 4: skill = p2Skill; break;
    case 5: skill = p3Skill; break;
    case 10: skill = mSkill; break;
    case 20: skill = allmSkill; break;
    default: return CSceneManager::I()->ShowSkillDescDialog("0", 0);
    }
    if (skill) CSceneManager::I()->ShowSkillDescDialog(skill->id, 0);
}

void CUnitDetail::closeButton() {
    object().destroyLater();
}
