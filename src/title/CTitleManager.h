// The title: takes the player from the first touch to the next scene.
//
// A device without an account sees the terms, then starts anew or takes its account over from another device.
// Every start checks the version of the terms, loads all data and looks for missing downloads. Then come the
// download, the first-play tutorial, the battle that was interrupted, or the menu. What fails leads back to
// the touch, with nothing lost.
#pragma once

#include "engine/scene/Template.h"
#include "toolkit/DataRef.h"
#include "toolkit/action/Action.h"

#include <string>
#include <vector>

class CTitleManager : public Vel::Action {
public:
    // Those called WAIT_… only end by a callback.
    enum class PHASE {
        FIRST,
        WAIT_TOUCH,
        CHECK_USER_DATA,
        CHECK_AGREEMENT_VERSION,
        AGREEMENT_UPDATE,
        LOAD_USER_DATA,
        WAIT_LOAD_USER_DATA,
        AGREEMENT,
        WAIT_AGREEMENT,
        TRANSFER,
        WAIT_TRANSFER,
        REQUEST_MAKE_USER_DATA,
        WAIT_MAKE_USER_DATA,
        CHECK_BUNDLE_VERSION,
        WAIT_CHECK_BUNDLE_VERSION,
        NEXT_SCENE_ASSET_BUNDLE,
        WAIT_NEXT_SCENE_ASSET_BUNDLE,
        NEXT_SCENE_MYPAGE,
        WAIT_NEXT_SCENE_MYPAGE,
        NEXT_SCENE_BATTLE,
        WAIT_NEXT_SCENE_BATTLE,
        NEXT_SCENE_TUTORIAL,
        WAIT_SCENE_TUTORIAL
    };
    PHASE phase() const { return m_ePhase; }

    void TouchTitleButton();

    engine::Template titleMain; // the picture, with the child "touch"
    engine::Template agreementPopup, agreementUpdatePopup, transferPopup;

    void created() override;
    void start() override;
    void frame() override;

    REFLECT(CTitleManager, titleMain, agreementPopup, agreementUpdatePopup, transferPopup)

private:
    void lowerResolution();
    void listenToPushMessages();
    void checkEndService();
    void resetOverlay();
    void tellLoss();

    void runPhase();
    void CheckPlayerData();
    void CheckAgreementVersion();
    void UpdateAgreement();
    void Agreement();
    void Transfer();
    void RequestMakeUserData();
    void LoadUserData();
    void CheckAssetBundleVersion();
    void lookForNewAssets();
    engine::Routine goOnWhenRead();
    void SceneToAssetBundle();
    void SceneToMypage();
    void SceneToBattle();
    void showBattleRepair();
    void SceneToTutorial();

    // With a word to the next scene that the player comes from here. Back to the touch when there is no such
    // scene.
    void changeScene(const char* name);
    void openAgreement(const engine::Template& popup, PHASE agreed);
    PHASE phaseAfterChecks() const;
    // Back to the touch, with a word about what went wrong.
    void giveUp(int result);

    PHASE m_ePhase = PHASE::FIRST;
    std::vector<Vel::DataRef> m_AssetDownload;
    bool isCheckedEndService = false;
    bool m_bResetOverlay = false; // the picture stands in the overlay
};
