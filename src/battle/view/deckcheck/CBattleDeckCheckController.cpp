/*
 * Fills the deck check from the two teams of the running battle, once, in start(). It asks for the
 * icons of all units first, then writes the three skill rows, the player's fixed places and a
 * scrolling grid of enemies. Each entry fills itself through its own setData(). Both buttons hand
 * over to another part of the battle and destroy this object.
 */
#include "battle/view/deckcheck/CBattleDeckCheckController.h"

#include "battle/CBattleInnerManager.h"
#include "battle/rules/CBattleTeam.h"
#include "battle/view/deckcheck/CBattleDeckCheckEnemyUnit.h"
#include "battle/view/deckcheck/CBattleDeckCheckSkill.h"
#include "battle/view/deckcheck/CBattleDeckCheckUserUnit.h"
#include "data/CData.h"
#include "data/Unit.h"
#include "engine/ui/Button.h"
#include "net/CResource.h"

using engine::Object;

namespace {

constexpr int COLUMNS = 5, SUPPORTER_PLACE = 5;
constexpr float COLUMN = 120, ROW = 170;

// Null is passed through, so a team without a leader or supporter ends up with null skills, which
// showSkill() accepts.
const CTCharacter* recordOf(const Combatant* unit) {
    return unit ? CData::I()->getCharacterData(unit->characterId) : nullptr;
}

} // namespace

void CBattleDeckCheckController::start() {
    if (!CBattleInnerManager::I()) return; // the template was opened by itself, with --view
    const CBattleInnerManager& battle = *CBattleInnerManager::I();
    const CBattleTeam &own = battle.m_UserTeam, &enemies = battle.m_EnemyTeam;
    object().find("frame/heal")->get<engine::Button>()->setInteractable(!battle.isArena());

    std::vector<std::string> icons;
    for (const CBattleTeam* team : {&own, &enemies})
        for (const Combatant* unit : team->units) icons.push_back(unit->resourceId);
    // This comes before the entries are filled, because each of them fetches its icon by the same
    // resourceId.
    CResource::I()->loadFloatCharaIcon(icons);

    const CTCharacter *const leader = recordOf(own.leaderUnit), *const supporter = recordOf(own.friendUnit);
    const CData& data = *CData::I();
    showSkill("leaderskill", leader ? data.getSkillData(leader->leader) : nullptr);
    showSkill("allmystery", leader ? data.getSkillData(leader->all_mystery) : nullptr);
    // The supporter contributes its own leader skill.
    showSkill("friendskill", supporter ? data.getSkillData(supporter->leader) : nullptr);
    showUserUnits(own);
    showEnemies(enemies);
}

void CBattleDeckCheckController::showSkill(const char* row, const CTSkillData* skill) {
    object().find(std::string("frame/deck/") + row)->get<CBattleDeckCheckSkill>()->setData(skill);
}

void CBattleDeckCheckController::showUserUnits(const CBattleTeam& team) {
    int place = 0;
    for (Combatant* unit : team.units) {
        // Three units and a supporter fill unit1, unit2, unit3 and unit5, and unit4 is not
        // touched. The supporter has to come last in the team, as a unit after it would count on
        // to 6.
        place = unit->supportUnit ? SUPPORTER_PLACE : place + 1;
        Object* const entry = object().find("frame/deck/unit" + std::to_string(place));
        if (!entry) continue;
        entry->setActive(true);
        entry->get<CBattleDeckCheckUserUnit>()->setData(CBattleUnitBase::of(unit));
    }
}

void CBattleDeckCheckController::showEnemies(const CBattleTeam& team) {
    Object& content = *object().find("frame/enemys/Scroll View/Viewport/Content");
    int place = 0;
    for (Combatant* unit : team.units) {
        // Enemy 7 in the list (place 6) stands in column 1 of row 1, counted from 0: x is 1.5 *
        // 120 = 180 and y is 1.5 * -170 = -255.
        const engine::Vec3 middle{
            (float(place % COLUMNS) + 0.5f) * COLUMN, (float(place / COLUMNS) + 0.5f) * -ROW, 0};
        if (Object* entry = enemyTemplate.make(content.find("ContentParent"), middle, true))
            entry->get<CBattleDeckCheckEnemyUnit>()->setData(CBattleUnitBase::of(unit));
        ++place;
    }
    // Rows are rounded up, so that a last row that is not full can be scrolled to: 7 enemies need
    // (7 + 4) / 5 = 2 rows, a height of 340. No enemies give 0.
    content.setSize({content.size().x, float((place + COLUMNS - 1) / COLUMNS) * ROW});
}

// Leaves by way of the healing popup, without telling the menu as buttonClose() does.
void CBattleDeckCheckController::buttonHeal() {
    CBattleInnerManager::I()->continueHeal.showContinueHealPopup();
    object().destroy();
}

void CBattleDeckCheckController::buttonClose() {
    CBattleInnerManager::I()->menu.hideDeckCheck();
    object().destroy();
}
