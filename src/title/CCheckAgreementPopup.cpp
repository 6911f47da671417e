/*
 * Asks the server which version of the terms is current once the player agrees, and saves that
 * number before the decide callback runs. If the request fails, a notice appears and the popup
 * stays open, so the player can try again.
 */
#include "title/CCheckAgreementPopup.h"

#include "engine/Numbers.h"
#include "net/CNetwork.h"
#include "shell/dialogs/Confirm.h"
#include "shell/overlay/UnderLoading.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"

void CCheckAgreementPopup::showAgreement() {
    open(agreementPopup);
}

void CCheckAgreementPopup::decideButton() {
    if (isClosing()) return;
    const auto agree = [this](const std::string& version) {
        // A version that is no number is stored as 0.
        CSave::I()->UpdateAgreementVersion(engine::parseNumber<int>(version).value_or(0));
        CSave::I()->m_localSave->saveLocalData();
        afterUpdate();
    };
    const auto fail = [] { notice("Error", "通信エラー"); };
    CNetwork::I()->simpleRunNetwork(
        "Notice/TermsVersion", underLoading(then(agree)), underLoading(then(fail)));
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
