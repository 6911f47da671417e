// The panel of the notices, which shows their page.
#pragma once

#include "shell/dialogs/WebPopup.h"
#include "shell/overlay/Panel.h"

inline constexpr Panel GetNoticePanel{"notice/panel"};

class CNoticeModel : public WebPopup {
public:
    void start() override;
    REFLECT(CNoticeModel)
};
