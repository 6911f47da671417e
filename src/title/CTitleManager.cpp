/*
 * Runs the title as a state machine: each frame, runPhase starts the step that m_ePhase names. A
 * step that has to wait first sets a waiting phase, for which runPhase does nothing, so the step
 * is started only once. The callbacks of popups and requests then set the next phase. Apart from
 * these phases, frame checks the end of the service and puts the title picture into the overlay,
 * once each, as soon as the overlay is there. The list of missing files passes through
 * m_AssetDownload from the check to the download scene.
 */
#include "title/CTitleManager.h"

#include "data/CData.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/device/Device.h"
#include "engine/draw/Screen.h"
#include "engine/file/Settings.h"
#include "engine/thread/Background.h"
#include "engine/ui/Button.h"
#include "net/CNetwork.h"
#include "net/CResource.h"
#include "net/NetResult.h"
#include "shell/dialogs/Confirm.h"
#include "shell/effects/CAudio.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"
#include "title/CCheckAgreementPopup.h"
#include "title/CStartGamePopup.h"
#include "toolkit/Clock.h"
#include "toolkit/DataStore.h"
#include "toolkit/Log.h"
#include "toolkit/touch/LInnerTouchManager.h"

using engine::Screen;
using engine::Vec2;
namespace Device = engine::Device;

namespace {

constexpr const char* PUSH_TOPIC = "/topics/qmt";
constexpr const char* COMMUNICATION_ERROR = "通信エラー";

} // namespace

void CTitleManager::created() {
    engine::setLogLevel(engine::LogLevel::Error);
    lowerResolution();
    listenToPushMessages();
}

// Draws the game at the resolution of its design where the device has a higher one.
void CTitleManager::lowerResolution() {
    const Vec2 screen = Screen::size();
    // The value -1 means that the size was not yet recorded. It is taken only once and before
    // setResolution, because on a later visit Screen::size may give the lowered resolution.
    if (CData::DEVICE_WIDTH == -1 && CData::DEVICE_HEIGHT == -1) {
        CData::DEVICE_WIDTH = int(screen.x);
        CData::DEVICE_HEIGHT = int(screen.y);
    }
    if (screen.y <= CData::DEFAULT_HEIGHT) return;
    // The width shrinks by the same factor as the height, so the picture keeps its shape. If the
    // design height were 1280, a screen of 1440 x 2560 would become 720 x 1280.
    const int width = int(screen.x * (CData::DEFAULT_HEIGHT / screen.y)), height = int(CData::DEFAULT_HEIGHT);
    Vel::C::LOG("Fixed Resolution : (" + std::to_string(width) + "," + std::to_string(height) + ")");
    Screen::setResolution(width, height);
}

void CTitleManager::listenToPushMessages() {
    Device::tokenReceived.add(this, [] { Vel::C::LOG("Received registration token"); });
    Device::messageReceived.add(
        this, [](const std::string& sender) { Vel::C::LOG("Received a new message from: " + sender); });
    // Both handlers only write to the log. The topic is subscribed to only when the local save has
    // push messages turned on.
    if (CSave::I()->m_localSave->GetPushEventStart()) Device::subscribe(PUSH_TOPIC);
}

void CTitleManager::start() {
    CResource::I()->UnloadAllAssetBundle();
    CData::I()->resetAllDataInTitle();
    CAudio::I()->playBGM(Audio::BGM::TITLE, true);
    Device::track({"k2mqpt"});
}

void CTitleManager::frame() {
    Action::frame();
    if (!isCheckedEndService) checkEndService();
    if (!m_bResetOverlay && CSceneManager::I()->isLoadedOverlay()) resetOverlay();
    runPhase();
}

void CTitleManager::checkEndService() {
    // The flag stays false while there is no overlay, so the next frame tries again. The dialog's
    // callback uses the overlay too.
    if (!COverlayManager::I()) return;
    isCheckedEndService = true;
    const std::string& end = engine::Settings::text("serviceEnd");
    // The dialog appears only after the second named in the settings has passed.
    if (Vel::C::UnixTime() <= Vel::C::DateString2UnixTime(end)) return;
    CSceneManager::I()->showSingleDialog("サービス終了のお知らせ",
        "「Vessarine」は\r\n"
        "2018年9月28日12:00をもちまして\r\n"
        "全てのサービスを終了させていただきました。\r\n"
        "\r\n"
        "ユーザーの皆様には、ご愛顧いただきまして\r\n"
        "誠にありがとうございました。",
        then([](int) { COverlayManager::I()->hideBars(false); }));
}

