// Switches between the inner screens of the menu scene, which are the children of its object: one slides out
// while the next one slides in, with its background and its music.
//
// A switch is refused while another one runs, while the footer is disabled, and for the screen that is shown
// unless the caller allows it. While a login bonus waits to be seen, every switch leads there.
#pragma once

#include "engine/Newest.h"
#include "engine/draw/SpriteRenderer.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/IInnerManagerReciever.h"
#include "shell/scenes/SceneParams.h"
#include "toolkit/OrderedMap.h"
#include "toolkit/action/Action.h"

class CInnerManager : public Vel::Action {
public:
    // The newest one; none outside of the menu scene.
    static CInnerManager* I() { return engine::Newest<CInnerManager>::get(); }

    // True when the switch began.
    bool FlickInnerScene(const std::string& name, SceneParamsRef param, bool allowSameScene = false);

    // The same, and the overlay's panels slide away with the old screen. Outside of the menu it is refused.
    static bool OpenScreen(
        const std::string& name, SceneParamsRef param = nullptr, bool allowSameScene = false);

    // What the last switch between inner screens handed over; may be none. What came with the outer scene
    // stands in CSceneManager::getSceneParams.
    SceneParamsRef GetSceneParams() const { return m_sceneParams; }
    const std::string& GetCurrentSceneName() const { return m_strNowActiveName; }

    void CanvasButtonBattle(); // to the quest map

    std::string startActiveName = "home";
    // Those that others ask for by name; every other screen is known by its object alone.
    engine::Ref<engine::Object> Home, Quest, QuestMenu, Arena, Deck, Equip, Gacha, Shop, Option, Event;
    engine::Ref<engine::SpriteRenderer> mainBGOn, mainBGOff; // the shown background, and the one to come

    void created() override;
    void start() override;
    void frame() override;

    REFLECT(CInnerManager, startActiveName, Home, Quest, QuestMenu, Arena, Deck, Equip, Gacha, Shop, Option,
        Event, mainBGOn, mainBGOff, CanvasButtonBattle)

private:
    using Hook = void (IInnerManagerReciever::*)();

    bool FlickInnseScene(const std::string& name, SceneParamsRef param, bool allowSameScene);
    void leaveScreen();
    void activeInnerScene(const std::string& name);
    bool playMusic(const std::string& name);
    Vel::NodeRef makeOutAnimation(engine::Object& screen, const std::string& name, bool isSameScene);
    Vel::NodeRef makeInAnimation(engine::Object& screen, const std::string& name);
    Vel::NodeRef makeSwitchBGAnimation(const std::string& name);
    Vel::NodeRef tell(engine::Object& screen, Hook hook, void (COverlayManager::*overlayHook)());

    Vel::OrderedMap<std::string, engine::Ref<engine::Object>> m_InnerObjects;
    SceneParamsRef m_sceneParams = std::make_shared<SceneParams>();
    std::string m_strNowActiveName;
    bool m_bAnimating = false;
    bool m_bResetOverlay = false; // header and footer have been set up
};
