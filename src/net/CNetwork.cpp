/*
 * Posts operations to the game server and leads their replies through one queue back to the
 * callers. RunNetwork adds the common fields and seals the form, received queues the decoding, and
 * frame starts one queued step at a time, down to handle, which applies the reply's data before
 * the caller hears of it. isHandling_ keeps the queue shut while a step runs on over several
 * frames, so each path that sets it must also clear it. Plain pages and pictures go past the
 * queue.
 */
#include "net/CNetwork.h"

#include "data/CData.h"
#include "engine/OnlyOne.h"
#include "engine/device/Device.h"
#include "engine/draw/Texture.h"
#include "engine/file/Settings.h"
#include "engine/net/Http.h"
#include "engine/text/Characters.h"
#include "engine/thread/Background.h"
#include "net/Envelope.h"
#include "net/NetResult.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"
#include "toolkit/Log.h"
#include "toolkit/Random.h"

#include <random>

const std::string CNetwork::NETWORK_ERROR_TITLE = "通信エラー";
const std::string CNetwork::NETWORK_ERROR_MESSAGE = "通信エラーが発生しました\n[Code:{0}]";

namespace {

std::string byteCount(const std::string& text) {
    return Vel::formatNumber(int64_t(text.size()), "#,###,###,##0") + "Bytes";
}

// With a spread the number shown wavers about the percent, so 40 with 5 lies around 35 to 45.
// Without an overlay nothing happens.
void setProgress(int percent, int spread = 0) {
    if (auto* overlay = COverlayManager::I())
        overlay->setLoadingProgress(float(percent + (spread ? Vel::C::mt_rand(-spread, spread) : 0)));
}

void hideMiniLoading() {
    if (auto* overlay = COverlayManager::I()) overlay->hideMiniLoading();
}

// Unlike the game's dice, it never repeats itself, also after a restart.
std::string newRequestId() {
    std::random_device random;
    // The cast has to come before the shift, since a 32-bit draw cannot be shifted by 32. The two
    // draws then fill the upper and lower half.
    return std::to_string(std::uint64_t(random()) << 32 | random());
}

void reportEvents(const CNetwork::Reply& reply) {
    const auto events = reply.List<Vel::DataRef>("Adjust");
    if (!events) return;
    for (const Vel::DataRef& event : *events) {
        if (!event) continue;
        const int pay = event->Int("pay");
        engine::Device::track({event->String("token"), double(pay), pay ? "JPY" : ""});
    }
}

} // namespace

CNetwork* CNetwork::I() {
    return engine::OnlyOne<CNetwork>::get();
}

const std::string& CNetwork::NETWORK_URL() {
    return engine::Settings::text("networkUrl");
}
const std::string& CNetwork::NOTICE_URL() {
    return engine::Settings::text("noticeUrl");
}
const std::string& CNetwork::ASSET_BUNDLE_URL() {
    return engine::Settings::text("assetBundleUrl");
}

void CNetwork::created() {
    engine::OnlyOne<CNetwork>::claim(*this);
}

// --- requests ---

void CNetwork::RunNetwork(const Text& url, Vel::DataRef param, Answered callback) {
    if (!param) return;
    if (url.empty() || !CData::USE_SERVER) return callback(NET_OK, std::make_shared<Reply>());

    // Taken before the common fields are set: the random number among them differs on each try,
    // and a repeated request would not find its old id again.
    const Text asked = url + param->toJson();
    // try_emplace keeps an id that is already there, and uses the new one just for a request not
    // yet waiting.
    const Text& requestId = unanswered_.try_emplace(asked, newRequestId()).first->second;
    const Answered answered = then([this, asked, callback](int result, Vel::DataRef reply) {
        // Erased before the callback, so a caller that asks the same again from there gets a new
        // id. An unheard result keeps the id for the next try.
        if (!isUnheard(result)) unanswered_.erase(asked);
        callback(result, reply);
    });

    // From here on the caller's own store is changed, so its JSON no longer matches the key taken
    // above.
    param->set("__R__", Vel::C::rand());
    param->set("userId", CSave::I()->getUserId());
    param->set("uuId", CSave::I()->getUUId());
    param->set("dataVersion", CSave::I()->GetDataVersion());
    param->set("requestId", requestId);
    // Where a reply was lost, this is still the old number, and the server tells everything anew.
    param->set("changes", CSave::I()->getChanges());
    param->set("OS", "Android");
    param->set("applicationVersion", engine::Settings::text("applicationVersion"));

    const auto [g, c] = Envelope::seal(param->toJson(), AK(), Envelope::C_());
    Vel::C::LOG("↑Upload:" + byteCount(g));
    setProgress(20);
    htmlAccess(NETWORK_URL() + url, g, c,
        then([this, answered](int result, const Text& text) { received(result, text, answered); }));
}

const std::string& CNetwork::AK() {
    const std::string& uuId = CSave::I()->getUUId();
    return uuId.empty() ? engine::Settings::text("fallbackIdentity") : uuId;
}