void CTitleManager::resetOverlay() {
    COverlayManager& overlay = *COverlayManager::I();
    overlay.hideBars(false);
    if (auto* touch = LInnerTouchManager::I()) touch->ResetInnerCamera();
    // Set before the picture is built, so the work is not repeated in the next frame even if no
    // picture comes back.
    m_bResetOverlay = true;
    if (engine::Object* picture = overlay.showTemplateInMain(titleMain, {}, true, true))
        picture->find("touch")->get<engine::Button>()->click.add(this, [this] { TouchTitleButton(); });
    tellLoss();
}

void CTitleManager::tellLoss() {
    switch (CSave::I()->takeLoss()) {
    case CSave::LOSS::NONE: return;
    case CSave::LOSS::BATTLE: return notice("確認", "中断したバトルのデータが壊れていて、\n再開できません。");
    case CSave::LOSS::EVERYTHING:
        notice("確認", "端末に保存されたデータを読み込めません。\n"
                       "元のデータは端末に残してあります。\n"
                       "引き継ぎIDがあれば、続きから遊べます。");
    }
}

void CTitleManager::TouchTitleButton() {
    // A touch counts only in WAIT_TOUCH, so further taps cannot start a second run while a step is
    // under way. Without the server the check for an account is left out.
    if (m_ePhase == PHASE::WAIT_TOUCH)
        m_ePhase = CData::USE_SERVER ? PHASE::CHECK_USER_DATA : PHASE::CHECK_AGREEMENT_VERSION;
}

void CTitleManager::runPhase() {
    switch (m_ePhase) {
    // Lasts a single frame; showBattleRepair also comes back here when the battle cannot be
    // resumed.
    case PHASE::FIRST: m_ePhase = PHASE::WAIT_TOUCH; return;
    case PHASE::CHECK_USER_DATA: return CheckPlayerData();
    case PHASE::CHECK_AGREEMENT_VERSION: return CheckAgreementVersion();
    case PHASE::AGREEMENT_UPDATE: return UpdateAgreement();
    case PHASE::LOAD_USER_DATA: return LoadUserData();
    case PHASE::AGREEMENT: return Agreement();
    case PHASE::TRANSFER: return Transfer();
    case PHASE::REQUEST_MAKE_USER_DATA: return RequestMakeUserData();
    case PHASE::CHECK_BUNDLE_VERSION: return CheckAssetBundleVersion();
    case PHASE::NEXT_SCENE_ASSET_BUNDLE: return SceneToAssetBundle();
    case PHASE::NEXT_SCENE_MYPAGE: return SceneToMypage();
    case PHASE::NEXT_SCENE_BATTLE: return SceneToBattle();
    case PHASE::NEXT_SCENE_TUTORIAL: return SceneToTutorial();
    default: return; // waits
    }
}

// Only these two results bring a message. Any other one leads back to the touch without a word
// from here.
void CTitleManager::giveUp(int result) {
    if (result == NET_TRANSPORT_FAILED) notice("Error", COMMUNICATION_ERROR);
    if (result == NET_ACCOUNT_REJECTED) notice("Error", "userIdとuuIdにミスがある");
    m_ePhase = PHASE::WAIT_TOUCH;
}

// --- terms and account ---

void CTitleManager::CheckPlayerData() {
    m_ePhase = CSave::I()->isMadeUserData() ? PHASE::CHECK_AGREEMENT_VERSION : PHASE::AGREEMENT;
}

