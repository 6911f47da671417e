// The page through which players reach the support.
#pragma once

#include "shell/dialogs/WebPopup.h"

class CContactPopup : public WebPopup {
public:
    void start() override;
    REFLECT(CContactPopup)
};