void CNetwork::htmlAccess(
    const Text& url, const Text& jsonParam, const Text& keyJson, Gives<const Text&> callback) {
    Vel::C::LOG(url);
    access({.url = url, .form = {{"g", jsonParam}, {"c", keyJson}}}, NET_HTTP_ERROR, callback);
}

void CNetwork::simpleHtmlAccess(const Text& url, Gives<const Text&> callback) {
    Vel::C::LOG("simple:" + url);
    access({.url = url}, NET_TRANSPORT_FAILED, callback);
}

void CNetwork::access(const engine::HttpRequest& request, int refused, Gives<const Text&> callback) {
    engine::Http::send(request, then([url = request.url, refused, callback](const engine::HttpReply& reply) {
        if (reply.status == 0) Vel::C::LOG_E(reply.error);
        Vel::C::LOG("url:" + url + "\n" + std::to_string(reply.status));
        Vel::C::LOG("↓Download:" + byteCount(reply.body));
        // Status 0 means that no reply came at all. Another failure takes the code that the caller
        // chose: a 500 is NET_HTTP_ERROR for an operation, but NET_TRANSPORT_FAILED for a plain
        // page.
        const int failed = reply.status == 0 ? int(NET_TRANSPORT_FAILED) : refused;
        callback(reply.isOk() ? int(NET_OK) : failed, reply.body);
    }));
}

void CNetwork::received(int result, const Text& text, Answered callback) {
    if (!isAlive()) return; // nobody would take the reply from the list
    setProgress(40, 5);
    // Failures queue as well, so that their dialog waits until one can be shown.
    m_ActionList.push_back([this, result, text, callback] {
        // The caller gets this one code whichever way the transport failed; the finer one goes to
        // endFailed for the common dialog.
        const auto fail = [callback] { callback(NET_TRANSPORT_FAILED, std::make_shared<Reply>()); };
        if (result != NET_OK) return endFailed(result, fail);
        isHandling_ = true;
        // The background job writes to this shared slot and touches no member of the client; the
        // slot lives as long as either side holds it.
        auto decoded = std::make_shared<Vel::DataRef>();
        engine::Background::run([text, decoded] { *decoded = Envelope::open(text); },
            then([this, decoded, callback] { AfterRunNetwork(*decoded, callback); }));
    });
}

// --- replies ---

void CNetwork::AfterRunNetwork(Vel::DataRef retParam, Answered callback) {
    if (!isAlive()) return;
    isHandling_ = false;
    // At the front, so that this reply is handled before those that came in while it was decoded.
    m_ActionList.push_front([this, retParam, callback] { handle(retParam, callback); });
}

void CNetwork::frame() {
    // A scene change takes the overlay away for some frames, and the dialogs with it: replies wait. They also
    // wait for the one before: the rest of its lists would replace newer ones.
    if (m_ActionList.empty() || isHandling_ || !CSceneManager::canShowDialogs()) return;
    // Moved out and removed before it runs, because the step may itself change the list.
    const auto next = std::move(m_ActionList.front());
    m_ActionList.pop_front();
    next();
}

void CNetwork::handle(Vel::DataRef reply, const Answered& callback) {
    const int code = reply->Int("success");
    // Returns before isHandling_ is set, and the operation's callback is not called: the dialog
    // takes over.
    if (endsGame(code, *reply)) return;
    // Guarded, so that a malformed event does not keep the reply from its caller.
    engine::guarded("Adjust", [&] { reportEvents(*reply); });

    // Set before the loading starts, as that may go on over several frames. The end of applyPlayer
    // clears it.
    isHandling_ = reply->contains("Template") || reply->contains("userData");
    if (reply->contains("Template")) {
        // The player's data waits until the master tables are in. applyPlayer follows even without
        // any userData, since it reopens the queue and calls back.
        run(CData::I()->loadFirstDataFromServer(reply->Data("Template"), then([this, reply, callback] {
            setProgress(60, 7);
            applyPlayer(reply, callback);
        })));
    } else if (reply->contains("userData")) {
        setProgress(70, 7);
        applyPlayer(reply, callback);
    } else if (code < NET_ERRORS_BELOW) {
        // A reply that brought tables or player data does not get here: its code goes to the
        // caller once the data is applied.
        endFailed(code, [callback, code, reply] { callback(code, reply); });
    } else {
        callback(code, reply);
    }
}

void CNetwork::applyPlayer(Vel::DataRef reply, Answered callback) {
    const auto end = [this, reply, callback] {
        // Cleared before the callback, so the queue is open again whatever the caller does next.
        isHandling_ = false;
        callback(reply->Int("success"), reply);
    };
    if (!reply->contains("userData")) return end();
    run(CSave::I()->ApplySaveData(reply->Data("userData"), then([end] {
        // Also what an earlier reply should have told, whichever screen asks now.
        if (auto* overlay = COverlayManager::I()) overlay->UpdateHomeHeader();
        setProgress(90, 7);
        end();
    })));
}