void CTitleManager::CheckAgreementVersion() {
    // The waiting phase is set before the request goes out. Set afterwards, it could overwrite the
    // phase chosen by a callback that came at once.
    m_ePhase = PHASE::WAIT_AGREEMENT;
    const auto check = [this](const std::string& version) {
        // With a saved version of 3, an answer of "3" goes on to loading, while "4" opens the
        // popup for the update. An answer that is no number counts as 0.
        const bool isAgreed =
            CSave::I()->getAgreementVersion() >= engine::parseNumber<int>(version).value_or(0);
        m_ePhase = isAgreed ? PHASE::LOAD_USER_DATA : PHASE::AGREEMENT_UPDATE;
    };
    // The failure callback carries no result, so the transport error is passed on to get its
    // message.
    const auto fail = [this] { giveUp(NET_TRANSPORT_FAILED); };
    CNetwork::I()->simpleRunNetwork(
        "Notice/TermsVersion", underLoading(then(check)), underLoading(then(fail)));
}

void CTitleManager::UpdateAgreement() {
    openAgreement(agreementUpdatePopup, PHASE::LOAD_USER_DATA);
}
void CTitleManager::Agreement() {
    // A new device has no account to load yet, so agreement leads to the choice between a new game
    // and a transfer. UpdateAgreement goes straight on to loading.
    openAgreement(agreementPopup, PHASE::TRANSFER);
}

void CTitleManager::openAgreement(const engine::Template& kind, PHASE agreed) {
    m_ePhase = PHASE::WAIT_AGREEMENT;
    if (auto* popup = Popup::open<CCheckAgreementPopup>(kind))
        popup->setCallback(
            then([this, agreed] { m_ePhase = agreed; }), then([this] { m_ePhase = PHASE::WAIT_TOUCH; }));
}

void CTitleManager::Transfer() {
    m_ePhase = PHASE::WAIT_TRANSFER;
    auto* popup = Popup::open<CStartGamePopup>(transferPopup);
    if (!popup) return;
    popup->setDecideCallback(then([this] { m_ePhase = PHASE::REQUEST_MAKE_USER_DATA; }));
    popup->setCancelCallback(then([this] { m_ePhase = PHASE::WAIT_TOUCH; }));
    // CStartGamePopup calls this as soon as the transfer popup is opened, not when the transfer is
    // done. The next touch runs CHECK_USER_DATA again and so finds an account that was brought
    // over.
    popup->setAfterTransferCallback(then([this] { m_ePhase = PHASE::WAIT_TOUCH; }));
}

void CTitleManager::RequestMakeUserData() {
    Vel::C::LOG("RequestMakeUserData");
    m_ePhase = PHASE::WAIT_MAKE_USER_DATA;
    CNetwork::I()->RequestMakeUserData(underLoading(then([this](int result) {
        if (result != NET_OK) return giveUp(result);
        // A new account passes the same check of the terms as an old one before its data is
        // loaded.
        m_ePhase = PHASE::CHECK_AGREEMENT_VERSION;
    })));
}

// --- data ---

void CTitleManager::LoadUserData() {
    Vel::C::LOG("LoadUserData");
    m_ePhase = PHASE::WAIT_LOAD_USER_DATA;
    CNetwork::I()->GetFirstAllData(underLoading(then([this](int result) {
        if (result != NET_OK) return giveUp(result);
        const auto loaded = [this] { m_ePhase = PHASE::CHECK_BUNDLE_VERSION; };
        // The cards are updated only after all data has arrived, and the next phase waits for the
        // end of this second step.
        CSave::I()->run(CSave::I()->UpdateCardUpgradeStatusAll(underLoading(then(loaded))));
    })));
}

// The local files are looked through in the background, and the host is asked only when that has
// ended, so its answer is not mixed with a look that is still running.
void CTitleManager::CheckAssetBundleVersion() {
    m_ePhase = PHASE::WAIT_CHECK_BUNDLE_VERSION;
    // To look at every file takes longer than a frame.
    engine::Background::run(CSave::forgetDamagedAssets, underLoading(then([this] { lookForNewAssets(); })));
}

void CTitleManager::lookForNewAssets() {
    CNetwork::I()->CheckAssetBundleVersion(
        CSave::I()->isInTutorial() ? ASSET_BUNDLE_TYPE::TUTORIAL : ASSET_BUNDLE_TYPE::ALL,
        underLoading(then([this](int result, std::vector<Vel::DataRef> missing) {
            // Stored first, because phaseAfterChecks reads it. If the request fails, an installed
            // version lets the player go on after the dialogs, while a device without one has to
            // return to the touch.
            m_AssetDownload = std::move(missing);
            if (result == NET_OK)
                m_ePhase = phaseAfterChecks();
            else if (CSave::I()->hasAssetVersion())
                run(goOnWhenRead());
            else
                giveUp(NET_TRANSPORT_FAILED);
        })));
}

