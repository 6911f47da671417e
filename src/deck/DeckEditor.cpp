#include "deck/DeckEditor.h"

#include "battle/view/CCardStatusView.h"
#include "data/CData.h"
#include "data/Unit.h"
#include "deck/CDeckFrames.h"
#include "shell/lists/IconNode.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"

void DeckEditor::open(DECK_TYPE type) {
    type_ = type;
    COverlayManager::I()->SetShowingDeckType(type);
    COverlayManager::I()->SetListOwner(this);
    pager->open(DeckTemplate, type, then([type](engine::Object& page, int index) {
        auto& deck = *page.get<CDeckFrames>();
        deck.Initialize(index, type);
        deck.UpdateInSave();
    }));
}

void DeckEditor::turn(int step) {
    pager->turn(step, {});
}

// The list shows which units are in the deck.
void DeckEditor::redraw() {
    pager->redraw();
    pickList().refresh();
}

void DeckEditor::DismissDeck() {
    CSave::I()->DismissDeck(pager->index(), type_);
    redraw();
}

// --- choosing from a list ---

void DeckEditor::SelectUnitFrame(int index) {
    if (pickList().isOpen()) return;
    const auto card = slot(index).unit();
    COverlayManager::I()->SetSelectedCardId(card ? card->id : "0");
    pickList().openUnits(then([this](const ListItem& item) { SelectCard(item); }));
    enterList(index);
    CCardStatusView::ChangeStatus(card.get());
}

void DeckEditor::SelectEquipFrame(int index) {
    const auto card = slot(index).unit();
    const CTCharacter* const unit = card ? CData::I()->getCharacterData(card->tid) : nullptr;
    if (!unit || pickList().isOpen()) return;
    const auto piece = CSave::I()->getCardEquip(pager->index(), type_, index);
    COverlayManager::I()->SetSelectedEquipId(piece ? piece->id : "0");
    pickList().openEquipment(*unit, then([this](const ListItem& item) { SelectEquip(item); }));
    enterList(index);
    CCardStatusView::ChangeStatus(piece.get());
}

void DeckEditor::enterList(int index) {
    selectedSlot_ = index;
    COverlayManager::I()->showHeader(COverlayManager::BATLE_STATUS, true);
    CGlobalNavigation::I()->StackCallback(then([this] { leaveList(); }));
}

void DeckEditor::leaveList() {
    selectedSlot_.reset();
    pickList().close();
    COverlayManager::I()->showHeader(COverlayManager::HOME, true);
}

// Entries that are tapped while the list slides out are passed by.
void DeckEditor::SelectCard(const ListItem& item) {
    const auto card = item.as<CSaveCard>();
    if (!card || !selectedSlot_) return;
    const bool isRemoved = card->id == IconNode::REMOVE;
    COverlayManager::I()->SetSelectedCardId(isRemoved ? "0" : card->id);
    if (!isRemoved) CCardStatusView::ChangeStatus(card.get());
    slot(*selectedSlot_).place(card->id);
    redraw();
}

void DeckEditor::SelectEquip(const ListItem& item) {
    const auto piece = item.as<CSaveEquip>();
    if (!piece || !selectedSlot_) return;
    const bool isRemoved = piece->id == IconNode::REMOVE;
    COverlayManager::I()->SetSelectedEquipId(isRemoved ? "0" : piece->id);
    if (!isRemoved) CCardStatusView::ChangeStatus(piece.get());
    const DeckSlot chosen = slot(*selectedSlot_);
    if (chosen.isWornByAnother(piece->id)) return askToTake(chosen, piece->id);
    chosen.equip(piece->id);
    redraw();
}

void DeckEditor::askToTake(const DeckSlot& slot, const std::string& equipId) {
    CSceneManager::I()->showSelectDialog("装備確認",
        "他のキャラクターが装備しています\r\n外して装備しますか？", then([this, slot, equipId](int dialog) {
            slot.equip(equipId);
            redraw();
            CSceneManager::I()->hideSelectDialog(dialog);
        }),
        {});
}
