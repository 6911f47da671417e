/*
 * Reads the saved tutorial stage and starts what belongs to it: a story, a battle, a screen of the
 * menu or the last download. A story records its stage and calls CheckTutorial() again, while the
 * others go on to another scene. Requests follow one another through callbacks, and a failed one
 * leads back to the title with a message.
 */
#include "tutorial/CTutorialSceneManager.h"

#include "data/CData.h"
#include "deck/TutorialGuest.h"
#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"

#include <algorithm>

namespace {

constexpr const char* STAGE_FAILED = "チュートリアルでエラーが発生しました\r\nタイトルに戻ります";
constexpr const char* BATTLE_FAILED = "シナリオデータの取得に失敗しました\r\nタイトルに戻ります";

void backToTitle(const char* reason) {
    CSceneManager::I()->tellAndReturnToTitle("通信エラー", reason);
}

// LoadSkillData gives its callback no result, so success is read from the tables; one missing is
// enough to fail.
bool areSkillsLoaded() {
    return std::ranges::all_of(
        std::initializer_list<const char*>{"skill", "skill_radius", "buf", "skill_condition"},
        [](const char* table) { return CData::I()->isLoadedTemplateData(table); });
}

} // namespace

void CTutorialSceneManager::CheckTutorial() {
    returnTutorialGuest();
    const TUTORIAL_FLAG stage = CSave::I()->GetTutorialFlag();
    switch (stage) {
    case TUTORIAL_FLAG::SCENARIO1:
    case TUTORIAL_FLAG::SCENARIO2:
    case TUTORIAL_FLAG::SCENARIO3: return showStory(stage);
    case TUTORIAL_FLAG::BATTLE1: return startBattle("050_010_010_010", 1);
    case TUTORIAL_FLAG::BATTLE2: return startBattle("050_010_010_020", 0);
    case TUTORIAL_FLAG::DECK: return enterMenu("questMenu");
    case TUTORIAL_FLAG::GACHA_DRAW: return enterMenu("home");
    case TUTORIAL_FLAG::GACHA_DRAW2:
    case TUTORIAL_FLAG::GACHA_RESULT: return enterMenu("gacha");
    case TUTORIAL_FLAG::FINISH: return downloadAll();
    }
    CSceneManager::I()->showScene("title", nullptr); // a stage that this version doesn't know
}

// The wait is an action of this component, so the call comes only while its actions go on.
void CTutorialSceneManager::later(std::function<void()> call) {
    runAction(Vel::Sequence::create({Vel::Wait::create(1), Vel::Callback::create(this, std::move(call))}));
}

void CTutorialSceneManager::showStory(TUTORIAL_FLAG stage) {
    COverlayManager::I()->hideBars(false);
    const auto recorded = [this](int result) {
        if (!isAlive()) return;
        // The stage is read again here; if it had not moved on, the same story would come once
        // more.
        if (result == NET_OK) return CheckTutorial();
        backToTitle(STAGE_FAILED);
    };
    CSceneManager::I()->ShowScenario("0", true, then([this, stage, recorded] {
        CNetwork::I()->RecordTutorialStatus(stage, underLoading(then(recorded)));
    }));
}

// --- the battles ---

void CTutorialSceneManager::startBattle(const std::string& mapId, int guestFrame) {
    COverlayManager::I()->hideBars(false);
    const auto started = [this, guestFrame](int result) {
        if (result == NET_OK) return enterBattle(guestFrame);
        backToTitle(BATTLE_FAILED);
    };
    // Each request waits for the one before: first the skill tables, then the battle, and only
    // then the deck and the scene. The callbacks hold copies of mapId and started, since they may
    // run after this method has returned.
    CData::I()->LoadSkillData(then([this, mapId, started] {
        if (!areSkillsLoaded()) return backToTitle(BATTLE_FAILED);
        CNetwork::I()->StartBattle(mapId, 0, 1, underLoading(then(started)));
    }));
}

void CTutorialSceneManager::enterBattle(int guestFrame) {
    // The guest enters the deck before the battle scene is asked for, with frame 1 for BATTLE1 and
    // 0 for BATTLE2.
    CSave::I()->ChangeTutorialDeckFrame(tutorialGuest(), guestFrame);
    later([] { CSceneManager::I()->showScene("battle_inner", sceneParams({{"IsTutorial", 1}})); });
}

// --- the menu ---

void CTutorialSceneManager::enterMenu(const std::string& screen) {
    // The name is copied, for the reference may be dead after the wait.
    later([screen] {
        CSceneManager::I()->showScene(
            "main_inner", sceneParams({{"IsTutorial", 1}, {"startActiveName", screen}}));
    });
}

// The first hour needs a few pictures only. The menu needs them all.
void CTutorialSceneManager::downloadAll() {
    COverlayManager::I()->hideBars(false);
    // Uses nothing of this component. The list goes on to the download scene even when it is
    // empty.
    const auto answered = [](int result, std::vector<Vel::DataRef> missing) {
        if (result != NET_OK) return backToTitle(STAGE_FAILED);
        CSceneManager::I()->showScene(
            "download", sceneParams({{"fromTitle", 1}, {"AssetDownload", std::move(missing)}}));
    };
    later([this, answered] {
        CNetwork::I()->CheckAssetBundleVersion(ASSET_BUNDLE_TYPE::ALL, underLoading(then(answered)));
    });
}
