/*
 * Agreeing asks the server for the version of the terms, and only its reply saves that version,
 * calls back and closes the popup. Cancelling calls back and closes at once, without saving.
 */
#include "shell/title/CCheckAgreementPopup.h"

#include "net/CNetwork.h"
#include "shell/COverlayManager.h"
#include "shell/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/Numbers.h"

void CCheckAgreementPopup::showAgreement() {
    open(agreementPopup);
}

void CCheckAgreementPopup::decideButton() {
    if (isClosing()) return;
    COverlayManager::I()->showMiniLoading();
    const auto agree = [this](const std::string& version) {
        COverlayManager::I()->hideMiniLoading();
        // A reply that can't be read as a number is stored as version 0.
        CSave::I()->UpdateAgreementVersion(Vel::parseNumber<int>(version).value_or(0));
        CSave::I()->saveLocalData();
        afterUpdate();
    };
    // The popup stays open and m_DecideCallback isn't called, so the player can decide again.
    const auto fail = [] {
        COverlayManager::I()->hideMiniLoading();
        CSceneManager::I()->showSingleDialog("Error", "通信エラー", {});
    };
    CNetwork::I()->simpleRunNetwork("Notice/TermsVersion", {this, agree}, {this, fail});
}

void CCheckAgreementPopup::afterUpdate() {
    m_DecideCallback();
    close();
}

void CCheckAgreementPopup::cancelButton() {
    if (isClosing()) return;
    m_CancelCallback();
    close();
}
