#include "shell/dialogs/WebPopup.h"

#include "shell/scenes/CSceneManager.h"

void WebPopup::created() {
    webView = object().getBelow<LWebViewObject>();
    webView->message.add(this, [](const std::string& text) { CSceneManager::I()->GlobalAction(text); });
}

void WebPopup::loadUrl(const std::string& url) {
    webView->load(url);
    webView->setVisible(true);
}

void WebPopup::closeButton() {
    if (webView) webView->destroy();
    close();
}
