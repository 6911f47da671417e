/*
 * Shows the version once at start and refreshes the ID in every frame, while the button methods
 * open the menu and the dialog for the official account.
 */
#include "title/CTitleMenuManager.h"

#include "data/CData.h"
#include "engine/device/Device.h"
#include "engine/file/Settings.h"
#include "shell/dialogs/Popup.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"

using engine::Settings::text;

void CTitleMenuManager::start() {
    verText->text = "Ver." + text("applicationVersion");
}

// The account may change here.
void CTitleMenuManager::frame() {
    Action::frame();
    const std::string id = CSave::I()->GetDisplayId();
    idText->text = "ID:" + id;
    // Without an ID the whole text is hidden, so that no bare "ID:" is left standing.
    idText->object().setActive(!id.empty());
}

void CTitleMenuManager::showMenuPopup() {
    Popup::open(menuTemplate);
}

void CTitleMenuManager::ShowOfficialAccountPopup() {
    const auto openPage = [] { engine::Device::openInBrowser(CData::OFFICIAL_ACCOUNT_URL()); };
    CSceneManager::I()->showSelectDialog("公式アカウント",
        "Vessarine\r\n公式アカウントを\r\n確認しますか？\r\n\r\n※ウェブブラウザが起動します",
        {this,
            [openPage](int id) {
                // The first answer does nothing; the second opens the page in the browser.
                CSceneManager::I()->hideSelectDialog(id, {engine::nobody, openPage});
            }},
        {});
}
