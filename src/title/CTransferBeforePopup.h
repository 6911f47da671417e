// Leaves this device's account under a password, for another device to take.
#pragma once

#include "engine/ui/InputField.h"
#include "shell/dialogs/Popup.h"

class CTransferBeforePopup : public Popup {
public:
    // 8 to 16 ASCII letters and digits, at least one of each.
    static bool ValidPassword(const std::string& password);

    void decideButton();
    void closeButton() { close(); }

    engine::Ref<engine::InputField> passwordInput;
    engine::Template afterPopup;

    REFLECT(CTransferBeforePopup, passwordInput, afterPopup, decideButton, closeButton)

private:
    void showAfterPopup(const std::string& password, const std::string& id);
};
