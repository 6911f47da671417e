/*
 * Shows one unit with its picture, stats, skills and actions, and beside it, if wanted, the list
 * to pick another from. SetUnit and SelectCard put the unit into m_card and call rebuild, which
 * starts build afresh; the parts read m_card, so it must be set before. The id of a picked unit is
 * kept in CSave, from where lastShown finds it when the screen opens without a given card.
 */
#include "unit/CUnitModel.h"

#include "data/CData.h"
#include "data/Quest.h"
#include "data/Unit.h"
#include "shell/effects/TouchBlock.h"
#include "shell/overlay/CCommonAction.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/CInnerManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"
#include "unit/book/CPictureBookDetailStatus.h"
#include "unit/skills/CCardSkillUI.h"

#include <algorithm>

using Flag = FUNCTIONAL_TUTORIAL_FLAG;

namespace {

// The player's own units, then those that wait for their fragments.
ListItems allUnits(const std::string& word) {
    ListItems entries = ownUnits(word);
    for (const auto& card : CSave::I()->GetUnreleasedCardSortList(true))
        if (isFound(*card, word)) entries.push_back(card);
    return entries;
}

bool canAnyJoin() {
    return std::ranges::any_of(CSave::I()->GetUnreleasedCardSortList(true),
        [](const auto& card) { return CSave::I()->CanReleaseUnit(card.get()); });
}

// How many units the list has, of how many can join.
std::string countUnits(const ListItems& all) {
    int known = 0;
    for (const auto& [id, unit] : *CData::I()->getCharacterList()) known += unit->isInBook();
    return std::to_string(all.size()) + "/" + std::to_string(known);
}

// Tries the player's own card with the kept id, then the listed units, which include those not yet
// released, then the first own card, and last the first of the list. Null comes back only when
// there is no unit at all, so m_card can be null.
CUnitModel::Card lastShown() {
    const std::string id = CSave::I()->GetLastSelectedCardId();
    if (const auto own = CSave::I()->getCardData(id)) return own;
    const ListItems all = allUnits("");
    for (const ListItem& each : all)
        if (const auto card = each.as<CSaveCard>(); card->id == id) return card;
    const CSave::Cards own = CSave::I()->getSortedCardList();
    if (!own.empty()) return own.front();
    return all.empty() ? nullptr : all.front().as<CSaveCard>();
}

} // namespace

void CUnitModel::start() {
    CSceneManager::I()->ShowFunctionalTutorialHelp(Flag::REINFORCE, false);
}

// --- building ---

void CUnitModel::SetUnit(Card card, bool showsList, engine::Callback<void()> loadEndCallback) {
    m_card = card ? std::move(card) : lastShown();
    // Set before the rebuild, since build calls it at its end.
    loaded_ = std::move(loadEndCallback);
    COverlayManager::I()->SetSelected(m_card);
    UnitSelect->object().setActive(showsList);
    if (showsList) showList();
    rebuild();
}

void CUnitModel::rebuild() {
    // Without this, an older build would go on beside the new one and call loaded_ too early. Its
    // callback isn't lost: it stays in loaded_ for the new build.
    stopRoutines(); // of another unit
    run(build());
}

// A part a frame.
engine::Routine CUnitModel::build() {
    // Lives in the routine across its frames, until the last part is done.
    const TouchBlock block;
    // A copy of the card as it is when the build begins, so later changes to m_card don't reach
    // it.
    beforeCard = m_card ? m_card->GetClone() : nullptr;
    object().get<HoldToBuy>()->showBalance();
    for (const auto part : {&CUnitModel::showPicture, &CUnitModel::showStats, &CUnitModel::showSkills,
             &CUnitModel::showActions, &CUnitModel::showStepUp, &CUnitModel::showExtras}) {
        (this->*part)();
        co_await engine::nextFrame();
    }
    // Emptied as it is called, so that a later rebuild, such as after picking another unit,
    // doesn't report to the first caller again.
    std::exchange(loaded_, {})();
}

const CTCharacter* CUnitModel::unit() const {
    return m_card ? CData::I()->getCharacterData(m_card->tid) : nullptr;
}

bool CUnitModel::isMaxRarity() const {
    return unit() && unit()->rarity == unit()->max_rarity;
}

// --- the list ---

void CUnitModel::showList() {
    if (canAnyJoin()) CSceneManager::I()->ShowFunctionalTutorialHelp(Flag::UNIT_RELEASE, false);
    // An open list is only filled again; it keeps the callback it was given when it was shown.
    if (UnitSelect->isOpen()) return UnitSelect->fillAnew();
    UnitSelect->show({Listed::UNITS, unitNode, allUnits, countUnits, {}},
        then([this](const ListItem& item) { SelectCard(item.as<CSaveCard>()); }));
}

void CUnitModel::SelectCard(const Card& card) {
    // Picking the unit already shown would build the same page again, so it is passed by.
    if (!card || card == m_card) return;
    CSave::I()->SetLastSelectedCardId(card->id);
    COverlayManager::I()->SetSelected(card);
    m_card = card;
    UnitSelect->refresh();
    rebuild();
}

// --- other screens ---

void CUnitModel::ShowCharacterQuest() {
    const CTQuestData* const quest = CData::I()->GetQuestData(characterQuestId);
    if (!quest) return;
    CSave::I()->SetLastSelectedCardId(m_card->id); // whom the way back leads to
    CInnerManager::OpenScreen(
        "questMenu", sceneParams({{"questId", characterQuestId}, {"characterName", unit()->name}}));
}

void CUnitModel::showCharacterDetail() {
    // Without a card the page isn't even created.
    engine::Object* const page = m_card ? GetCharacterDetailObject() : nullptr;
    if (!page) return;
    page->get<CPictureBookDetailStatus>()->SetDetailData(m_card->tid, nullptr);
    // This screen is hidden beneath the page, and the callback brings it back.
    openFullPage(*page, then([this] { object().setActive(true); }));
    object().setActive(false);
}

void CUnitModel::ShowSkillLearning() {
    if (isFeeding()) return;
    CData::I()->LoadCharacterSkillData(then([this] {
        // The load can outlast the screen, so this is asked again before the dialog opens.
        if (!isRunning()) return;
        GetUnitSkillDesc()->get<CCardSkillUI>()->ShowSkillDetail(m_card, then([this] {
            if (!isAlive()) return;
            // Learning may have changed the card, so it is taken anew before the parts are drawn
            // from it.
            takeAnew(m_card);
            rebuild();
        }));
    }));
}

// Picks the id by number: 4 gives passive2, for example, and an unlisted number leaves "0". The
// level goes along only for 10, the mystery; the others pass 0.
void CUnitModel::ShowSKillDesc(int skillType) {
    if (!m_card) return;
    std::string id = "0";
    switch (skillType) {
    case 1: id = m_card->attackSkill; break;
    case 2: id = m_card->supportSkill; break;
    case 3: id = m_card->passive1; break;
    case 4: id = m_card->passive2; break;
    case 5: id = m_card->passive3; break;
    case 10: id = m_card->mystery; break;
    case 20: id = unit() ? unit()->all_mystery : "0"; break;
    }
    CSceneManager::I()->ShowSkillDescDialog(id, skillType == 10 ? m_card->mysteryLevel : 0);
}
