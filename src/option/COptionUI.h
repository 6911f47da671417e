// The entries of the options menu: web pages, popups, the friends and the picture book, and the way back to
// the title.
#pragma once

#include "engine/scene/Template.h"
#include "shell/overlay/CCommonAction.h"
#include "shell/overlay/Panel.h"

inline constexpr Panel GetOptionUI{"option/menu", Panel::MAIN, Panel::ACTIVE};

class COptionUI : public engine::Component {
public:
    // Pages of the server.
    void showAdministrator(); // its notices
    void showHelp();
    void ShowAgreement();
    void ShowFAQ();
    void ShowCopyright();

    // Popups.
    void showLink();
    void showSeeting();
    void ShowJewelConf(); // how many gems were paid for, and how many were given
    void ShowTransferBefore();

    void ShowFriend();
    void ShowPictureBook();
    void ConfirmReturntoTitle();

    engine::Template officialPopup, settingPopup, userBalancePopup, transferBeforePopup;
    engine::Ref<CCommonAction> List;

    void start() override { List->Show(CCommonAction::RIGHT); }
    REFLECT(COptionUI, officialPopup, settingPopup, userBalancePopup, transferBeforePopup, List,
        showAdministrator, showHelp, ShowAgreement, ShowFAQ, ShowCopyright, showLink, showSeeting,
        ShowJewelConf, ShowTransferBefore, ShowFriend, ShowPictureBook, ConfirmReturntoTitle)
};
