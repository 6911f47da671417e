#include "deck/SlotPicker.h"

#include "data/CData.h"
#include "data/Unit.h"
#include "shell/dialogs/CCardStatusView.h"
#include "shell/lists/IconNode.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"

void SlotPicker::chooseUnit(const DeckSlot& slot, const std::shared_ptr<CSaveCard>& guest) {
    if (list().isOpen()) return;
    const auto card = slot.unit();
    COverlayManager::I()->SetSelectedCardId(card ? card->id : "0");
    enter(slot);
    list().openUnits(then([this](const ListItem& item) { SelectCard(item); }), guest);
    CCardStatusView::ChangeStatus(card.get());
}

void SlotPicker::chooseEquipment(const DeckSlot& slot) {
    const auto card = slot.unit();
    const CTCharacter* const unit = card ? CData::I()->getCharacterData(card->tid) : nullptr;
    if (!unit || list().isOpen()) return;
    const auto piece = CSave::I()->getCardEquip(slot.deck, slot.type, slot.slot);
    COverlayManager::I()->SetSelectedEquipId(piece ? piece->id : "0");
    enter(slot);
    list().openEquipment(*unit, then([this](const ListItem& item) { SelectEquip(item); }));
    CCardStatusView::ChangeStatus(piece.get());
}

void SlotPicker::enter(const DeckSlot& slot) {
    slot_ = slot;
    COverlayManager& overlay = *COverlayManager::I();
    overlay.SetShowingDeckType(slot.type);
    overlay.SetListOwner(this);
    overlay.showHeader(COverlayManager::BATLE_STATUS, true);
    CGlobalNavigation::I()->StackCallback(then([this] { leave(); }));
}

void SlotPicker::leave() {
    slot_.reset();
    list().close();
    COverlayManager::I()->showHeader(COverlayManager::HOME, true);
    closed();
}

// The screen may be left while the list is open.
void SlotPicker::destroyed() {
    COverlayManager* const overlay = COverlayManager::I();
    if (slot_ && overlay && overlay->Header) overlay->showHeader(COverlayManager::HOME, true);
}

// --- choices; what is tapped while the list slides out is passed by ---

void SlotPicker::SelectCard(const ListItem& item) {
    const auto card = item.as<CSaveCard>();
    if (!card || !slot_) return;
    const bool isRemoved = card->id == IconNode::REMOVE;
    COverlayManager::I()->SetSelectedCardId(isRemoved ? "0" : card->id);
    if (!isRemoved) CCardStatusView::ChangeStatus(card.get());
    slot_->place(card->id);
    tellChange();
}

void SlotPicker::SelectEquip(const ListItem& item) {
    const auto piece = item.as<CSaveEquip>();
    if (!piece || !slot_) return;
    const bool isRemoved = piece->id == IconNode::REMOVE;
    COverlayManager::I()->SetSelectedEquipId(isRemoved ? "0" : piece->id);
    if (!isRemoved) CCardStatusView::ChangeStatus(piece.get());
    if (!asksBeforeTaking || !slot_->isWornByAnother(piece->id)) return equip(*slot_, piece->id);
    CSceneManager::I()->showSelectDialog("装備確認",
        "他のキャラクターが装備しています\r\n外して装備しますか？",
        then([this, slot = *slot_, id = piece->id](int dialog) {
            equip(slot, id);
            CSceneManager::I()->hideSelectDialog(dialog);
        }),
        {});
}

void SlotPicker::equip(const DeckSlot& slot, const std::string& equipId) {
    slot.equip(equipId);
    tellChange();
}

void SlotPicker::tellChange() {
    changed();
    list().refresh();
}
