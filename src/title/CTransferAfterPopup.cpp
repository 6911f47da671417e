/*
 * Fills both texts; the copy button later reads the ID from its text.
 */
#include "title/CTransferAfterPopup.h"

#include "engine/device/Device.h"

void CTransferAfterPopup::init(const std::string& pass, const std::string& id) {
    idText->text = id;
    passText->text = pass;
}

void CTransferAfterPopup::CopyButton() {
    engine::Device::copyText(idText->text);
}
