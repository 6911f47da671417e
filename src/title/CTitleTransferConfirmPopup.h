// Shows the ID once more, then moves its account to this device.
#pragma once

#include "engine/text/Text.h"
#include "shell/dialogs/Popup.h"

class CTitleTransferConfirmPopup : public Popup {
public:
    void init(const std::string& id, const std::string& pass);
    void decide();

    engine::Ref<engine::Text> idText;

    REFLECT(CTitleTransferConfirmPopup, idText, decide, close)

private:
    std::string id, pass;
};
