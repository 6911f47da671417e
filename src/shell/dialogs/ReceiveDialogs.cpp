// What the player has just received.
#include "data/CData.h"
#include "data/Unit.h"
#include "net/CResource.h"
#include "shell/scenes/CSceneManager.h"
#include "toolkit/Parts.h"

namespace {

constexpr const char* ITEM_RECEIVE = "ItemReceiveDialog";

} // namespace

void CSceneManager::showItemReceiveDialog(const Text& title, const Text& message, const Text& num,
    const Text& itemId, ITEM_TYPE itemType, onDialogCallback okCallback) {
    openDialog(ItemReceiveDialogTemplate, ITEM_RECEIVE, [&](engine::Object& frame, int id) {
        parts::write(frame, "title", title);
        parts::write(frame, "base/receive", message);
        parts::write(frame, "base/num", "x" + num);
        const CTCharacter* unit =
            itemType == ITEM_TYPE::UNIT ? CData::I()->getCharacterData(itemId) : nullptr;
        parts::setPicture(frame, "base/iconBase/icon",
            CResource::I()->getItemIcon(unit ? unit->resourceId : itemId, itemType, CResource::normal));
        onPress(frame, "close", [this, id, okCallback] {
            okCallback(id);
            hideItemReceiveDialog(id);
        });
    });
}

void CSceneManager::hideItemReceiveDialog(int Id, Hidden hideCallback) {
    closeDialog(Id, ITEM_RECEIVE, hideCallback);
}
