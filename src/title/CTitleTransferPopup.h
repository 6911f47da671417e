// Takes the ID and the password under which another device left its account.
#pragma once

#include "engine/ui/InputField.h"
#include "shell/dialogs/Popup.h"

class CTitleTransferPopup : public Popup {
public:
    void buttonTransfer();
    void buttonCancel() { close(); }

    engine::Ref<engine::InputField> idInput, passInput;
    engine::Template transferConfirmPoup;

    REFLECT(CTitleTransferPopup, idInput, passInput, transferConfirmPoup, buttonTransfer, buttonCancel)
};
