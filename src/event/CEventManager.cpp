/*
 * Settles which event a visit is for and brings up its top screen. The id is stored first, since
 * the event's other screens read it through getEventId(). A player who already has a record of the
 * event goes straight to Initialize(); otherwise the server is asked to start it, and a failure
 * leads home by way of a dialog.
 */
#include "event/CEventManager.h"

#include "data/CData.h"
#include "data/Event.h"
#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CInnerManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"

std::string CEventManager::getEventId() {
    // Without a manager the answer is the same "0" as for a visit without an event, so callers
    // need no check of their own.
    return I() ? I()->eventId : "0";
}

void CEventManager::created() {
    engine::Newest<CEventManager>::set(*this);
}

void CEventManager::StackCallback(engine::Object& me, engine::Object* obj, engine::Callback<void()> callback,
    CGlobalNavigation::TITLE title) {
    CGlobalNavigation::I()->OpenScreenOver(me, obj, title, std::move(callback));
}

void CEventManager::onSceneActiveAfter() {
    const SceneParamsRef params = CInnerManager::I()->GetSceneParams();
    const CTEvent* const event = CData::I()->GetOpenEvent(params ? params->text("eventId", "0") : "0", true);
    eventId = event ? event->id : "0";
    if (!event) return sendHome(true);
    if (CSave::I()->GetPlayerEventData(eventId)) return Initialize();
    CNetwork::I()->StartEvent(eventId, underLoading(then([this](int result) {
        // The answer may come after the player has left the scene.
        if (!isRunning()) return;
        if (result == NET_OK) return Initialize();
        // Only an answer of the server tells that there is no event.
        sendHome(isFromServer(result));
    })));
}

void CEventManager::Initialize() {
    COverlayManager::I()->showTemplateInMain(EventTopTemplate, {}, true, true);
    CSceneManager::I()->ShowEventTutorialHelp(eventId, EVENT_TUTORIAL_POS::TOP, false);
}

void CEventManager::sendHome(bool isClosed) {
    // The home screen opens from the dialog's callback, not beside the dialog.
    CSceneManager::I()->showSingleDialog(isClosed ? "イベント未開催" : "通信エラー",
        isClosed ? "イベントが開催されていません。\r\nホームに戻ります。"
                 : "通信エラーが発生しました。\r\nホームに戻ります。",
        then([](int) { CInnerManager::OpenScreen("home"); }));
}
