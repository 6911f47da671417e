/*
 * Opens the game's official pages in the device's browser, outside of the app.
 */
#include "option/COptionPopup.h"

#include "engine/device/Device.h"
#include "toolkit/CMSG.h"

void COptionPopup::showOfficialSite() {
    engine::Device::openInBrowser(CMSG::T("OFFICIAL_SITE_URL"));
}
void COptionPopup::showOfficialAccount() {
    engine::Device::openInBrowser(CMSG::T("OFFICIAL_TWITTER_URL"));
}
