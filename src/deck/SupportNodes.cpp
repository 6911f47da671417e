/*
 * Lets the base class fill the list entry first, then sets the marks of the support deck over the
 * result. The selected entry gets no mark even if it is in the deck, and favourites are not shown
 * for units here.
 */
#include "deck/SupportNodes.h"

#include "shell/overlay/COverlayManager.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"

void CSupportCardNode::UpdateData(const ListItem& item) {
    CQuestCardNode::UpdateData(item);
    const auto card = item.as<CSaveCard>();
    if (!card) return;
    const bool isSelected = COverlayManager::I()->IsSelectedCard(card->id);
    parts::show(object(), "inDeck", !isSelected && CSave::I()->isInSupportDeck(card.get()));
    parts::show(object(), "favorite", false);
}

void CSupportEquipNode::UpdateData(const ListItem& item) {
    CEquipListNode::UpdateData(item);
    const auto piece = item.as<CSaveEquip>();
    if (!piece) return;
    const bool isSelected = COverlayManager::I()->IsSelectedEquip(piece->id);
    parts::show(object(), "isEquiped", !isSelected && CSave::I()->isInSupportDeck(piece.get()));
}
