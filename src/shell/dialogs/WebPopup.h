// A popup with a web page on the child "frame/WebObject". When the player has touched it, the page may ask for
// global actions; the popup stays open then.
#pragma once

#include "data/Enums.h"
#include "shell/dialogs/LWebViewObject.h"
#include "shell/dialogs/Popup.h"

class WebPopup : public Popup {
public:
    void loadUrl(const std::string& url);
    // The page goes at once, the window after it.
    void closeButton();

    void created() override;
    REFLECT(WebPopup, closeButton)

private:
    void obey(GLOBAL_ACTION action, const std::string& param);
    void write(const std::string& text);
    engine::Ref<LWebViewObject> webView;
    int opened_ = 0; // which touch has opened something last
};
