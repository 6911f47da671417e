// One unit in full, to be read: its picture, stats, and skills to tap. For units that are not the player's
// own to change: those of a battle, and those that a gacha offers.
//
//     auto* details = COverlayManager::I()->showTemplateInModal(UnitDetailTemplate, {}, true, true);
//     details->get<CUnitDetail>()->setStatusAll(unit, 1);
#pragma once

#include "data/Enums.h"
#include "engine/Component.h"

#include <optional>
#include <string>

class Combatant;
struct CTCharacter;
struct CTSkillData;

class CUnitDetail : public engine::Component {
public:
    // As it stands in its battle. Defined there.
    void setStatusAll(const Combatant& unit);
    void setStatusAll(const CTCharacter& unit, int level);

    // By its place: 1 attack, 2 support, 3 to 5 passive, 10 mystery, 20 all-mystery.
    void ShowSKillDesc(int slot);
    void closeButton();

    static constexpr float STATUS_GAUGE_MAX_WIDTH = 167.5f;
    engine::Ref<engine::Object> character, Status;
    REFLECT(CUnitDetail, character, Status, ShowSKillDesc, closeButton)

private:
    struct Shown {
        std::string characterId, cId, name, resourceId;
        int level, hp, atk, def, mdef, luck;
        UNIT_RARITY rarity;
        Element element;
        EQUIP_TYPE weapon;
        std::optional<MOVE_TYPE> move;
    };
    void fill(Shown unit);
    void showPicture(const Shown& unit);
    void showSkills();

    int expnum = 0; // missing to the next level
    float rate = 0; // of the way there
    const CTSkillData *aSkill = nullptr, *sSkill = nullptr, *p1Skill = nullptr, *p2Skill = nullptr,
                      *p3Skill = nullptr, *mSkill = nullptr, *allmSkill = nullptr;
};
