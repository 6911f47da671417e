/*
 * Fills the equipment nodes. Both UpdateData methods take the record from the item, ask the save,
 * the overlay and the list's owner about it, and hand marks and text to IconNode's draw. The owner
 * is asked anew on each update, so a changed selection shows once the list is updated.
 */
#include "shell/lists/EquipNodes.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "shell/overlay/COverlayManager.h"
#include "state/InUse.h"
#include "toolkit/touch/LButton.h"

void EquipNode::showDetail() {
    COverlayManager::I()->listOwner().ShowEquipDetail(m_Data.as<CSaveEquip>());
}

void CEquipListNode::UpdateData(const ListItem& item) {
    const auto piece = take<CSaveEquip>(item);
    if (!piece) return;
    const CSave& save = *CSave::I();
    const COverlayManager& overlay = *COverlayManager::I();
    const DECK_TYPE deck = overlay.GetShowingDeckType();
    const bool isSelected = overlay.IsSelectedEquip(piece->id);
    // A frame number of 0 or more means that the active deck of the shown type wears the piece.
    const bool isWorn = save.getEquipFrameNum(piece->id, deck, save.GetActiveDeckIndex(deck)) >= 0;
    const auto equip = CData::I()->getEquipDataWithStatus(piece.get());
    // The entry that empties a slot can be tapped without asking the owner.
    object().get<Vel::LButton>()->setInteractable(
        piece->id == REMOVE || overlay.listOwner().canChoose(*piece));
    draw(*piece, {{"selected", isSelected}, {"isEquiped", isWorn && !isSelected}},
        statusLine(*piece, equip ? &*equip : nullptr));
}

void CSimpleEquipNode::UpdateData(const ListItem& item) {
    const auto piece = take<CSaveEquip>(item);
    if (!piece) return;
    const COverlayManager& overlay = *COverlayManager::I();
    const IListOwner& owner = overlay.listOwner();
    using enum IListOwner::SELL_MODE;
    // In LIST mode neither "selected" nor "selected2" is seen: the first needs SELL, the second
    // NONE.
    const bool isSelling = owner.sellMode() == SELL;
    const bool isWorn = isSelling && isInUse(*piece);
    // A worn piece is not greyed even if locked, as its "isEquiped" mark is shown instead.
    const bool isKept = isSelling && !isWorn && piece->locked;
    baseImage().color = isKept ? engine::Color{0.5f, 0.5f, 0.5f} : engine::Color{};
    draw(*piece,
        {{"locked", piece->locked}, {"isEquiped", isWorn},
            {"selected", isSelling && owner.isInSellList(*piece)},
            {"selected2", owner.sellMode() == NONE && overlay.IsSelected(item)}},
        "Lv." + std::to_string(CData::I()->getEquipLevel(piece.get())));
}
