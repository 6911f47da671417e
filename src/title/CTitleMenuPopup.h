// The menu of the title: support, account transfer, terms, cache.
#pragma once

#include "shell/dialogs/Popup.h"

// Each button method opens its own template and does not call close, so the menu is closed
// separately.
class CTitleMenuPopup : public Popup {
public:
    void buttonContact() { open(contactTemplate); }
    void buttonTransfer() { open(transferTemplate); }
    void buttonAgreement() { open(agreementTemplate); }
    void buttonCache() { open(cacheTemplate); }

    engine::Template contactTemplate, transferTemplate, agreementTemplate, cacheTemplate;

    // Buttons and templates are both listed by name, so a new entry needs its method and its
    // template here. The close listed here comes from Popup.
    REFLECT(CTitleMenuPopup, contactTemplate, transferTemplate, agreementTemplate, cacheTemplate,
        buttonContact, buttonTransfer, buttonAgreement, buttonCache, close)
};
