/*
 * Shows the player's units or equipment through the overlay's list views. shown() makes the view
 * once, and fill() puts the items in, again after each change of order or filter. A chosen item
 * comes back through choose(), which passes the selection to the overlay and shows the stars and
 * the name.
 */
#include "gallery/ListPage.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "data/Unit.h"
#include "engine/draw/Image.h"
#include "net/CResource.h"
#include "shell/dialogs/CUnitDetail.h"
#include "shell/lists/ListDialogs.h"
#include "shell/lists/RarityStar.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"

void ListPage::shown() {
    COverlayManager& overlay = *COverlayManager::I();
    overlay.SetListOwner(this);
    // The view is kept when the page shows again; only its items are renewed.
    if (!list_) {
        const COverlayManager::STListViewStruct size{{690, 810}, {0, -5}, {690, 810}, {}};
        list_ =
            rows ? overlay.createListViewObject(size, &object()) : overlay.GetCardListView(size, &object());
    }
    fill();
}

ListItems ListPage::items() const {
    CSave& save = *CSave::I();
    // Equipment comes first, so `wanted` has no effect on it.
    if (arms) return save.getFilterdEquipList();
    ListItems all = save.getFilterdCardList();
    if (wanted)
        for (const auto& card : save.GetUnreleasedCardSortList(true)) all.insert(all.begin(), card);
    return all;
}

void ListPage::fill() {
    COverlayManager& overlay = *COverlayManager::I();
    const ListItems all = items();
    const int owned = arms ? CSave::I()->GetEquipCount() : CSave::I()->GetCardCount();
    // All that is owned, then what the list holds: 120 owned with 45 let through by the filter
    // read "120(45)". With `wanted` the second number can be the larger one.
    count->text = std::to_string(owned) + "(" + std::to_string(all.size()) + ")";
    const auto chosen = then([this](const ListItem& item) { choose(item); });
    // The grid takes items, callback and node in one call; rows get their items first and the
    // callback after.
    if (!rows) return overlay.ShowCardListView(list_.get(), node, all, chosen, false, false);
    overlay.SetListViewItems(list_.get(), node, all);
    overlay.SetListViewItemCallback(list_.get(), chosen);
}

// Handles both kinds, told apart by the cast. When the game data doesn't know the kind, its id
// stands in for the name.
void ListPage::choose(const ListItem& item) {
    COverlayManager& overlay = *COverlayManager::I();
    overlay.SetSelected(item);
    RarityStar& row = RarityStar::placeIn(*rarity);
    if (const auto card = item.as<CSaveCard>()) {
        const CTCharacter* unit = CData::I()->getCharacterData(card->tid);
        overlay.SetSelectedCardId(card->id);
        row.SetRarity(card->tid);
        show(unit ? unit->name : card->tid);
    } else if (const auto piece = item.as<CSaveEquip>()) {
        const CTEquip* equip = CData::I()->getEquipData(piece->tid);
        overlay.SetSelectedEquipId(piece->id);
        row.SetRarity(equip);
        show(equip ? equip->name : piece->tid);
    }
    // Has to follow the new selection, so that the list is updated with it.
    overlay.UpdateCardListView(list_.get());
}

void ListPage::show(const std::string& text) {
    chosen->text = text;
}

void ListPage::ShowCardDetail(const std::shared_ptr<CSaveCard>& card) {
    COverlayManager& overlay = *COverlayManager::I();
    engine::Object* const details =
        overlay.showTemplateInModal(engine::Template("dialogs/unit_detail"), {}, true, true);
    const auto unit = CData::I()->getCharacterDataWithStatus(card.get());
    if (details && unit) details->get<CUnitDetail>()->setStatusAll(*unit, card->level);
}

void ListPage::ShowEquipDetail(const std::shared_ptr<CSaveEquip>& piece) {
    CSceneManager::I()->showEquipDetailDialog(piece->tid, piece->id);
}

bool ListPage::canChoose(const CSaveEquip& piece) const {
    const CTEquip* equip = CData::I()->getEquipData(piece.tid);
    // A piece of unknown kind can't be chosen either.
    return equip && equip->character == "0";
}

void ListPage::Sort() {
    // The new order takes effect through fill(), which reads the sorted and filtered list again.
    chooseOrder(arms ? Listed::EQUIPMENT : Listed::UNITS, then([this] { fill(); }));
}

void ListPage::Filter() {
    chooseFilter(arms ? Listed::EQUIPMENT : Listed::UNITS, then([this] { fill(); }));
}

void ListPage::GoToEnd() {
    // Built the same way as in fill(), so the last item here is the last one shown. An empty list
    // isn't scrolled.
    const ListItems all = items();
    if (!all.empty()) COverlayManager::I()->ScrollListView(list_.get(), all.back(), true);
}

void UnitRow::UpdateData(const ListItem& item) {
    // Kept for Choose(), which sends it up to the list.
    item_ = item;
    const auto card = item.as<CSaveCard>();
    // The item must be a unit whose kind the game data knows, as neither is tested here. The row
    // also needs the children "icon", "title" and "detail".
    const CTCharacter& unit = *CData::I()->getCharacterData(card->tid);
    auto* const icon = object().find("icon")->get<engine::Image>();
    icon->sprite = CResource::I()->getCharaIconSpriteAsync(unit.id, icon);
    object().find("title")->get<engine::Text>()->text = unit.name;
    object().find("detail")->get<engine::Text>()->text = unit.job + "  Lv." + std::to_string(card->level);
}
