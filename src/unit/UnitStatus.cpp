// What the screen of a unit shows of it.
#include "data/CData.h"
#include "data/Parameter.h"
#include "data/Quest.h"
#include "data/Skill.h"
#include "data/Unit.h"
#include "engine/ui/Button.h"
#include "net/CResource.h"
#include "shell/character/CharacterImageController.h"
#include "shell/lists/RarityStar.h"
#include "shell/scenes/CInnerManager.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"
#include "unit/CUnitModel.h"
#include "unit/growth/StatusPage.h"

// Also serves a card without a known unit: the name becomes dashes, the pictures are cleared and
// the figure is hidden.
void CUnitModel::showPicture() {
    const CTCharacter* const shown = unit();
    const CResource& resource = *CResource::I();
    parts::write(object(), "ribbon/name", shown ? shown->name : "--");
    parts::setPicture(object(), "ribbon/Rare", shown ? resource.getRaritySprite(shown->Rarity2()) : nullptr);
    parts::setPicture(object(), "ribbon/element",
        shown ? resource.getElemnetSprite(shown->element, shown->weapon) : nullptr);
    // placeIn adds a new row of stars, so the old one has to go first, also when no unit follows.
    object().find("ribbon/RareStar")->destroyChildren();
    character->setActive(shown);
    if (!shown) return;
    RarityStar::placeIn(*object().find("ribbon/RareStar")).SetRarity(shown->id);
    character->get<CharacterImageController>()->setResource(shown->resourceId, CHARA_FACE::NORMAL);
    character->setPosition(CharacterImageController::centred(shown->resourceId));
}

// The stats come with the card's growth worked in. If the lookup yields nothing, a default
// CTCharacter is drawn, so no values of the previous unit stay behind.
void CUnitModel::showStats() {
    const CData& data = *CData::I();
    const CTCharacter stats = data.getCharacterDataWithStatus(m_card.get()).value_or(CTCharacter{});
    const int level = m_card ? m_card->level : 0, maxLevel = m_card ? m_card->maxLevel : 0;
    showStatus(*Status,
        {level, maxLevel, data.getNeedExpNextLevel(m_card.get()), data.getCharacterExpProgress(m_card.get())},
        stats, STATUS_GAUGE_MAX_WIDTH);
}

void CUnitModel::showSkills() {
    // card is a reference, either to the player's record or to none, which therefore has to be
    // declared before it and live as long.
    const CSaveCard none, &card = m_card ? *m_card : none;
    for (const auto& [part, id] :
        {std::pair<std::string, std::string>{"Attack", card.attackSkill}, {"Support", card.supportSkill},
            {"Passive1", card.passive1}, {"Passive2", card.passive2}, {"Passive3", card.passive3},
            {"Mystery", card.mystery}, {"AllMystery", unit() ? unit()->all_mystery : "0"}}) {
        // Each part names a node under Skill in the Status panel. All but the last id come from
        // the card; AllMystery belongs to the unit and is "0" without one.
        const CTSkillData* const skill = CData::I()->getSkillData(id);
        parts::setPicture(
            *Status, "Skill/" + part + "/icon", CResource::I()->getSkillIcon(skill, CResource::normal));
    }
}

// --- what makes it grow ---

void CUnitModel::showButton(const char* name, bool isShown, bool isUsable, bool isMarked) {
    // The name must be that of a child of Actions, as the result is used unchecked. The upgrade
    // mark needs isUsable as well, so a button that can't be pressed never invites a tap.
    engine::Object& button = *Actions->find(name);
    button.setActive(isShown);
    button.get<engine::Button>()->setInteractable(isUsable);
    parts::show(button, "upgrade", isUsable && isMarked);
}

// How many the player has, and of how many that are needed; 0 for what can't grow further.
void CUnitModel::showFragments(const char* name, int needed) {
    // With 12 held and 30 needed it writes 12/30; with 0 needed just 12.
    const engine::Object& button = *Actions->find(name);
    const std::string fragment = unit() ? unit()->fragmentId : "";
    parts::setPicture(button, "fragment", CResource::I()->getItemIcon(fragment, CResource::normal));
    const std::string held = std::to_string(CSave::I()->GetHasItemNum(fragment));
    parts::write(button, "num", needed > 0 ? held + "/" + std::to_string(needed) : held);
}

