#include "shell/dialogs/WebPopup.h"

#include "engine/text/Text.h"
#include "shell/scenes/CSceneManager.h"

void WebPopup::created() {
    webView = object().getBelow<LWebViewObject>();
    webView->failed.add(this, [this] { write("ページを表示できませんでした"); });
    webView->message.add(this, [](const std::string& text) { CSceneManager::I()->GlobalAction(text); });
}

void WebPopup::loadUrl(const std::string& url) {
    write("読み込み中…");
    webView->load(url);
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
