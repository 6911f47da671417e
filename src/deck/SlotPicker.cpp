#include "deck/SlotPicker.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "data/Unit.h"
#include "shell/dialogs/CCardStatusView.h"
#include "shell/lists/IconNode.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"

namespace {

template <class Record>
std::shared_ptr<Record> removeEntry() {
    auto entry = std::make_shared<Record>();
    entry->id = entry->tid = IconNode::REMOVE;
    return entry;
}

ListItems units(const std::string& word) {
    ListItems entries = ownUnits(word);
    entries.insert(entries.begin(), removeEntry<CSaveCard>());
    return entries;
}

ListItems equipmentFor(const CTCharacter& wearer, const std::string& word) {
    ListItems entries{removeEntry<CSaveEquip>()};
    for (const ListItem& piece : ownEquipment(word)) {
        const CTEquip* const equip = CData::I()->getEquipData(piece.as<CSaveEquip>()->tid);
        if (equip && equip->type == wearer.weapon) entries.push_back(piece);
    }
    return entries;
}

// The tutorial offers a single piece, of any kind.
ListItems firstPiece() {
    ListItems entries{removeEntry<CSaveEquip>()};
    const ListItems pieces = ownEquipment("");
    if (!pieces.empty()) entries.push_back(pieces.front());
    return entries;
}

std::string countOf(int owned, const ListItems& all) {
    return std::to_string(owned) + "(" + std::to_string(all.size() - 1) + ")";
}

} // namespace

void SlotPicker::chooseUnit(const DeckSlot& slot, const std::shared_ptr<CSaveCard>& guest) {
    if (list().isOpen()) return;
    const auto card = slot.unit();
    COverlayManager::I()->SetSelectedCardId(card ? card->id : "0");
    enter(slot);
    PickListPanel::Content content{
        Listed::UNITS, unitNode, units, [guest](const ListItems& all) {
            const bool hasGuest = guest && all.size() > 1 && all[1] == guest; // whom nobody owns
            return hasGuest ? std::to_string(all.size() - 1) : countOf(CSave::I()->GetCardCount(), all);
        }};
    if (guest) {
        content.opening = units("");
        content.opening.insert(content.opening.begin() + 1, guest);
    }
    list().slideUp(std::move(content), then([this](const ListItem& item) { SelectCard(item); }));
    CCardStatusView::ChangeStatus(card.get());
}

void SlotPicker::chooseEquipment(const DeckSlot& slot) {
    const auto card = slot.unit();
    const CTCharacter* const wearer = card ? CData::I()->getCharacterData(card->tid) : nullptr;
    if (!wearer || list().isOpen()) return;
    wearer_ = wearer;
    const auto piece = CSave::I()->getCardEquip(slot.deck, slot.type, slot.slot);
    COverlayManager::I()->SetSelectedEquipId(piece ? piece->id : "0");
    enter(slot);
    PickListPanel::Content content{Listed::EQUIPMENT, equipNode,
        [wearer](const std::string& word) { return equipmentFor(*wearer, word); },
        [](const ListItems& all) { return countOf(CSave::I()->GetEquipCount(), all); }};
    if (CSave::I()->isInTutorial()) content.opening = firstPiece();
    list().slideUp(std::move(content), then([this](const ListItem& item) { SelectEquip(item); }));
    CCardStatusView::ChangeStatus(piece.get());
}

bool SlotPicker::canChoose(const CSaveEquip& piece) const {
    const CTEquip* const equip = CData::I()->getEquipData(piece.tid);
    return CSave::I()->isInTutorial() ||
           (equip && wearer_ && (equip->character == "0" || equip->character == wearer_->cId2));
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
