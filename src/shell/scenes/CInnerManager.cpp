/*
 * Shows one screen of the menu at a time and switches between them with a slide, a fade, a new
 * background and other music. The screens are the children of its object, found by name.
 * OpenScreen goes through the checks of FlickInnerScene to FlickInnseScene, which starts three
 * animations side by side: one for the leaving screen, one for the entering screen and one for the
 * background. The hooks of both screens and of the overlay are called from the first two.
 * m_bAnimating is set before they start and cleared by the last step of the entering one, and
 * until then a further switch is refused.
 */
#include "shell/scenes/CInnerManager.h"

#include "data/CData.h"
#include "data/Parameter.h"
#include "net/CResource.h"
#include "shell/effects/CAudio.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/Log.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"
#include "toolkit/touch/LInnerTouchManager.h"

using engine::Object;

namespace {

constexpr float SCREEN_WIDTH = CData::DEFAULT_WIDTH / CData::PIXEL_PER_UNIT;

engine::SpritePtr backgroundOf(const std::string& name) {
    return CResource::I()->getMainBGSprite(name);
}

} // namespace

void CInnerManager::created() {
    engine::Newest<CInnerManager>::set(*this);
    CResource::I()->ResetTextureCache();
}

void CInnerManager::start() {
    for (Object* screen : object().children()) {
        // The object's name is the key, so a second child of the same name would replace the
        // first.
        m_InnerObjects[screen->name()] = screen;
        screen->setActive(false);
    }
    startActiveName = CSceneManager::I()->getSceneParams()->text("startActiveName", startActiveName);
    if (!m_InnerObjects.contains(startActiveName)) startActiveName = "home"; // never an empty menu
    m_strNowActiveName = startActiveName;
    activeInnerScene(startActiveName);
}

void CInnerManager::frame() {
    Action::frame();
    // Waits until the overlay is loaded, and the flag then makes the set-up below happen just
    // once.
    if (m_bResetOverlay || !CSceneManager::I()->isLoadedOverlay()) return;
    m_bResetOverlay = true;
    COverlayManager& overlay = *COverlayManager::I();
    overlay.showFooter(COverlayManager::HOME, false);
    overlay.showHeader(COverlayManager::HOME, false);
    if (auto* touch = LInnerTouchManager::I()) touch->ResetInnerCamera();
    overlay.UpdateHomeHeader();
}

void CInnerManager::activeInnerScene(const std::string& name) {
    if (const auto* entry = m_InnerObjects.find(name)) {
        Object& screen = **entry;
        if (auto* manager = screen.get<IInnerManagerReciever>()) {
            manager->onSceneActiveBefore();
            screen.setActive(true);
            manager->onSceneActiveAfter();
        }
        mainBGOn->sprite = backgroundOf(name);
        if (playMusic(name)) return;
    }
    // Reached for an unknown name as well as for a screen that has no music of its own.
    CAudio::I()->playBGM(Audio::BGM::TITLE, true);
}

// Tells whether the music is settled. "quest" counts as settled though nothing is played here, or
// activeInnerScene would start the title music.
bool CInnerManager::playMusic(const std::string& name) {
    if (name == "quest") return true; // each map has its own
    const CTBgm* music = CData::I()->GetBgmData(name);
    if (music) CAudio::I()->playBGM(music->bgm, true, true);
    return music;
}

void CInnerManager::CanvasButtonBattle() {
    OpenScreen("quest");
}

bool CInnerManager::OpenScreen(const std::string& name, SceneParamsRef param, bool allowSameScene) {
    if (!I() || !I()->FlickInnerScene(name, std::move(param), allowSameScene)) return false;
    // The overlay follows only a switch that was accepted.
    COverlayManager::I()->FlickScene();
    return true;
}

bool CInnerManager::FlickInnerScene(const std::string& name, SceneParamsRef param, bool allowSameScene) {
    if (CSceneManager::isLoginBonusWaiting()) {
        // The hooks are called directly, since the menu is being left for another scene and no
        // animation will call them.
        leaveScreen();
        CSceneManager::I()->showScene("login_bonus", nullptr);
        return false;
    }
    if (COverlayManager::I()->FooterDisabled()) {
        Vel::C::LOG("footer disabled");
        return false;
    }
    COverlayManager::I()->showHeader(COverlayManager::HOME, true);
    return FlickInnseScene(name, std::move(param), allowSameScene);
}

// For another scene. The screen sends what was changed on it.
void CInnerManager::leaveScreen() {
    const auto* const shown = m_InnerObjects.find(m_strNowActiveName);
    // During a switch the hooks belong to the running animations, and m_strNowActiveName already
    // names the entering screen, so nothing is called then.
    auto* const manager = shown && !m_bAnimating ? (*shown)->get<IInnerManagerReciever>() : nullptr;
    if (!manager) return;
    // Each hook has a guard of its own, so that an exception in the first does not keep the second
    // from running.
    engine::guarded("inner screen", [&] { manager->onSceneDeactiveBefore(); });
    engine::guarded("inner screen", [&] { manager->onSceneDeactiveAfter(); });
}

