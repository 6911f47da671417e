#include "shell/dialogs/WebPopup.h"

#include "engine/text/Text.h"
#include "shell/scenes/CSceneManager.h"

void WebPopup::created() {
    webView = object().getBelow<LWebViewObject>();
    webView->failed.add(this, [this] { write("ページを表示できませんでした"); });
    webView->message.add(this, [this](const std::string& text) {
        if (const auto asked = CSceneManager::readAction(text)) obey(asked->first, asked->second);
    });
    webView->link.add(this, [this](const std::string& url) { obey(GLOBAL_ACTION::WEB, url); });
}

// A page does nothing by itself, and a touch opens no more than one dialog or browser.
void WebPopup::obey(GLOBAL_ACTION action, const std::string& param) {
    const int touch = webView->touches();
    const bool opens = action == GLOBAL_ACTION::NOTICE || action == GLOBAL_ACTION::WEB;
    if (touch == 0 || (opens && std::exchange(opened_, touch) == touch)) return;
    CSceneManager::I()->GlobalAction(action, param);
}

void WebPopup::loadUrl(const std::string& url) {
    write("読み込み中…");
    webView->load(url);
    opened_ = 0;
    webView->setVisible(true);
}

// In place of the page.
void WebPopup::write(const std::string& text) {
    object().find("frame/waiting")->get<engine::Text>()->text = text;
}

void WebPopup::closeButton() {
    if (webView) webView->destroy();
    write(""); // it would show while the frame closes
    close();
}
