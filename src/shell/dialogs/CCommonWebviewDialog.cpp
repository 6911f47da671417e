/*
 * Opens a web page in a dialog: the title and the page are set first, then the dialog grows into
 * view, and the scene manager runs the opening as one sequence.
 */
#include "shell/dialogs/CCommonWebviewDialog.h"

#include "engine/text/Text.h"
#include "net/CNetwork.h"
#include "shell/effects/CEffectManager.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CSceneManager.h"
#include "toolkit/action/Steps.h"

void CCommonWebviewDialog::Show(const std::string& url, const std::string& title) {
    object().find("frame/Title")->get<engine::Text>()->text = title;
    loadUrl(url);
}

// While it opens, taps reach nothing. Then it moves in front of whatever was opened meanwhile.
void CSceneManager::ShowWebviewDialog(const Text& url, const Text& title) {
    engine::Object* const dialog =
        COverlayManager::I()->showTemplateInModal(WebviewDialogTemplate, {}, true, true);
    if (!dialog) return;
    // Only after the check, since the end of the opening animation is what lifts it again.
    CEffectManager::I()->setOnTouch({});
    dialog->get<CCommonWebviewDialog>()->Show(url, title);
    runAction(Vel::Sequence::create({
        makeShowPopupAnimation(
            *dialog, *dialog->find("frame"), {engine::nobody, [] { CEffectManager::I()->setOffTouch(); }}),
        Vel::Wait::create(0.2f),
        Vel::Callback::create(dialog, [dialog] { dialog->moveToLast(); }),
    }));
}

void CSceneManager::ShowNoticePage(const Text& page, const Text& title) {
    // The two are joined as they are, without a separator.
    ShowWebviewDialog(CNetwork::NOTICE_URL() + page, title);
}
