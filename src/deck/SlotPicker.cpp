/*
 * Opens a list for one UnitSlot, writes what is tapped into that slot, and then tells the page and
 * the list. enter() sets slot_ and leave() resets it, so slot_ also tells whether taps count.
 * Changes go through the slot's own place() and equip(), so this code needs no knowledge of the
 * kind of deck. On the way to a growth screen the list closes, the decks are sent, the tables are
 * loaded and the screen opens, in this order; coming back reopens the list if it was open before.
 */
#include "deck/SlotPicker.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "data/Unit.h"
#include "deck/GrowthScreen.h"
#include "deck/TutorialGuest.h"
#include "net/CNetwork.h"
#include "shell/dialogs/CCardStatusView.h"
#include "shell/dialogs/Confirm.h"
#include "shell/effects/TouchBlock.h"
#include "shell/lists/IconNode.h"
#include "shell/overlay/CCommonAction.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "state/CSave.h"

namespace {

ListItems unitsFor(const UnitSlot& slot, const std::string& word) {
    ListItems entries{removeEntry<CSaveCard>()};
    for (const ListItem& card : ownUnits(word))
        if (slot.takes(*card.as<CSaveCard>())) entries.push_back(card);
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

// The entry that empties the slot is not counted: 50 owned and 21 entries give "50(20)".
std::string countOf(int owned, const ListItems& all) {
    return std::to_string(owned) + "(" + std::to_string(all.size() - 1) + ")";
}

} // namespace

void SlotPicker::chooseUnit(const Slot& slot, const std::shared_ptr<CSaveCard>& guest) {
    if (list().isOpen()) return;
    const auto card = slot->unit();
    COverlayManager::I()->SetSelectedCardId(card ? card->id : "0");
    enter(slot);
    const auto units = [slot](const std::string& word) { return unitsFor(*slot, word); };
    PickListPanel::Content content{
        Listed::UNITS, unitNode, units, [guest](const ListItems& all) {
            // The guest was put in at index 1, behind the entry that empties the slot. A list made
            // by unitsFor() doesn't contain the guest, and for that one the owned count is written
            // too.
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

void SlotPicker::chooseEquipment(const Slot& slot) {
    const auto card = slot->unit();
    const CTCharacter* const wearer = card ? CData::I()->getCharacterData(card->tid) : nullptr;
    if (!wearer || list().isOpen()) return;
    // canChoose() reads this for the pieces in the list, so it is set before the list slides up.
    wearer_ = wearer;
    const auto piece = slot->equipment();
    COverlayManager::I()->SetSelectedEquipId(piece ? piece->id : "0");
    enter(slot);
    PickListPanel::Content content{Listed::EQUIPMENT, equipNode,
        [wearer](const std::string& word) { return equipmentFor(*wearer, word); },
        [](const ListItems& all) { return countOf(CSave::I()->GetEquipCount(), all); }};
    // The lesson opens with two entries at most: the one that empties the slot, and the piece to
    // put on.
    if (CSave::I()->isInTutorial()) {
        content.opening = {removeEntry<CSaveEquip>()};
        if (const auto offered = tutorialPiece()) content.opening.push_back(offered);
    }
    list().slideUp(std::move(content), then([this](const ListItem& item) { SelectEquip(item); }));
    CCardStatusView::ChangeStatus(piece.get());
}

// A piece whose character is "0" suits any wearer; otherwise it has to match the wearer's cId2.
// Outside of the tutorial, a piece that the tables don't know can't be chosen.
bool SlotPicker::canChoose(const CSaveEquip& piece) const {
    const CTEquip* const equip = CData::I()->getEquipData(piece.tid);
    return CSave::I()->isInTutorial() ||
           (equip && wearer_ && (equip->character == "0" || equip->character == wearer_->cId2));
}

void SlotPicker::enter(const Slot& slot) {
    slot_ = slot;
    COverlayManager& overlay = *COverlayManager::I();
    overlay.SetListOwner(this);
    overlay.showHeader(COverlayManager::BATLE_STATUS, true);
    CGlobalNavigation::I()->StackCallback(then([this] { leave({}); }));
}

void SlotPicker::leave(engine::Callback<void()> gone) {
    // Reset before the list starts to close, since SelectCard() and SelectEquip() return early
    // without a slot.
    slot_.reset();
    list().close(std::move(gone));
    COverlayManager::I()->showHeader(COverlayManager::HOME, true);
    closed();
}

// The screen may be left while the list is open.
void SlotPicker::destroyed() {
    COverlayManager* const overlay = COverlayManager::I();
    // A slot that is still set means that leave() has not run, so the header is put back here.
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
    if (piece->id != IconNode::REMOVE) CCardStatusView::ChangeStatus(piece.get());
    // A piece that is free or already worn here is put on at once, and so is any piece when
    // asksBeforeTaking is off.
    if (!asksBeforeTaking || !slot_->isWornByAnother(piece->id)) return equip(*slot_, piece->id);
    if (marksBeforeAnswer) COverlayManager::I()->SetSelectedEquipId(piece->id);
    COverlayManager::I()->ResetGlobalButtonInterval(); // the next quick tap is for the list, and no answer
    // Holds the slot itself, since slot_ may be reset or stand for another one when the answer
    // comes.
    confirm("装備確認", "他のキャラクターが装備しています\r\n外して装備しますか？",
        then([this, slot = slot_, id = piece->id] { equip(*slot, id); }));
}

void SlotPicker::equip(const UnitSlot& slot, const std::string& equipId) {
    slot.equip(equipId);
    COverlayManager::I()->SetSelectedEquipId(equipId == IconNode::REMOVE ? "0" : equipId);
    tellChange();
}

void SlotPicker::tellChange() {
    changed();
    list().refresh();
}

// --- where they grow ---

void SlotPicker::ShowCardDetail(const std::shared_ptr<CSaveCard>& card) {
    if (!card || !CSave::I()->getCardData(card->id)) return;
    // slot_ is copied now, because grow() closes the list and resets it before this runs.
    // chooseUnit() puts the unit of the slot into the header, so the one that grew is shown after
    // it, read anew from CSave.
    grow(growthOf(card), then([this, slot = slot_, id = card->id] {
        chooseUnit(slot);
        CCardStatusView::ChangeStatus(CSave::I()->getCardData(id).get());
    }));
}

void SlotPicker::ShowEquipDetail(const std::shared_ptr<CSaveEquip>& piece) {
    if (!piece || !CSave::I()->getEquipData(piece->id)) return;
    if (!CSave::I()->IsFunctionReleased(LIMITED_FUNCTION::EQUIP_REINFORCE)) return;
    grow(growthOf(piece), then([this, slot = slot_, id = piece->id] {
        chooseEquipment(slot);
        CCardStatusView::ChangeStatus(CSave::I()->getEquipData(id).get());
    }));
}

// What grows takes the place of the list, and of the page below it. The server has to know the decks before:
// it uses up no piece that it believes to be worn.
void SlotPicker::grow(const GrowthScreen& growth, engine::Callback<void()> reopenList) {
    if (!growth.screen) return;
    // Read before leave() resets slot_. Without an open list there is none to close, and none is
    // reopened on the return.
    const bool fromList = slot_ != nullptr;
    const auto returned = then([this, fromList, reopenList] {
        changed();
        if (fromList) reopenList();
    });
    const auto arrive = then([this, growth, returned] { showOver(growth, returned); });
    const auto build = then([growth, arrive](int) { growth.build(arrive); });
    // The TouchBlock is made here and not when save runs, so it lasts through the closing of the
    // list as well. It ends right after ChangeDeck() has been called.
    const auto save = [build, block = std::make_shared<TouchBlock>()] {
        CNetwork::I()->ChangeDeck(underLoading(build));
        block->end();
    };
    if (!fromList) return save();
    // Pairs with the StackCallback() in enter(), whose callback would leave the list without going
    // on to save.
    CGlobalNavigation::I()->Pop();
    leave(then(save));
}

void SlotPicker::showOver(const GrowthScreen& growth, engine::Callback<void()> returned) {
    if (!growth.screen) return; // the player has gone elsewhere
    CGlobalNavigation::I()->OpenScreenOver(page(), growth.screen.get(), growth.title, std::move(returned));
    if (!growth.slidesIn) return growth.screen->setActive(true);
    growth.screen->get<CCommonAction>()->Show(
        CCommonAction::RIGHT, {engine::nobody, [block = std::make_shared<TouchBlock>()] { block->end(); }});
}

// The whole panel that the list lies in.
engine::Object& SlotPicker::page() const {
    // Climbs until the parent is Main, so the list has to lie somewhere below Main.
    engine::Object* panel = list().covered.get();
    while (panel->parent() != COverlayManager::I()->Main.get()) panel = panel->parent();
    return *panel;
}
