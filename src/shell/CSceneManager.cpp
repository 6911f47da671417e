/*
 * Exchanges one scene for another behind the loading view. showScene notes the names and
 * parameters and raises the view; callbackShowLoading then starts changeScene, which removes the
 * old scene and adds the new one. If the parameters hold "needAsset", frameAssets fetches those
 * assets one at a time, steered by m_ScenePhase, before the view is hidden.
 */
#include "shell/CSceneManager.h"

#include "engine/OnlyOne.h"
#include "net/CNetwork.h"
#include "net/CResource.h"
#include "shell/CGlobalNavigation.h"
#include "shell/COverlayManager.h"
#include "state/CSave.h"
#include "toolkit/Log.h"

using engine::nextFrame;
using engine::seconds;
using engine::until;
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
    // A second manager stops here and adds no overlay.
    if (!engine::OnlyOne<CSceneManager>::claim(*this)) return;
    if (Scenes::find("overlay")) return;
    Vel::C::LOG("add loadOverlay");
    Scenes::add("overlay");
}

void CSceneManager::frame() {
    Action::frame();
    frameAssets();
}

CSceneManager::Params CSceneManager::getSceneParams() const {
    return m_sceneParams ? m_sceneParams : std::make_shared<SceneParams>();
}

bool CSceneManager::isLoginBonusWaiting() {
    return !CSave::I()->GetPlayerLoginBonusList().empty();
}

void CSceneManager::showPrevScene(Params param) {
    if (!m_strPrevSceneName.empty()) showScene(m_strPrevSceneName, param);
}

void CSceneManager::showScene(Text name, Params param) {
    if (name == "main_inner") {
        // The bonus comes before the main scene, and param isn't passed on to it.
        if (isLoginBonusWaiting()) return showScene("login_bonus", nullptr);
        // A player without any progress has nothing to see but the first quest.
        if (CSave::I()->GetTutorialFlag() == TUTORIAL_FLAG::FINISH &&
            CSave::I()->GetQuestProgress().empty()) {
            if (!param) param = std::make_shared<SceneParams>();
            param->set("startActiveName", Text("quest"));
        }
    }
    // Checked before the navigation, names and loading view are touched, so an unknown scene
    // leaves the present one working.
    if (!Scenes::exists(name)) return Vel::C::LOG_E("no scene \"" + name + "\"");

    if (auto* navigation = CGlobalNavigation::I()) navigation->ResetStackCallback();
    m_strPrevSceneName = activeSceneName();
    m_strNextSceneName = name;
    m_sceneParams = param;
    m_bshowingLoad = true;
    if (auto* overlay = COverlayManager::I()) {
        overlay->showAllLoading(true);
        overlay->DestroyAllTemplate();
    }
    for (const auto& [id, dialog] : m_Dialogs)
        if (dialog) dialog->destroy();
}

void CSceneManager::callbackShowLoading() {
    run(changeScene(activeSceneName(), m_strNextSceneName));
}

engine::Routine CSceneManager::changeScene(Text from, Text to) {
    // The old scene goes first, as its objects may still use the bundles cleared next.
    co_await until(Scenes::remove(from));
    Vel::C::LOG("unloaded scene:" + from);
    if (auto* resources = CResource::I()) resources->ClearAssetBundle();
    co_await nextFrame();
    Scenes::load("blank");
    co_await seconds(0.1f);
    Scenes::add("overlay");
    co_await nextFrame();
    co_await until(Scenes::remove("blank"));
    if (to == "login_bonus")
        if (auto* resources = CResource::I()) resources->startReserveUnloadAsset();
    co_await until(Scenes::addLater(to));
    Vel::C::LOG("loaded scene:" + to);
    // The overlay must not become the active scene: activeSceneName tells the next change which
    // scene to remove.
    if (engine::Object* scene = Scenes::at(1); scene && scene->name() != "overlay") Scenes::setActive(*scene);
    co_await seconds(0.01f);
    // With assets to fetch, the loading view stays until END_ASSET.
    if (getSceneParams()->has("needAsset"))
        m_ScenePhase = SCENE_PHASE::START_ASSET;
    else
        COverlayManager::I()->hideAllLoading();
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
    using Names = std::vector<std::string>;
    // With a, b and c listed, a is requested and success leaves b and c for the next frame; an
    // empty list ends the phase.
    const Names* names = m_sceneParams->get<Names>("needAsset");
    if (!names || names->empty()) {
        m_ScenePhase = SCENE_PHASE::END_ASSET;
        return;
    }
    // Set before the request, so that a reply arriving at once isn't overwritten, which would
    // leave the phase waiting for good.
    m_ScenePhase = SCENE_PHASE::WAIT_ASSET;
    // The rest of the list is copied beforehand, because names points into the parameters that the
    // reply replaces.
    CNetwork::I()->downloadAsset(names->front(),
                                 {this, [this, left = Names(names->begin() + 1, names->end())](int result) {
                                      // After a failure the list is unchanged, so the next frame
                                      // asks for the same asset again. The third failure in a row
                                      // gives up; a success starts the count anew.
                                      m_ScenePhase = SCENE_PHASE::START_ASSET;
                                      if (result == 1) {
                                          m_nFailedFetches = 0;
                                          m_sceneParams->set("needAsset", left);
                                      } else if (++m_nFailedFetches >= FETCH_TRIES) {
                                          m_nFailedFetches = 0;
                                          m_ScenePhase = SCENE_PHASE::END_ASSET;
                                          showErrorAndReturnToTitle();
                                      }
                                  }});
}

void CSceneManager::showErrorAndReturnToTitle() {
    showSingleDialog("エラー", "通信エラー\r\nタイトルへ戻ります",
                     {this, [this](int) { showScene("title", nullptr); }});
}
