// The web page dialog that all screens share: notices, help and the like.
#pragma once

#include "shell/dialogs/WebPopup.h"

class CCommonWebviewDialog : public WebPopup {
public:
    void Show(const std::string& url, const std::string& title);
    REFLECT(CCommonWebviewDialog)
};
