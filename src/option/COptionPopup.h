// A popup of the options menu. One of them leads to the game's pages on the web, whose addresses the server's
// message table tells.
#pragma once

#include "shell/dialogs/Popup.h"

class COptionPopup : public Popup {
public:
    void showOfficialSite();
    void showOfficialAccount();
    REFLECT(COptionPopup, showOfficialSite, showOfficialAccount, close)
};