void CNetwork::endFailed(int code, const std::function<void()>& callBack) {
    CSceneManager* const scenes = CSceneManager::I();
    if (!scenes) return callBack();
    // The dialog number tells whether the caller spoke for itself: 7 before and 8 after the
    // callback means that it showed its own, and the common one is left out. A common one still
    // open also suffices, so several failures in a row do not pile up.
    const int lastDialog = scenes->lastDialog();
    hideMiniLoading();
    callBack();
    const bool isTold = scenes->lastDialog() != lastDialog || scenes->isDialogOpen(errorDialog_);
    // The callback may have begun a scene change, and then no dialog can be shown.
    if (isTold || !CSceneManager::canShowDialogs()) return;
    scenes->showSingleDialog(NETWORK_ERROR_TITLE, CMSG::F(NETWORK_ERROR_MESSAGE, code), nullptr);
    errorDialog_ = scenes->lastDialog();
}

bool CNetwork::endsGame(int code, const Reply& reply) {
    const auto dialog = [this](const Text& title, const Text& message) {
        hideMiniLoading();
        CSceneManager::I()->showSingleDialog(title, message, then([this](int) { returnToTitle(); }));
    };
    switch (code) {
    case NET_ACCOUNT_STOPPED:
        dialog("アカウント停止中", "不整なデータを確認したため\r\n現在のアカウントを停止中です");
        return true;
    case NET_DATA_UPDATED: dialog("データ更新", "データが更新されました\r\nタイトルに戻ります"); return true;
    case NET_MAINTENANCE: {
        Text message =
            reply.String("maintenance_message", "ただいまメンテナンス中のためゲームをプレイできません");
        // The default above serves a reply without the field; this one replaces a message that is
        // there but blank.
        if (engine::isBlank(message)) message = "只今メンテナンス中のためゲームをプレイできません";
        dialog("メンテナンス中", message);
        return true;
    }
    case NET_APP_UPDATE_REQUIRED:
        hideMiniLoading();
        CSceneManager::I()->showSelectDialog("アプリバージョンエラー",
            "アプリのアップデートが必要です\r\nアップデートしますか？\r\n\r"
            "\nアップデートしない場合\r\nゲームをプレイすることができません",
            {this,
                [this](int) {
                    // The title is asked for before the browser opens. Declining leads to the
                    // title as well.
                    returnToTitle();
                    engine::Device::openInBrowser(CData::STORE_URL());
                }},
            then([this](int) { returnToTitle(); }), true);
        return true;
    default: return false;
    }
}

void CNetwork::returnToTitle() {
    if (auto* overlay = COverlayManager::I()) overlay->hideBars(false);
    CSceneManager::I()->showScene("title", nullptr);
}

// --- operations in general ---

void CNetwork::ask(const Text& path, Fields fields, Result rule, Done callback) {
    ask(path, fields, [rule, callback](int result, const Reply& reply) {
        // A failed transport hands over an empty reply, so under REPLY the caller gets 0, and
        // under PIPELINE the error code.
        callback(rule == PIPELINE ? result : reply.Int("success"));
    });
}

void CNetwork::ask(const Text& path, Fields fields, std::function<void(int, const Reply&)> read) {
    ask(path, fields, [read](int result, Vel::DataRef reply) { read(result, *reply); });
}

void CNetwork::ask(const Text& path, Fields fields, std::function<void(int, Vel::DataRef)> read) {
    const auto answered = [this, path, read](int result, Vel::DataRef reply) {
        // A reader that throws is run a second time, with the undecodable reply. It should
        // therefore take all its values before it calls back, or its caller could be called twice.
        // The second run is not guarded.
        if (engine::guarded(path, [&] { read(result, reply); })) return;
        endFailed(NET_UNDECIPHERABLE, [&] { read(NET_UNDECIPHERABLE, Envelope::undecodable()); });
    };
    RunNetwork(path, std::make_shared<Reply>(fields), then(answered));
}

// The script goes to the master data, where the story player reads it.
void CNetwork::askScenario(const Text& path, Fields fields, int missing, Done callback) {
    ask(path, fields, [missing, callback](int, const Reply& reply) {
        // The transport's result is not looked at: a failed request has no scenario either, and so
        // gives the same missing code.
        if (!reply.contains("scenario")) return callback(missing);
        // Stored before the callback, so that the caller can start the story at once.
        CData::I()->UpdateScenarioData(reply.String("scenario"));
        callback(reply.Int("success"));
    });
}

// --- plain pages and pictures ---

void CNetwork::simpleRunNetwork(
    const Text& url, engine::Callback<void(Text)> callback, engine::Callback<void()> failure) {
    // This reply does not wait in the queue, so it may come during a scene change, and no common
    // error dialog is shown for it.
    simpleHtmlAccess(NETWORK_URL() + url, then([callback, failure](int result, const Text& text) {
        result == NET_OK ? callback(text) : failure();
    }));
}

void CNetwork::GetBannerImageAsync(
    const Text& imageId, engine::Callback<void(std::shared_ptr<engine::Texture>)> callback) {
    engine::Http::send({.url = NETWORK_URL() + "u/images/" + imageId},
        then([callback, imageId](const engine::HttpReply& reply) {
            // A null texture tells the caller that the picture could not be had.
            callback(reply.isOk() ? engine::Texture::fromMemory(reply.body, imageId) : nullptr);
        }));
}