// Old pictures will do when the host cannot be asked for new ones, but the player reads of it.
engine::Routine CTitleManager::goOnWhenRead() {
    // The phase remains WAIT_CHECK_BUNDLE_VERSION until the dialogs are answered, so no step
    // starts behind them.
    engine::Routine answered = CSceneManager::I()->untilDialogsAreAnswered();
    co_await answered;
    m_ePhase = phaseAfterChecks();
}

CTitleManager::PHASE CTitleManager::phaseAfterChecks() const {
    // A version that lists no files is missing for ever. It must not lead from the download to the next one.
    const bool wasInstalled =
        CSceneManager::I()->getSceneParams()->has("fromDownload") && CSave::I()->hasAssetVersion();
    // The order of the tests decides: downloads come before the tutorial, and the tutorial before
    // an interrupted battle. With two files missing the download scene follows, unless the player
    // has just come from there with a version installed; then the list is ignored.
    if (!m_AssetDownload.empty() && !wasInstalled) return PHASE::NEXT_SCENE_ASSET_BUNDLE;
    if (CSave::I()->isInTutorial()) return PHASE::NEXT_SCENE_TUTORIAL;
    return CSave::I()->getPauseLog() ? PHASE::NEXT_SCENE_BATTLE : PHASE::NEXT_SCENE_MYPAGE;
}

// --- the next scene ---

void CTitleManager::changeScene(const char* name) {
    if (!CSceneManager::I()->showScene(name, sceneParams({{"fromTitle", 1}}))) m_ePhase = PHASE::WAIT_TOUCH;
}

void CTitleManager::SceneToAssetBundle() {
    m_ePhase = PHASE::WAIT_NEXT_SCENE_ASSET_BUNDLE;
    // Calls showScene itself, since changeScene has no room for the list of files.
    CSceneManager::I()->showScene(
        "download", sceneParams({{"fromTitle", 1}, {"AssetDownload", m_AssetDownload}}));
}

void CTitleManager::SceneToTutorial() {
    // Must come before changeScene, which sets WAIT_TOUCH if the scene cannot be shown. In the
    // reverse order that way back would be lost.
    m_ePhase = PHASE::WAIT_SCENE_TUTORIAL;
    changeScene("tutorial");
}

void CTitleManager::SceneToMypage() {
    m_ePhase = PHASE::WAIT_NEXT_SCENE_MYPAGE;
    // The result is ignored, so a failed login bonus does not keep the player from the menu.
    CNetwork::I()->CheckTitleLoginBonus(underLoading(then([this](int) { changeScene("main_inner"); })));
}

void CTitleManager::SceneToBattle() {
    m_ePhase = PHASE::WAIT_NEXT_SCENE_BATTLE;
    confirm("確認", "戦闘中断データがあります。\n戦闘を再開しますか？", then([this] { showBattleRepair(); }),
        then([this] {
            // Declining gives the battle up for good: without its log, later starts lead to the
            // menu.
            CSave::I()->deletePauseLog();
            m_ePhase = PHASE::NEXT_SCENE_MYPAGE;
        }));
}

void CTitleManager::showBattleRepair() {
    // The log may be null, in which case the battle counts as one outside the arena.
    const Vel::DataRef log = CSave::I()->getPauseLog();
    CNetwork::I()->RepairBattle(log && log->Bool("arena"), underLoading(then([this](int result) {
        if (result == NET_OK) return changeScene("battle_inner");
        // Set for every failure; the frames that follow bring the title back to waiting for a
        // touch.
        m_ePhase = PHASE::FIRST;
        // Only an answer of the server ends the battle; until then the player
        // can try again.
        if (!isFromServer(result)) return notice("Error", COMMUNICATION_ERROR);
        // Without this, the next touch would lead to the same battle again, though the server has
        // already answered for it.
        CSave::I()->deletePauseLog();
        notice("確認", result == NET_BATTLE_PAID ? "すでにバトルは正常に終了し、報酬は獲得済みです。"
                                                 : "データの初期化に失敗しました");
    })));
}
