/*
 * Slides the notices in once their scene is active, stacks the way back to the home screen and
 * clears the overlay's selection.
 */
#include "notice/CNoticeManager.h"

#include "notice/CNoticeModel.h"
#include "shell/overlay/CCommonAction.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/CInnerManager.h"

void CNoticeManager::created() {
    engine::Newest<CNoticeManager>::set(*this);
}

void CNoticeManager::onSceneActiveAfter() {
    ShowNotice();
    CGlobalNavigation::I()->StackCallback(
        then([] { CInnerManager::OpenScreen("home"); }), CGlobalNavigation::none, "notice");
    COverlayManager::I()->SetSelected({});
}

void CNoticeManager::ShowNotice() {
    // Without a panel nothing happens.
    if (engine::Object* const panel = GetNoticePanel())
        panel->get<CCommonAction>()->Show(CCommonAction::RIGHT);
}
