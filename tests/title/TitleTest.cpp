/*
 * Plays the title scene against a local game server that runs as a process of its own. Fixture
 * tests start with an empty data folder, a new server and a newly made player. Most then order the
 * server to answer in a certain way, act on the title or a popup, and run frames until the outcome
 * shows on the screen. The password rule at the end needs none of this and does without the
 * fixture.
 */
#include "data/CData.h"
#include "engine/World.h"
#include "engine/file/Files.h"
#include "engine/file/Preferences.h"
#include "engine/file/Settings.h"
#include "engine/scene/Scenes.h"
#include "engine/steps/Onlooker.h"
#include "net/CNetwork.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "support/LocalServer.h"
#include "support/RunUntil.h"
#include "support/Tap.h"
#include "title/CTitleManager.h"
#include "title/CTransferBeforePopup.h"

#include <SDL.h>

using namespace engine;
using PHASE = CTitleManager::PHASE;

namespace {

// A player of the local server, at the title again.
struct TitleTest : testing::Test {
    const Files::Path folder = Files::Path(testing::TempDir()) / ("title" + std::to_string(getpid()));
    std::optional<LocalServer> server;
    CTitleManager* title = nullptr;

    // The server's constructor points the client's address settings at its port, so it comes
    // before the title is loaded and the first request is sent. Its state lies in the folder,
    // which is therefore emptied first.
    void SetUp() override {
        Files::remove(folder);
        Files::setDataFolder(folder);
        Preferences::removeAll();
        server.emplace(folder / "server");
        CData::USE_SERVER = true;
        title = Scenes::load("title")->getBelow<CTitleManager>();
        bool isMade = false;
        CNetwork::I()->RequestMakeUserData({nobody, [&](int) { isMade = true; }});
        ASSERT_TRUE(runUntil([&] { return isMade; }));
        CSave::I()->UpdateAgreementVersion(1);
    }
    // The scene goes while its server still runs. Stopping the server waits for its process to
    // end, so it no longer writes to the folder when that is removed.
    void TearDown() override {
        World::clear();
        server.reset();
        Files::remove(folder);
    }

    bool isWaiting() const { return title->phase() == PHASE::WAIT_TOUCH; }
    static void untilReachable(const char* button) {
        const auto isReachable = [&] {
            const Object* const found = Onlooker::find(button);
            return found && Onlooker::isReachable(*found);
        };
        ASSERT_TRUE(runUntil(isReachable)) << button;
    }
    // Looks the button up again after the waiting, then lets 30 more frames pass, so what the tap
    // opens or closes has time to do so.
    static void press(const char* button) {
        untilReachable(button);
        tap(*Onlooker::find(button));
    }
    bool isSeen(const char* text) {
        return runUntil([&] { return Onlooker::find(text) != nullptr; });
    }
    // From the touch to the question about the interrupted battle.
    static bool isAsked() { return Onlooker::find("\"戦闘を再開しますか？\"") != nullptr; }
    // The empty asset list leaves the title nothing to download after the touch. The order is
    // given on every call, as a test may come here several times.
    void untilAsked() {
        Files::write(folder / "nothing.json", R"({ "success": 1, "assetVersionList": [] })");
        server->order("reply Initial/GetAssetBundle " + (folder / "nothing.json").string());
        ASSERT_TRUE(runUntil([&] { return isWaiting(); }));
        title->TouchTitleButton();
        ASSERT_TRUE(runUntil(isAsked));
        untilReachable("Dialog/Yes");
    }
    void resumeBattle() {
        untilAsked();
        // Not tap(): its 30 further frames could bring the server's answer, and the loading sign
        // checked next might be gone by then.
        tapOnly(*Onlooker::find("Dialog/Yes"));
        EXPECT_TRUE(COverlayManager::I()->miniLoading->object().isActive())
            << "nothing else is opened meanwhile";
        ASSERT_TRUE(runUntil([&] { return !isAsked(); }));
    }
};

} // namespace

// An unreadable reply decides nothing, so the pause log must stay. It goes when the server has
// answered that it can't resume the battle, or when the player declines.
TEST_F(TitleTest, AnInterruptedBattleIsForgottenOnlyWhenTheServerHasDecided) {
    CSave::I()->setPauseLog(Vel::C::makeDict("arena", false));
    Files::write(folder / "broken", "<html>");
    server->order("reply Battle/RepairBattle " + (folder / "broken").string());
    resumeBattle();
    ASSERT_TRUE(runUntil([&] { return isWaiting(); }));
    EXPECT_TRUE(CSave::I()->getPauseLog());
    EXPECT_TRUE(isSeen("\"通信エラー\""));

    // No new log is set here: the one kept after the broken reply brings the question back.
    resumeBattle(); // the server knows of no such battle
    ASSERT_TRUE(runUntil([&] { return isWaiting(); }));
    EXPECT_FALSE(CSave::I()->getPauseLog());
    EXPECT_TRUE(isSeen("\"データの初期化に失敗しました\""));

    CSave::I()->setPauseLog(Vel::C::makeDict("arena", false));
    Files::write(folder / "paid.json", R"({ "success": -2 })");
    server->order("reply Battle/RepairBattle " + (folder / "paid.json").string());
    resumeBattle();
    EXPECT_TRUE(isSeen("\"すでにバトルは正常に終了し、報酬は獲得済みです。\""));

    CSave::I()->setPauseLog(Vel::C::makeDict("arena", false));
    untilAsked();
    press("Dialog/No");
    EXPECT_FALSE(CSave::I()->getPauseLog());
}

