// Asks for agreement to the terms of use, and remembers the version that was agreed to.
#pragma once

#include "shell/dialogs/Popup.h"

class CCheckAgreementPopup : public Popup {
public:
    using Answer = engine::Callback<void()>;
    void setCallback(Answer decide, Answer cancel) {
        m_DecideCallback = std::move(decide);
        m_CancelCallback = std::move(cancel);
    }

    void showAgreement(); // the text
    void decideButton();
    void cancelButton();

    engine::Template agreementPopup;

    REFLECT(CCheckAgreementPopup, agreementPopup, showAgreement, decideButton, cancelButton)

private:
    void afterUpdate();

    Answer m_DecideCallback, m_CancelCallback;
};
