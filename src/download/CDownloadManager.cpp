/*
 * Runs the scene that installs assets: start() hands the versions to the AssetInstaller, and
 * frame() watches it until it has failed or is done. Either result sets phase_ to Over, so the way
 * out is taken only once. Meanwhile the progress texts are kept up to date, and a ring of cards
 * turns by flick or by timer.
 */
#include "download/CDownloadManager.h"

#include "data/CData.h"
#include "data/Unit.h"
#include "engine/Time.h"
#include "engine/file/Files.h"
#include "net/CNetwork.h"
#include "net/CResource.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/Format.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"
#include "toolkit/touch/LInnerTouchManager.h"

namespace {

constexpr float DOT_SECONDS = 2, CARD_SECONDS = 20;

// Where the card at each place goes, and how fast. The others wait beside the view and are moved unseen.
struct Move {
    float x, seconds;
};
// Indexed by chrNum - 1. Place 3 is the card in view, with 2 waiting on its left and 4 on its
// right. In a turn to the right, 3 slides out to 1024 while 2 slides in to 0; the moves of 0
// seconds only bring waiting cards to the proper side.
constexpr Move RIGHT[] = {{-1024, 0}, {0, 0.15f}, {1024, 0.15f}, {1024, 0}, {1024, 0}, {-1024, 0}};
constexpr Move LEFT[] = {{1024, 0}, {1024, 0}, {-1024, 0.15f}, {0, 0.15f}, {1024, 0}, {1024, 0}};

} // namespace

void CDownloadManager::start() {
    CResource::I()->UnloadAllAssetBundle();
    CResource::I()->resetCharacterIconCache(); // or lists would go on showing the old ones
    for (size_t i = 0; i < cards.size() && i < characters.size(); ++i)
        if (const CTCharacter* character = CData::I()->getCharacterData(characters[i]))
            cards[i]->find("name")->getBelow<engine::Text>()->text = character->name;

    const auto* versions =
        CSceneManager::I()->getSceneParams()->get<std::vector<Vel::DataRef>>("AssetDownload");
    engine::Files::takeDiskFull(); // it may have been before, and the player has made room since
    installer_ = object().get<AssetInstaller>();
    installer_->install(versions ? *versions : std::vector<Vel::DataRef>());
    showProgress();
    if (auto* touch = LInnerTouchManager::I()) touch->raycastTargetOff();
}

void CDownloadManager::frame() {
    Action::frame();
    resetOverlay();
    if (phase_ == Phase::Over) return;
    // Written before the checks, so that the last state is on the screen when the scene ends.
    showProgress();
    if (installer_->hasFailed()) {
        phase_ = Phase::Over;
        CSceneManager::I()->showErrorAndReturnToTitle(
            engine::Files::takeDiskFull() ? "端末の空き容量が足りません" : "通信エラー");
    } else if (installer_->isDone()) {
        phase_ = Phase::Over;
        end();
    } else {
        countTimers();
    }
}

void CDownloadManager::resetOverlay() {
    COverlayManager* overlay = COverlayManager::I();
    // The overlay may be loaded later than this scene, so this is tried in each frame until it has
    // worked once.
    if (m_bResetOverlay || !overlay || !CSceneManager::I()->isLoadedOverlay()) return;
    overlay->hideBars(false);
    if (auto* touch = LInnerTouchManager::I()) touch->ResetInnerCamera();
    m_bResetOverlay = true;
}

void CDownloadManager::showProgress() {
    const float progress = installer_->progress();
    progressBar->setRate(progress);
    text->text = Vel::formatNumber(progress * 100, "##0.00") + "%";
    dlnum->text = std::to_string(installer_->version()) + "/" + std::to_string(installer_->versionCount());
}

void CDownloadManager::countTimers() {
    const float passed = engine::Time::frameStep();
    if ((pointCountTime += passed) > DOT_SECONDS) {
        // Goes from "." to ".." to "..." and back to ".", one step after a little more than two
        // seconds.
        const std::string dots = point->text;
        point->text = dots.size() < 3 ? dots + "." : ".";
        pointCountTime = 0;
    }
    // SelectMoveChar() sets countTime to 0 as well, so a card that was flicked in stays for its
    // full time.
    if ((countTime += passed) > CARD_SECONDS) {
        countTime = 0;
        buttonSelectRight();
    }
}

void CDownloadManager::end() {
    const auto enter = [](const char* scene) {
        if (!CSceneManager::I()->showScene(scene, sceneParams({{"fromTitle", 1}})))
            CSceneManager::I()->showErrorAndReturnToTitle();
    };
    // The tutorial goes before a paused battle, and the login bonus is asked for only when there
    // is neither.
    if (CSave::I()->isInTutorial()) return enter("tutorial");
    if (CSave::I()->getPauseLog()) { // the title offers to go on with the battle before another one begins
        CSceneManager::I()->showScene("title", sceneParams({{"fromDownload", 1}}));
        return;
    }
    CNetwork::I()->CheckTitleLoginBonus(underLoading(then([enter](int) { enter("main_inner"); })));
}

void CDownloadManager::addPreferences(const std::string& name) {
    const auto bundles = Vel::DataStore::fromJson(CSceneManager::I()->getSceneParams()->text("AssetJson"));
    // Without readable JSON or an entry of this name, no hash is saved.
    if (const Vel::DataRef bundle = bundles ? bundles->Data(name) : nullptr)
        CSave::addAssetSave(name, bundle->String("hash"));
}

// --- the cards ---

void CDownloadManager::SelectMoveChar(FLICK direction) {
    const bool right = direction == FLICK::RIGHT;
    // Drops flicks during a turn, and directions other than left and right.
    if (SelectFlg || (!right && direction != FLICK::LEFT)) return;
    SelectFlg = true;
    countTime = 0;
    for (size_t i = 0; i < cards.size() && i < chrNum.size(); ++i) {
        const Move& move = (right ? RIGHT : LEFT)[chrNum[i] - 1];
        runAction(Vel::MoveTo::create(cards[i], {move.x, 0}, move.seconds, Vel::Ease::QUAD_OUT));
        // The places 1 to 6 form a ring. To the right 6 becomes 1; to the left, adding 5 is one
        // step back, so 3 becomes 2 and 1 becomes 6. This comes after the move, which is chosen by
        // the old place.
        chrNum[i] = (chrNum[i] - 1 + (right ? 1 : 5)) % 6 + 1;
    }
    // 0.2 seconds outlast the slides of 0.15, so no turn starts while a card is halfway.
    runAction(Vel::Sequence::create(
        {Vel::Wait::create(0.2f), Vel::Callback::create(this, [this] { SelectFlg = false; })}));
}
