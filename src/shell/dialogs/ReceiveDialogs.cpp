// What the player has just received.
#include "net/CResource.h"
#include "shell/scenes/CSceneManager.h"
#include "toolkit/Parts.h"

namespace {

constexpr const char* ITEM_RECEIVE = "ItemReceiveDialog";

} // namespace

// The texts are written as the caller gives them; itemId and itemType serve only to choose the
// icon.
void CSceneManager::showItemReceiveDialog(const Text& title, const Text& message, const Text& num,
    const Text& itemId, ITEM_TYPE itemType, onDialogCallback okCallback) {
    openDialog(ItemReceiveDialogTemplate, ITEM_RECEIVE, [&](engine::Object& frame, int id) {
        parts::write(frame, "title", title);
        parts::write(frame, "base/receive", message);
        // A num of "3" appears as "x3".
        parts::write(frame, "base/num", "x" + num);
        parts::setPicture(frame, "base/iconBase/icon", CResource::I()->getReceivedIcon(itemId, itemType));
        // Uses the same name as hideItemReceiveDialog, so that both ways of closing mean this kind
        // of dialog.
        onClose(frame, "close", id, ITEM_RECEIVE, okCallback);
    });
}

void CSceneManager::hideItemReceiveDialog(int Id, Hidden hideCallback) {
    closeDialog(Id, ITEM_RECEIVE, hideCallback);
}