TEST_F(TitleTest, AFirstStartWithoutDataOrPicturesEndsAtTheTouch) {
    Files::write(folder / "empty.json", R"({ "success": 1 })");
    Files::write(folder / "no_tables.json", R"({ "success": 1, "userData": {} })");
    Files::write(folder / "refused.json", R"({ "success": -5 })");
    for (const char* fault : {"Initial/GetFirstAllData empty.json", "Initial/GetFirstAllData no_tables.json",
             "Initial/GetAssetBundle refused.json"}) {
        const std::string order(fault);
        // The file name is made a full path for the server. In "Initial/GetFirstAllData
        // empty.json" the blank is at 23, so the first 24 characters stay as they are and
        // "empty.json" goes below the folder.
        const size_t blank = order.find(' ');
        server->order("reply " + order.substr(0, blank + 1) + (folder / order.substr(blank + 1)).string());
        ASSERT_TRUE(runUntil([&] { return isWaiting(); }));
        title->TouchTitleButton();
        ASSERT_TRUE(runUntil([&] { return isWaiting(); })) << fault;
        EXPECT_TRUE(isSeen("\"通信エラー\"")) << fault;
        // A condition that also acts: while a dialog is there it presses OK and reports false, so
        // runUntil looks again. The next fault thus starts without a dialog over the title.
        const auto isClosed = [&] {
            if (!Onlooker::find("Dialog/OK")) return true;
            press("Dialog/OK");
            return false;
        };
        ASSERT_TRUE(runUntil(isClosed));
    }
}

TEST_F(TitleTest, TellsOfTheServicesEndWhenItHasCome) {
    EXPECT_TRUE(isSeen("\"サービス終了のお知らせ\""));
    // Settings outlive the scene and the test, so the former text is copied now and put back at
    // the end.
    const std::string end = Settings::text("serviceEnd");
    const char* const later[] = {"--serviceEnd", "2099/12/31"};
    Settings::readCommandLine(later);
    World::clear();
    title = Scenes::load("title")->getBelow<CTitleManager>();
    ASSERT_TRUE(isSeen("title/touch"));
    // A single look, made once the touch sign shows that the title is up. isSeen() would spend its
    // whole minute on a text that must not come.
    EXPECT_FALSE(Onlooker::find("\"サービス終了のお知らせ\""));
    const char* const asBefore[] = {"--serviceEnd", end.c_str()};
    Settings::readCommandLine(asBefore);
}

// The dropped connection must leave the popup open with its password, so that the same button can
// simply be pressed again.
TEST_F(TitleTest, ATransferIdIsShownOnlyWhenThereIsOne) {
    auto* popup = Popup::open<CTransferBeforePopup>(Template("title/transfer_before"));
    ASSERT_TRUE(popup);
    popup->passwordInput->setText("abcd1234");
    server->order("drop");
    popup->decideButton();
    EXPECT_TRUE(isSeen("\"通信エラー\""));
    EXPECT_FALSE(popup->isClosing());

    popup->decideButton();
    ASSERT_TRUE(isSeen("transfer_after/Dialog"));
    const std::string id = Onlooker::textOf(*Onlooker::find("transfer_after/Dialog/id"));
    // Without this check an empty id would match an empty clipboard further down.
    EXPECT_NE(id, "");
    setenv("SDL_VIDEODRIVER", "offscreen", 1); // it has the clipboard
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0);
    press("transfer_after/Dialog/copy");
    // SDL hands over a copy that the caller has to release with SDL_free.
    const std::unique_ptr<char, decltype(&SDL_free)> copied(SDL_GetClipboardText(), SDL_free);
    EXPECT_EQ(copied.get(), id);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    EXPECT_EQ(Onlooker::textOf(*Onlooker::find("transfer_after/Dialog/pass")), "abcd1234");
}

TEST_F(TitleTest, NoticesOpenInAPageOfTheirOwn) {
    CSceneManager::I()->GlobalAction(GLOBAL_ACTION::NOTICE, CNetwork::NOTICE_URL() + "Notice/noticeList");
    ASSERT_TRUE(isSeen("\"お知らせ\""));
    press("web_page/frame/close");
    EXPECT_TRUE(runUntil([] { return !Onlooker::find("web_page"); }));
}

// The good ones mark the limits of 8 and 16 characters.
TEST(TransferTest, PasswordsMixLettersAndDigits) {
    for (const char* good : {"abcd1234", "1bcdefgh", "ABCDEFGH12345678"})
        EXPECT_TRUE(CTransferBeforePopup::ValidPassword(good)) << good;
    // Lengths of 7 and 17 lie just outside. The full-width digit and the line break at the end
    // come with enough valid characters around them that a check of length alone would let them
    // pass.
    for (const char* bad : {"", "abcdefgh", "12345678", "abcd123", "ABCDEFGH123456789", "abcd-1234",
             "abcd 1234", "abcd123４", "abcd1234\n"})
        EXPECT_FALSE(CTransferBeforePopup::ValidPassword(bad)) << bad;
}
