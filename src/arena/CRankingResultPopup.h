// How the player fared in the ranking arena that ended last, with its rewards.
#pragma once

#include "shell/dialogs/Popup.h"

class CRankingResultPopup : public Popup {
public:
    void start() override;

    REFLECT(CRankingResultPopup, close)
};
