/*
 * A change is driven by the loading view: showScene notes the target and raises the view, which
 * calls _callbackShowLoading once it covers the screen, and that runs the routine that swaps the
 * scenes. Bundles listed under "needAsset" are then fetched one at a time by a small state machine
 * that frame steps, and the view hides after the last one. isLeaving_ holds from showScene until
 * endLoadOverlay; a further request in that time replaces the target and the parameters but starts
 * no second change.
 */
#include "shell/scenes/CSceneManager.h"

#include "engine/OnlyOne.h"
#include "net/CNetwork.h"
#include "net/CResource.h"
#include "net/NetResult.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "state/CSave.h"
#include "toolkit/Log.h"

using engine::nextFrame;
using engine::seconds;
namespace Scenes = engine::Scenes;

namespace {

constexpr int FETCH_TRIES = 3;

std::string activeSceneName() {
    const engine::Object* scene = Scenes::active();
    return scene ? scene->name() : "";
}

} // namespace

CSceneManager* CSceneManager::I() {
    return engine::OnlyOne<CSceneManager>::get();
}

void CSceneManager::created() {
    // A second manager stops here, so it adds no overlay of its own.
    if (!engine::OnlyOne<CSceneManager>::claim(*this)) return;
    if (Scenes::find("overlay")) return;
    Vel::C::LOG("add loadOverlay");
    Scenes::add("overlay");
}

void CSceneManager::frame() {
    Action::frame();
    frameAssets();
}

// While none are stored, each call makes a new object, so whatever a caller sets in it is lost.
CSceneManager::Params CSceneManager::getSceneParams() const {
    return m_sceneParams ? m_sceneParams : std::make_shared<SceneParams>();
}

void CSceneManager::endLoadOverlay() {
    m_bLoadedOverlay = true;
    isLeaving_ = false;
}

// Does nothing until a change has begun from an active scene, since the name is empty before that.
void CSceneManager::showPrevScene(Params param) {
    if (!m_strPrevSceneName.empty()) showScene(m_strPrevSceneName, param);
}

bool CSceneManager::showScene(Text name, Params param) {
    if (name == "main_inner") {
        // The caller's parameters are dropped on this detour.
        if (isLoginBonusWaiting()) return showScene("login_bonus", nullptr);
        // A player without any progress has nothing to see but the first quest.
        if (!CSave::I()->isInTutorial() && CSave::I()->GetQuestProgress().empty()) {
            if (!param) param = std::make_shared<SceneParams>();
            param->set("startActiveName", Text("quest"));
        }
    }
    if (!Scenes::exists(name)) {
        Vel::C::LOG_E("no scene \"" + name + "\"");
        return false;
    }

    if (auto* navigation = CGlobalNavigation::I()) navigation->ResetStackCallback();
    m_strNextSceneName = name;
    m_sceneParams = param;
    if (std::exchange(isLeaving_, true)) return true; // the change under way leads there instead
    m_strPrevSceneName = activeSceneName();
    m_bshowingLoad = true;
    // Ends any fetching for the old scene, as endFetch ignores a reply that arrives in this phase.
    m_ScenePhase = SCENE_PHASE::NONE;
    if (auto* overlay = COverlayManager::I()) {
        overlay->showAllLoading(true);
        overlay->DestroyAllTemplate();
    }
    for (const auto& [id, dialog] : m_Dialogs)
        if (dialog) dialog->destroy();
    return true;
}

void CSceneManager::_callbackShowLoading() {
    run(_callbackLoadScene(activeSceneName()));
}

void CSceneManager::_callbackHideLoading() {
    run(_callbackUnLoadScene("loading"));
}

engine::Routine CSceneManager::_callbackUnLoadScene(Text name) {
    const Scenes::Done isGone = Scenes::remove(name);
    while (!isGone()) co_await nextFrame();
    m_bshowingLoad = false;
}

engine::Routine CSceneManager::_callbackLoadScene(Text from) {
    const Scenes::Done isGone = Scenes::remove(from);
    while (!isGone()) co_await nextFrame();
    Vel::C::LOG("unloaded scene:" + from);
    if (auto* resources = CResource::I()) resources->ClearAssetBundle();
    co_await nextFrame();
    Scenes::load("blank");
    co_await seconds(0.1f);
    // Read only after these waits, so that a showScene call during the unloading still decides
    // where the change leads.
    const Text to = m_strNextSceneName;
    Scenes::add("overlay");
    COverlayManager::I()->showAllLoading(false); // goes on covering the screen
    co_await nextFrame();
    const Scenes::Done isBlankGone = Scenes::remove("blank");
    while (!isBlankGone()) co_await nextFrame();
    if (to == "login_bonus")
        if (auto* resources = CResource::I()) resources->startReserveUnloadAsset();
    Scenes::add(to);
    Vel::C::LOG("loaded scene:" + to);
    // The active scene is the one that the next change removes and remembers as the previous one,
    // so the overlay must not take that place.
    if (engine::Object* scene = Scenes::at(1); scene && scene->name() != "overlay") Scenes::setActive(*scene);
    co_await seconds(0.01f);
    if (isLeaving_) co_return; // another change has begun meanwhile
    if (!getSceneParams()->has("needAsset")) co_return COverlayManager::I()->hideAllLoading();
    // The key was found, so m_sceneParams can't be null here. A value of another type counts as an
    // empty list, which merely hides the view.
    const auto* names = m_sceneParams->get<std::vector<Text>>("needAsset");
    neededAssets_ = names ? *names : std::vector<Text>();
    failedFetches_ = 0;
    m_ScenePhase = SCENE_PHASE::START_ASSET;
}

void CSceneManager::frameAssets() {
    switch (m_ScenePhase) {
    case SCENE_PHASE::NONE:
    case SCENE_PHASE::WAIT_ASSET: return;
    case SCENE_PHASE::START_ASSET: return fetchNextAsset();
    case SCENE_PHASE::END_ASSET: m_ScenePhase = SCENE_PHASE::NONE; COverlayManager::I()->hideAllLoading();
    }
}

void CSceneManager::fetchNextAsset() {
    // The phase is set before the request, so that endFetch accepts the reply even if it comes at
    // once.
    m_ScenePhase = neededAssets_.empty() ? SCENE_PHASE::END_ASSET : SCENE_PHASE::WAIT_ASSET;
    if (neededAssets_.empty()) return;
    CNetwork::I()->downloadAsset(
        neededAssets_.front(), then([this](int result) { endFetch(result == NET_OK); }));
}

// A success drops the front bundle and clears the count. A failure leaves it in front, so the next
// frame asks for it again: after two failures and a success the next bundle follows, but a third
// failure in a row gives up and shows the error.
void CSceneManager::endFetch(bool isFetched) {
    if (m_ScenePhase != SCENE_PHASE::WAIT_ASSET) return; // the scene has changed meanwhile
    m_ScenePhase = SCENE_PHASE::START_ASSET;
    if (isFetched) {
        neededAssets_.erase(neededAssets_.begin());
        failedFetches_ = 0;
    } else if (++failedFetches_ == FETCH_TRIES) {
        m_ScenePhase = SCENE_PHASE::END_ASSET;
        showErrorAndReturnToTitle();
    }
}

void CSceneManager::tellAndReturnToTitle(const Text& title, const Text& message) {
    showSingleDialog(title, message, then([this](int) { showScene("title", nullptr); }));
}

void CSceneManager::showErrorAndReturnToTitle(const Text& reason) {
    tellAndReturnToTitle("エラー", reason + "\r\nタイトルへ戻ります");
}
