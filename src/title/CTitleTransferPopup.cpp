#include "title/CTitleTransferPopup.h"

#include "shell/scenes/CSceneManager.h"
#include "title/CTitleTransferConfirmPopup.h"

void CTitleTransferPopup::buttonTransfer() {
    if (isClosing()) return;
    const std::string id = idInput->text(), pass = passInput->text();
    if (id.empty() || pass.empty())
        return CSceneManager::I()->showSingleDialog("注意", "IDとパスワードを入力してください", {});
    close();
    if (auto* confirm = open<CTitleTransferConfirmPopup>(transferConfirmPoup)) confirm->init(id, pass);
}
