/*
 * Opens the shell's dialogs with sample content, one per method, all through the scene manager.
 * Most of the content is fixed here; OwnEquip() alone reads the player's save.
 */
#include "gallery/DialogPage.h"

#include "engine/scene/Template.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/DataStore.h"

namespace {

CSceneManager& shell() {
    return *CSceneManager::I();
}

} // namespace

void DialogPage::Item(const std::string& id) {
    shell().showItemDetailDialog(id);
}

void DialogPage::OwnEquip() {
    // The player must own at least one piece, since front() needs a list that isn't empty.
    const auto& piece = CSave::I()->m_save.equipList.list.front();
    shell().showEquipDetailDialog(piece->tid, piece->id);
}

void DialogPage::Equip(const std::string& id) {
    shell().showEquipDetailDialog(id, "");
}

void DialogPage::Received(const std::string& itemId) {
    shell().showItemReceiveDialog("アイテム入手", "灯台守からの贈り物です", "3", itemId, ITEM_TYPE::ITEM, {});
}

void DialogPage::AllReceived() {
    std::vector<Vel::DataRef> presents;
    // Each present is built as JSON text, two of each item: the type goes in as a number, the id
    // as a quoted string.
    for (const char* id : {"100100", "100200", "110100", "200100", "200200", "200300", "200400", "200500"})
        presents.push_back(
            Vel::DataStore::fromJson(R"({"itemType": )" + std::to_string(int(ITEM_TYPE::ITEM)) +
                                     R"(, "num": 2, "itemId": ")" + id + "\"}"));
    shell().showAllItemReceiveDialog(presents, "present", {});
}

void DialogPage::Framed(bool scrolls) {
    // The rows are made under this object first and then handed to whichever dialog is chosen.
    engine::Object* const rows = engine::Template("gallery/framed").make(&object());
    if (scrolls)
        shell().showScalableSingleDialog("一覧", "スクロールする中身です", "", rows, 500, {});
    else
        shell().ShowContentsDialog("一覧", "動かない中身です", "", rows, 0, {});
}

void DialogPage::Notices() {
    shell().ShowBarNoticeDialog(std::vector<std::string>{"ひとつめのお知らせ", "ふたつめのお知らせ"}, {});
}

void DialogPage::Missions() {
    shell().ShowMissionCompleteNotice();
}

void DialogPage::Help() {
    shell().ShowFunctionalTutorialHelp(FUNCTIONAL_TUTORIAL_FLAG::SKILL, false);
}
