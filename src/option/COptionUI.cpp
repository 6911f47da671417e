/*
 * Carries out the entries of the options menu. Web pages are shown through CSceneManager, small
 * dialogs through Popup, and the friends and the picture book slide in as panels through
 * openPanel. Two entries do not act at once: the picture book waits for its data, and the return
 * to the title waits for a confirmation.
 */
#include "option/COptionUI.h"

#include "data/CData.h"
#include "friend/CFriendUI.h"
#include "net/CNetwork.h"
#include "shell/dialogs/Confirm.h"
#include "shell/dialogs/Popup.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"
#include "toolkit/Parts.h"
#include "unit/book/CPictureBookUI.h"

namespace {

// The title bar names no page that is opened from here, so the page shows its own title.
void openPanel(const Panel& panel) {
    engine::Object* const opened = panel();
    if (opened) parts::show(*opened, "title", true);
    // A panel without a CCommonAction cannot slide, so it is not handed to the navigation.
    if (auto* slide = opened ? opened->get<CCommonAction>() : nullptr)
        CGlobalNavigation::I()->OpenPanel(*slide, CGlobalNavigation::none);
}

} // namespace

// --- pages ---

void COptionUI::showAdministrator() {
    CSceneManager::I()->ShowNoticePage("Notice/noticeList", "お知らせ");
}
void COptionUI::showHelp() {
    CSceneManager::I()->ShowNoticePage("Notice/helpIndex", "ヘルプ");
}
void COptionUI::ShowAgreement() {
    CSceneManager::I()->ShowNoticePage("TermsText", "利用規約/プライバシーポリシー");
}
void COptionUI::ShowFAQ() {
    CSceneManager::I()->ShowNoticePage("Contact?userId=" + CSave::I()->GetDisplayId(), "FAQ/お問い合わせ");
}
void COptionUI::ShowCopyright() {
    CSceneManager::I()->ShowWebviewDialog(
        CNetwork::NETWORK_URL() + "copyright/index.html", CMSG::T("OPTION_COPYRIGHT_TITLE"));
}

// --- popups ---

void COptionUI::showLink() {
    Popup::open(officialPopup);
}
void COptionUI::showSeeting() {
    Popup::open(settingPopup);
}
void COptionUI::ShowTransferBefore() {
    Popup::open(transferBeforePopup);
}

void COptionUI::ShowJewelConf() {
    engine::Object* const popup = Popup::open(userBalancePopup);
    // If the popup did not open, there is nothing to write into.
    if (!popup) return;
    const CSave& save = *CSave::I();
    parts::write(*popup, "Dialog/Title", CMSG::T("OPTION_BALANCE_TITLE"));
    parts::write(
        *popup, "Dialog/contents", CMSG::T("OPTION_BALANCE_DETAIL", save.getPruby(), save.getFruby()));
    parts::write(*popup, "Dialog/red", CMSG::T("OPTION_BALANCE_DETAIL_RED"));
}

// --- further on ---

void COptionUI::ShowFriend() {
    openPanel(GetFriendObject);
}

void COptionUI::ShowPictureBook() {
    // The two loads run one after the other, and the page opens after the second.
    CData::I()->LoadSkillData(then([this] {
        CData::I()->LoadCharacterEvolution(then([this] {
            // The menu may have been left while the data was loading; the page must not open over
            // another screen then.
            if (isRunning()) openPanel(GetPictureBookObject);
        }));
    }));
}

void COptionUI::ConfirmReturntoTitle() {
    confirm("タイトル画面へ", "タイトル画面に戻ります。\nよろしいですか？",
        then([] { CSceneManager::I()->showScene("title", nullptr); }));
}
