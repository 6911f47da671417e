/*
 * Loads the contact page with the player's display ID in its query.
 */
#include "title/CContactPopup.h"

#include "net/CNetwork.h"
#include "state/CSave.h"

void CContactPopup::start() {
    loadUrl(CNetwork::NETWORK_URL() + "Contact?userId=" + CSave::I()->GetDisplayId());
}
