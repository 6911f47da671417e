/*
 * Sends the ID and password given to init when the player decides, so init has to come first. The
 * popup closes after every answer, even a failed one.
 */
#include "title/CTitleTransferConfirmPopup.h"

#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "shell/dialogs/Confirm.h"
#include "shell/overlay/UnderLoading.h"

void CTitleTransferConfirmPopup::init(const std::string& id, const std::string& pass) {
    this->id = id;
    this->pass = pass;
    // The text is optional; the transfer works without it.
    if (idText) idText->text = id;
}

void CTitleTransferConfirmPopup::decide() {
    if (isClosing()) return;
    const auto tell = [](const char* message) { notice("引き継ぎ", message); };
    CNetwork::I()->applyTransfer(id, pass, underLoading(then([this, tell](int result) {
        // A result without a case here brings no message from this method.
        switch (result) {
        case NET_OK: tell("引き継ぎが完了しました"); break;
        case NET_TRANSFER_NOT_FOUND: tell("データが存在しませんでした"); break;
        case NET_WRONG_PASSWORD:
        case NET_WRONG_PASSWORD_TOO: tell("入力されたIDとパスワードが一致しませんでした"); break;
        }
        close();
    })));
}
