/*
 * Shows a batch of received presents in one dialog. The entries of the reply go from the dialog's
 * frame to its CAllItemReceivePopup, which puts them into a card list from the overlay, and
 * CPresentItemNode fills each row.
 */
#include "present/CAllItemReceivePopup.h"

#include "net/CResource.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CSceneManager.h"
#include "toolkit/DataStore.h"
#include "toolkit/Parts.h"

namespace {

constexpr const char* ALL_ITEM_RECEIVE = "ItemReceiveDialog";

} // namespace

void CSceneManager::showAllItemReceiveDialog(
    const std::vector<Vel::DataRef>& data, const Text& type, onDialogCallback okCallback) {
    // This refers to the arguments of the call, so it may run only while they live.
    const auto fill = [&](engine::Object& frame, int id) {
        if (type == "present") {
            frame.parent()->get<CAllItemReceivePopup>()->showReceiveList(data);
            parts::write(frame, "title", "アイテム入手");
            parts::write(frame, "receive", "アイテムを受け取りました");
        }
        // Wired for every type, so a dialog of another type can be closed too, though its texts
        // and list are left untouched.
        onClose(frame, "close", id, ALL_ITEM_RECEIVE, okCallback);
    };
    openDialog(AllItemReceiveDialogTemplate, ALL_ITEM_RECEIVE, fill);
}

void CSceneManager::hideAllItemReceiveDialog(int Id, Hidden hideCallback) {
    closeDialog(Id, ALL_ITEM_RECEIVE, hideCallback);
}

void CAllItemReceivePopup::showReceiveList(const ListItems& presents) {
    COverlayManager& overlay = *COverlayManager::I();
    // The reference is static, so the list removed here may belong to another popup.
    if (showingList) showingList->destroy();
    showingList = overlay.GetCardListView();
    if (!showingList) return;
    showingList->setActive(true);
    showingList->setParent(object().find("Dialog/List"));
    showingList->setPosition({});
    auto& list = *showingList->get<CListViewUI>();
    list.SetListViewSize({710, 320});
    list.SetListViewPosition({17, 16, 0});
    overlay.ShowCardListView(showingList.get(), presentNodeTemplate, presents, {}, true, false);
}

void CPresentItemNode::UpdateData(const ListItem& item) {
    const auto present = item.as<Vel::DataStore>();
    // An entry that is no DataStore leaves the row as it was.
    if (!present) return;
    parts::setPicture(object(), "icon",
        CResource::I()->getReceivedIcon(present->String("itemId"), ITEM_TYPE(present->Int("itemType"))));
    parts::write(object(), "num", "x" + std::to_string(present->Int("num")));
}
