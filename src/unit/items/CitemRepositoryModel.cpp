/*
 * Shows what the player owns in tabs, one list at a time, and lets equipment be marked for sale.
 * showEquipList reads the save and sorts the items into their tabs; the other tabs show what was
 * sorted then. Each tab goes through showTab, which builds a new list and returns to the plain
 * mode. In sell mode a tap marks a piece through CEquipManager, and showSellList then brings the
 * count, the button and the list up to date.
 */
#include "unit/items/CitemRepositoryModel.h"

#include "data/CData.h"
#include "data/Item.h"
#include "shell/scenes/CSceneManager.h"
#include "state/InUse.h"
#include "toolkit/Clock.h"
#include "toolkit/Parts.h"
#include "unit/CEquipManager.h"

#include <algorithm>

namespace {

CSave::Equips allEquipment() {
    // A copy, so the order in the save stays as it is. The stable sort keeps pieces of one kind in
    // the order they had there.
    CSave::Equips pieces = CSave::I()->getEquipList().list;
    std::ranges::stable_sort(pieces, {}, [](const auto& piece) { return piece->tid; });
    return pieces;
}

bool isSellable(const CSaveEquip& piece) {
    return !piece.locked && !isInUse(piece);
}

} // namespace

// --- tabs ---

void CitemRepositoryModel::sortItems() {
    using enum ITEM_EFFECT_TYPE;
    materialList = fragmentList = medalList = othersList = {};
    for (const auto& item : CSave::I()->GetItemList()) {
        const CTItem* const kind = CData::I()->GetItemData(item->itemId);
        // Leaves out items of unknown kind and those whose time is over.
        if (!kind || (kind->isLimited && kind->LimitedTime < Vel::C::Now())) continue;
        switch (kind->type) {
        case MATERIAL: materialList.push_back(item); break;
        case FRAGMENT: fragmentList.push_back(item); break;
        case MEDAL: medalList.push_back(item); break;
        case RECORVER:
        case ARENA_RECOVER:
        case BOOK:
        case OTHER: othersList.push_back(item); break;
        case ITEM_PACK:
        case ICON: break; // on no tab
        }
    }
}

void CitemRepositoryModel::showEquipList() {
    COverlayManager::I()->SetListOwner(this);
    sortItems();
    showTab(0, EquipNodeTemplate, allEquipment(),
        then([this](const ListItem& item) { SelectEquip(item.as<CSaveEquip>()); }));
}

void CitemRepositoryModel::showItems(int tab, const Items& items) {
    showTab(tab, itemNodeTemplate, items, {});
}

void CitemRepositoryModel::showTab(
    int tab, const engine::Template& node, const ListItems& content, COverlayManager::ItemCallback chosen) {
    for (size_t i = 0; i < tabs.size(); ++i) parts::show(*tabs[i], "on", int(i) == tab);
    // Only equipment can be sold. ShowEquipDetail also relies on this to know whether the
    // equipment tab is still open.
    SaleMenu->setActive(tab == 0);
    parts::show(object(), "nothing", content.empty());
    if (showingItemList) showingItemList->destroy();
    const engine::Vec2 size = itemSelect->size();
    showingItemList = COverlayManager::I()->GetCardListView({size, {}, size, {}}, itemSelect.get());
    COverlayManager::I()->ShowCardListView(
        showingItemList.get(), node, content, std::move(chosen), false, false);
    // Comes last, because it updates the list through showSellList, and that must be the new one.
    // It also drops all marks, so none outlast a change of tab.
    setMode(SELL_MODE::LIST);
}

// --- selling ---

void CitemRepositoryModel::setMode(SELL_MODE mode) {
    currentMode = mode;
    const bool isSelling = mode == SELL_MODE::SELL;
    parts::show(*SaleMenu, "Actions", isSelling);
    parts::write(*modeButton, "label", isSelling ? "やめる" : "売却する");
    // Marks are emptied on entering sell mode as well as on leaving it, so each round starts from
    // none.
    ResetSellList();
}

void CitemRepositoryModel::SwitchSellMode() {
    setMode(currentMode == SELL_MODE::SELL ? SELL_MODE::LIST : SELL_MODE::SELL);
}

void CitemRepositoryModel::ResetSellList() {
    CEquipManager::I()->ResetSellList();
    showSellList();
}

void CitemRepositoryModel::showSellList() {
    const auto count = CEquipManager::I()->GetListCount();
    sellCount->text = std::to_string(count);
    sellButton->setInteractable(count > 0);
    COverlayManager::I()->UpdateCardListView(showingItemList.get());
}

bool CitemRepositoryModel::isInSellList(const CSaveEquip& piece) const {
    return CEquipManager::I()->IsInSellList(piece.id);
}

void CitemRepositoryModel::SelectEquip(const std::shared_ptr<CSaveEquip>& piece) {
    if (!piece) return;
    // In sell mode a piece that is locked or in use opens its details instead of being marked.
    if (currentMode == SELL_MODE::LIST || !isSellable(*piece)) return ShowEquipDetail(piece);
    CEquipManager::I()->AddSellList(piece);
    showSellList();
}

// Its lock can be changed there. The server refuses a sale with a locked piece in it.
void CitemRepositoryModel::ShowEquipDetail(const std::shared_ptr<CSaveEquip>& piece) {
    COverlayManager::I()->ResetGlobalButtonInterval(); // the next quick tap is for the list, not for the lock
    const auto closed = [this, piece] {
        if (!SaleMenu->isActive()) return; // another tab
        // Looked up anew by its id, since the lock may have changed, or the piece may be gone,
        // while the dialog was open.
        const auto now = CSave::I()->getEquipData(piece->id);
        // A marked piece that can no longer be sold goes through AddSellList once more, which is
        // relied on here to take its mark off.
        if (isInSellList(*piece) && !(now && isSellable(*now))) CEquipManager::I()->AddSellList(piece);
        // Refills the existing list rather than calling showEquipList, which would leave sell mode
        // and lose the other marks.
        COverlayManager::I()->ResetCardListView(showingItemList.get(), EquipNodeTemplate, allEquipment());
        showSellList();
    };
    CSceneManager::I()->showEquipDetailDialog(piece->tid, piece->id, then(closed));
}

void CitemRepositoryModel::ShowSellConfirm() {
    // After the sale the whole view is rebuilt from the save, which also ends sell mode and puts
    // the items received into their tabs.
    CEquipManager::I()->SellEquip(then([this] { showEquipList(); }), {});
}
