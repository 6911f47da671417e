// The text of the terms of use.
#pragma once

#include "shell/dialogs/WebPopup.h"

class CAgreementPopup : public WebPopup {
public:
    void start() override;
    REFLECT(CAgreementPopup)
};
