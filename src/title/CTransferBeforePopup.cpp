/*
 * Checks the chosen password, has makeTransfer send it, and on success replaces this popup with
 * one that shows the password and the ID received.
 */
#include "title/CTransferBeforePopup.h"

#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "shell/dialogs/Confirm.h"
#include "shell/overlay/UnderLoading.h"
#include "title/CTransferAfterPopup.h"

#include <regex>

bool CTransferBeforePopup::ValidPassword(const std::string& password) {
    // The two lookaheads ask for a digit and a letter anywhere: "abcd1234" passes, "abcdefgh"
    // fails.
    static const std::regex rule("^(?=.*[0-9])(?=.*[a-zA-Z])[0-9a-zA-Z]{8,16}$");
    return std::regex_match(password, rule);
}

void CTransferBeforePopup::decideButton() {
    if (isClosing()) return;
    const std::string password = passwordInput->text();
    if (!ValidPassword(password))
        return notice(
            "注意", "８桁以上１６桁以下の\n半角アルファベットと半角数字を\n使用して入力してください");

    CNetwork::I()->makeTransfer(
        password, underLoading(then([this, password](int result, const std::string& id) {
            // An empty ID counts as a failure even with NET_OK; this popup then stays open for
            // another try.
            if (result == NET_OK && !id.empty()) return showAfterPopup(password, id);
            notice("Error", "通信エラー");
        })));
}

void CTransferBeforePopup::showAfterPopup(const std::string& password, const std::string& id) {
    close();
    if (auto* after = open<CTransferAfterPopup>(afterPopup)) after->init(password, id);
}
