/*
 * Runs the present box: it fetches the presents, lists them from CSave and receives one or all.
 * Both ways of receiving go through ask(), which refreshes the list before it passes on the reply
 * for the result dialog.
 */
#include "present/CPresentUI.h"

#include "data/CData.h"
#include "data/Item.h"
#include "net/CNetwork.h"
#include "shell/dialogs/Confirm.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"
#include "toolkit/Parts.h"

#include <algorithm>

void CPresentUI::created() {
    engine::Newest<CPresentUI>::set(*this);
}

// --- what is in the box ---

void CPresentUI::setPresentList(engine::Callback<void()> callback) {
    CNetwork::I()->ResetPresent(underLoading(then([this, callback](int) {
        // The caller is told before the check, so it hears back even if the box is gone by then.
        callback();
        if (!isAlive()) return;
        showingList.show(*object().find("List"), PresentListNodeTemplate, CSave::I()->GetPresentList());
        showState();
    })));
}

void CPresentUI::UpdatePresent() {
    COverlayManager::I()->SetListViewItems(
        showingList.shown(), PresentListNodeTemplate, CSave::I()->GetPresentList());
    showState();
}

// all_of is also true for an empty box, so the button is disabled both with no presents and with
// packs alone; one ordinary present among three packs enables it.
void CPresentUI::showState() {
    const auto presents = CSave::I()->GetPresentList();
    parts::show(object(), "noPresent", presents.empty());
    // Packs alone are opened one by one.
    AllReceiveButton->setInteractable(!std::ranges::all_of(presents, &CSavePresent::isItemPack));
}

// --- receiving ---

// Calls back with what has been received, at least one thing.
void CPresentUI::ask(
    const std::vector<std::string>& ids, std::function<void(const std::vector<Vel::DataRef>&)> got) {
    CNetwork::I()->RecievePresent(ids, underLoading(then([this, got](const Received& received, int) {
        // The header is not part of the box, so it is refreshed even when the box no longer runs.
        if (COverlayManager* overlay = COverlayManager::I()) overlay->UpdateHomeHeader();
        if (!isRunning()) return;
        UpdatePresent();
        if (received && !received->empty()) return got(*received);
        notice("注意", "プレゼントの受け取りに失敗しました");
    })));
}

void CPresentUI::receive(const std::shared_ptr<CSavePresent>& present) {
    // The callback holds the present itself, since the list in the save may have changed by the
    // time of the reply.
    ask({present->presentId}, [present](const std::vector<Vel::DataRef>& received) {
        CSceneManager& scenes = *CSceneManager::I();
        const std::string title = CMSG::T("ITEM_RECIEVE_TITLE");
        const CTItem* const item = CData::I()->GetItemData(present->itemId);
        // A pack shows its contents through value1 of its item; without item data it falls through
        // to the ordinary dialog.
        if (present->isItemPack && item)
            return scenes.ShowItemPackReceiveResult(item->value1, title, {}, present->num);
        // front() needs at least one entry, which ask() has checked.
        const Vel::DataStore& first = *received.front();
        scenes.showItemReceiveDialog(title, CMSG::T("ITEM_RECIEVE_MESSAGE"), std::to_string(first.Int("num")),
            first.String("itemId"), ITEM_TYPE(first.Int("itemType")), {});
    });
}

void CPresentUI::getAll_Button() {
    std::vector<std::string> ids;
    // Everything in the box is asked for in one request, packs included.
    for (const auto& present : CSave::I()->GetPresentList()) ids.push_back(present->presentId);
    ask(ids, [](const std::vector<Vel::DataRef>& received) {
        CSceneManager::I()->showAllItemReceiveDialog(received, "present", {});
    });
}

// --- what was received before ---

void CPresentUI::switchList() {
    if (!showingList.shown()) return setPresentList({});
    // While a list is still sliding, another call does nothing.
    if (!showingList.isMoving()) showingList.leave([this] { showPresentRecordList(); });
}

void CPresentUI::showPresentRecordList() {
    showingList.show(*object().find("List"), PresentListNodeTemplate, recordList);
    parts::show(object(), "allReceiveButton", false);
}
