/*
 * Turns a unit's record into what its grid node shows. Each UpdateData takes the record from the
 * item, works out the marks from the save and the overlay, and passes them to IconNode's draw;
 * without a record it returns and leaves the node's look as it was.
 */
#include "shell/lists/CardNodes.h"

#include "data/CData.h"
#include "data/Unit.h"
#include "shell/overlay/COverlayManager.h"
#include "state/CSave.h"

void CCardListNode::UpdateData(const ListItem& item) {
    const auto card = take<CSaveCard>(item);
    if (!card) return;
    const CSave& save = *CSave::I();
    const bool isSelected = COverlayManager::I()->IsSelectedCard(card->id);
    const auto unit = CData::I()->getCharacterDataWithStatus(card.get());
    // A selected unit never shows "inDeck" as well, even when it stands in the deck.
    draw(*card,
        {{"selected", isSelected}, {"inDeck", !isSelected && save.isInDeck(card->id)},
            {"favorite", save.IsFavoriteCard(card->id)}, {"sp_attack", save.IsSpAttackCard(card->tid)}},
        statusLine(*card, unit ? &*unit : nullptr));
}

void CCardListNode::showDetail() {
    COverlayManager::I()->listOwner().ShowCardDetail(m_Data.as<CSaveCard>());
}

namespace {

// Whether the player holds the fragments that make the unit one's own.
bool canBeReleased(const CTCharacter& unit) {
    // With a releaseNum of 30, 29 fragments give false and 30 give true. A missing row or a
    // releaseNum of 0 gives false however many are held.
    const CTCharacterEvolution* first = CData::I()->getCharacterEvolutionByDefault(unit.cId2);
    return first && first->releaseNum != 0 && CSave::I()->GetHasItemNum(unit.cId2) >= first->releaseNum;
}

} // namespace

void CSimpleCardNode::UpdateData(const ListItem& item) {
    const auto card = take<CSaveCard>(item);
    if (!card) return;
    const CSave& save = *CSave::I();
    const CTCharacter* unit = CData::I()->getCharacterData(card->tid);
    // The entry that empties a slot counts as owned, or it would be drawn grey.
    const bool isOwned = card->isReleased || card->tid == REMOVE;
    baseImage().color = isOwned ? engine::Color{} : engine::Color{0.4f, 0.4f, 0.4f};
    draw(*card,
        {{"selected", COverlayManager::I()->IsSelected(item)}, {"favorite", save.IsFavoriteCard(card->id)},
            {"upgrade", isOwned || !unit ? save.canUpgradeUnit(card->id) : canBeReleased(*unit)},
            {"sp_attack", save.IsSpAttackCard(card->tid)}});
}
