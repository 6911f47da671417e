/*
 * Refuses empty fields with a notice; otherwise closes this popup and passes both entries on to a
 * confirmation popup, which carries on.
 */
#include "title/CTitleTransferPopup.h"

#include "shell/dialogs/Confirm.h"
#include "title/CTitleTransferConfirmPopup.h"

void CTitleTransferPopup::buttonTransfer() {
    if (isClosing()) return;
    const std::string id = idInput->text(), pass = passInput->text();
    if (id.empty() || pass.empty()) return notice("注意", "IDとパスワードを入力してください");
    close();
    if (auto* confirm = open<CTitleTransferConfirmPopup>(transferConfirmPoup)) confirm->init(id, pass);
}
