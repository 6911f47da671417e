// Removes the downloaded pictures and sounds; the next start loads them again.
#pragma once

#include "shell/Popup.h"

class CTitleCacheClearPopup : public Popup {
public:
    void casheClear();
    REFLECT(CTitleCacheClearPopup, casheClear, close)
};
