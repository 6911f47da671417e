// Asks on a device without an account whether to start anew or to bring an account from another device.
#pragma once

#include "shell/dialogs/Popup.h"

class CStartGamePopup : public Popup {
public:
    using Answer = engine::Callback<void()>;
    void setDecideCallback(Answer answer) { m_decideCallback = std::move(answer); } // a new game
    void setCancelCallback(Answer answer) { m_cancelCallback = std::move(answer); }
    void setAfterTransferCallback(Answer answer) { m_transferCallback = std::move(answer); }

    void decideButton() { answer(m_decideCallback); }
    void cancelButton() { answer(m_cancelCallback); }
    void showTransfer();

    engine::Template transferBefore;

    REFLECT(CStartGamePopup, transferBefore, decideButton, cancelButton, showTransfer)

private:
    void answer(const Answer& answer);

    Answer m_decideCallback, m_cancelCallback, m_transferCallback;
};