void CUnitModel::showActions() {
    const CSave& save = *CSave::I();
    const bool isOwned = m_card && m_card->isReleased,
               isUnlocked = save.IsFunctionReleased(LIMITED_FUNCTION::MYSTERY);
    // Mastering needs an owned unit below its highest mystery level, a table row for the present
    // level and a skill to raise. If one of these is lacking, the button is usable only as long as
    // the function is locked.
    const bool canMaster =
        isOwned && unit() && m_card->mysteryLevel < unit()->max_mystery_level &&
        CData::I()->GetMysteryMastery(unit()->mystery_exp_table_id, m_card->mysteryLevel) &&
        CData::I()->getSkillData(m_card->mystery);
    showButton("Reinforce", true, isOwned, false);
    showButton("Skill", true, isOwned, save.CanMasterSkill(m_card.get()));
    // While it is locked, a tap tells how to unlock it.
    showButton("Mystery", true, canMaster || !isUnlocked, save.CanLevelUpMystery(m_card.get()));
    parts::show(*Actions, "Mystery/Lock", !isUnlocked);
    // At the highest level 0 is passed on, so the button shows the held fragments without a
    // target.
    const bool isHighest = m_card && m_card->mysteryLevel >= CData::I()->GetMaxMysteryLevel(m_card.get());
    showFragments("Mystery", isHighest ? 0 : CData::I()->GetNeedExpNextMysteryLevel(m_card.get()));
}

// One of three, in the same place: a unit is released, then it evolves, and then its luck rises.
void CUnitModel::showStepUp() {
    const CSave& save = *CSave::I();
    const CTCharacter* const shown = unit();
    // isReady marks both Evolution and LuckUp. It can be shared because next is null at the last
    // rarity, where LuckUp takes over, so the two are not shown together.
    const bool isOwned = m_card && m_card->isReleased, isReady = save.CanEvolutionOrLuck(m_card.get());
    const std::string family = shown ? shown->cId2 : "";

    const CTCharacterEvolution* const next =
        shown && !isMaxRarity() ? CData::I()->getCharacterEvolution(family, shown->rarity) : nullptr;
    // Usable even with too few fragments: the tap opens the popup with the cost, and readiness
    // only decides the mark.
    showButton("Evolution", isOwned && next, true, isReady);
    showFragments("Evolution", next ? next->num : 0);

    // The release cost stands in the family's default evolution row. No row gives 0, which hides
    // the target.
    const CTCharacterEvolution* const first = CData::I()->getCharacterEvolutionByDefault(family);
    showButton("Release", m_card && !isOwned, true, save.CanReleaseUnit(m_card.get()));
    showFragments("Release", first ? first->releaseNum : 0);

    // The same limit as in askForLuck: with luck 90 and max_luck 99, 9 added is the end, and the
    // button stays visible but locked.
    const bool isLuckiest = shown && m_card->additionalLuck >= shown->max_luck - shown->luck;
    showButton("LuckUp", isOwned && isMaxRarity(), !isLuckiest, isReady);
    showFragments("LuckUp", shown && !isLuckiest ? luckPrice(shown->max_rarity).value_or(0) : 0);
}

void CUnitModel::showExtras() {
    const bool isOwned = m_card && m_card->isReleased;
    object().find("favorite")->get<engine::Button>()->setInteractable(isOwned);
    parts::show(object(), "favorite/on", isOwned && CSave::I()->IsFavoriteCard(m_card->id));
    // This mark sits on the handle of the list and speaks for the player's units as a whole, not
    // for the one shown.
    parts::show(*UnitSelect->panel, "handle/upgrade", CSave::I()->canUpgradeUnit());

    // Set back first, or the quest of the unit shown before would stay. The "0" also serves as the
    // mark for none found, so the first matching quest wins and later ones are passed over.
    characterQuestId = "0";
    if (isOwned && unit())
        for (const auto& quest : CData::I()->GetQuestData(QUEST_TYPE::CHARACTER, -1))
            if (quest->value1 == unit()->cId2 && characterQuestId == "0") characterQuestId = quest->id;
    // There may be no inner manager; then the player is not in the quest menu and the way to the
    // quest stays open.
    const CInnerManager* const menu = CInnerManager::I();
    const bool isThere = menu && menu->GetCurrentSceneName() == "questMenu"; // which leads to no second one
    auto& toQuest = *object().find("characterQuest")->get<engine::Button>();
    toQuest.setInteractable(characterQuestId != "0" && !isThere);
}