bool CInnerManager::FlickInnseScene(const std::string& name, SceneParamsRef param, bool allowSameScene) {
    const bool isSameScene = name == m_strNowActiveName;
    const auto* from = m_InnerObjects.find(m_strNowActiveName);
    const auto* to = m_InnerObjects.find(name);
    if (!to) Vel::C::LOG_E("the menu has no inner screen \"" + name + "\"");
    // Nothing has been changed up to here, so a refused switch leaves the name, the parameters and
    // the animations as they were.
    if (m_bAnimating || (isSameScene && !allowSameScene) || !from || !to) return false;

    m_bAnimating = true;
    CAudio::I()->stopVoice(true);
    m_sceneParams = std::move(param);
    // Built while m_strNowActiveName still holds the name of the leaving screen, which decides how
    // it leaves.
    const auto out = makeOutAnimation(**from, m_strNowActiveName, isSameScene);
    m_strNowActiveName = name;
    // What is added last runs first, and the old screen hears of the switch before the new one.
    runAction(makeInAnimation(**to, name));
    runAction(out);
    runAction(makeSwitchBGAnimation(name));
    playMusic(name);
    return true;
}

// A hook of the screen's own manager, and of the overlay after it.
Vel::NodeRef CInnerManager::tell(Object& screen, Hook hook, void (COverlayManager::*overlayHook)()) {
    // Screen and overlay are looked at when the step runs, not when it is built, because either
    // may be gone by then. The overlay's hook is called even if the screen has no manager.
    return Vel::Callback::create(this, [screen = engine::Ref(&screen), hook, overlayHook] {
        // A screen whose hook throws must not stop the switch half-way.
        if (auto* manager = screen ? screen->get<IInnerManagerReciever>() : nullptr)
            engine::guarded("inner screen", [&] { (manager->*hook)(); });
        if (auto* overlay = COverlayManager::I()) (overlay->*overlayHook)();
    });
}

Vel::NodeRef CInnerManager::makeOutAnimation(Object& screen, const std::string& name, bool isSameScene) {
    // The quest map is too large to slide.
    const Vel::NodeRef leave =
        name == "quest" ? Vel::NodeRef(Vel::Wait::create(0.15f))
                        : Vel::Spawn::create({Vel::MoveBy::create(&screen, {-SCREEN_WIDTH, 0, 0}, 0.3f),
                              Vel::FadeTo::create(&screen, 0, 0.15f, Vel::Ease::QUAD_OUT)});
    // The hook before leaving finds the screen still active, and the one after it finds it
    // switched off. When a screen is switched to itself, both animations work on the same object,
    // so it stays active here and leaving cannot turn off what is entering.
    return Vel::Sequence::create({tell(screen, &IInnerManagerReciever::onSceneDeactiveBefore,
                                      &COverlayManager::onSceneDeactiveBefore),
        leave, Vel::SetActive::create(&screen, isSameScene),
        tell(screen, &IInnerManagerReciever::onSceneDeactiveAfter, &COverlayManager::onSceneDeactiveAfter)});
}

Vel::NodeRef CInnerManager::makeInAnimation(Object& screen, const std::string& name) {
    // Position and alpha are set before the screen becomes active, so that it does not show for a
    // moment in its old place.
    screen.setPosition({SCREEN_WIDTH, 0, 0});
    Vel::Paint(&screen, {Vel::Paint::CANVAS_GROUP, Vel::Paint::SPRITE}).setAlpha(0);
    // The wait of 0.3 matches the slide of the leaving screen, so one is out before the other
    // comes in. With the 0.3 of the fade, the switch lasts about 0.6. "quest" takes its place at
    // once and only fades. The flag is cleared after the last hooks, so a switch asked for inside
    // them is refused.
    return Vel::Sequence::create(
        {tell(screen, &IInnerManagerReciever::onSceneActiveBefore, &COverlayManager::onSceneActiveBefore),
            Vel::Wait::create(0.3f), Vel::SetActive::create(&screen, true),
            Vel::Spawn::create(
                {Vel::MoveTo::create(&screen, {0, 0, 0}, name == "quest" ? 0 : 0.3f, Vel::Ease::QUAD_OUT),
                    Vel::FadeTo::create(&screen, 1, 0.3f, Vel::Ease::QUAD_OUT)}),
            tell(screen, &IInnerManagerReciever::onSceneActiveAfter, &COverlayManager::onSceneActiveAfter),
            Vel::Callback::create(this, [this] { m_bAnimating = false; })});
}

Vel::NodeRef CInnerManager::makeSwitchBGAnimation(const std::string& name) {
    // The new picture waits in the second image, which becomes active under the fading first one
    // after 0.2. The whole takes about 0.4, less than the 0.6 of the entering screen, so no other
    // switch can begin in the middle of it.
    mainBGOff->sprite = backgroundOf(name);
    // Its picture is decoded meanwhile; a background that is shown at once would hold up the frame.
    return Vel::Sequence::create({Vel::Wait::create(0.2f), Vel::SetActive::create(&mainBGOff->object(), true),
        Vel::FadeTo::create(&mainBGOn->object(), 0, 0.2f), Vel::Callback::create(this, [this] {
            // The first image takes the picture over before the second is emptied.
            mainBGOn->sprite = mainBGOff->sprite;
            // The fade has brought the alpha down to 0, so the colour must be reset for the new
            // picture to be seen.
            mainBGOn->color = engine::Color();
            mainBGOff->sprite = nullptr;
            mainBGOff->object().setActive(false);
        })});
}
