/*
 * Loads the page of the terms from the server's address at start.
 */
#include "title/CAgreementPopup.h"

#include "net/CNetwork.h"

void CAgreementPopup::start() {
    loadUrl(CNetwork::NETWORK_URL() + "Notice/TermsText");
}
