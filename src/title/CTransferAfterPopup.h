// Shows the ID and the password to be noted down; neither is shown again.
#pragma once

#include "engine/text/Text.h"
#include "shell/dialogs/Popup.h"

class CTransferAfterPopup : public Popup {
public:
    void init(const std::string& pass, const std::string& id);
    void CopyButton(); // the ID alone
    void closeButton() { close(); }

    engine::Ref<engine::Text> idText, passText;

    REFLECT(CTransferAfterPopup, idText, passText, CopyButton, closeButton)
};
