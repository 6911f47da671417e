// Removes the downloaded pictures and sounds; the next start loads them again.
#pragma once

#include "shell/dialogs/Popup.h"

class CTitleCacheClearPopup : public Popup {
public:
    void casheClear();
    REFLECT(CTitleCacheClearPopup, casheClear, close)
};
