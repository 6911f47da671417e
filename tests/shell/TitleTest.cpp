/*
 * Tests what becomes of an interrupted battle when the player comes back to the title and chooses
 * to resume it. The fixture starts a local server, creates a user on it and stores a pause log,
 * which makes the title ask its question. The test answers that question twice and checks after
 * each reply whether the pause log is still there.
 */
#include "../net/LocalServer.h"
#include "data/CData.h"
#include "engine/World.h"
#include "engine/file/Files.h"
#include "engine/file/Preferences.h"
#include "engine/scene/Scenes.h"
#include "engine/steps/Onlooker.h"
#include "engine/ui/Button.h"
#include "net/CNetwork.h"
#include "shell/title/CTitleManager.h"
#include "state/CSave.h"

#include <thread>

using namespace engine;
using PHASE = CTitleManager::PHASE;

namespace {

// A player who left a battle, at the title again; nothing is to be downloaded.
struct InterruptedBattleTest : testing::Test {
    // The process id keeps test processes that run at the same time out of each other's folder.
    const Files::Path folder = Files::Path(testing::TempDir()) / ("title" + std::to_string(getpid()));
    std::optional<LocalServer> server;
    CTitleManager* title = nullptr;

    void SetUp() override {
        Files::remove(folder);
        Files::setDataFolder(folder);
        Preferences::removeAll();
        server.emplace(folder / "server");
        CData::USE_SERVER = true;
        title = Scenes::load("title")->getBelow<CTitleManager>();
        bool isMade = false;
        CNetwork::I()->RequestMakeUserData({nobody, [&](int) { isMade = true; }});
        // The user must exist before the save is changed below, so the request is awaited here.
        ASSERT_TRUE(within([&] { return isMade; }));
        CSave::I()->UpdateAgreementVersion(1);
        CSave::I()->setPauseLog(Vel::C::makeDict("arena", false));
    }
    void TearDown() override {
        // The objects that use the server go first, then the server, and last the folder in which
        // it keeps its files.
        World::clear();
        server.reset();
        Files::remove(folder);
    }

    // Gives up after 3000 frames, which is 60 s of game time. The short sleep gives the server
    // real time to answer, as simulated frames alone would rush past it.
    bool within(const std::function<bool()>& holds) {
        for (int i = 0; i < 3000 && !holds(); ++i) {
            World::frame(0.02f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return holds();
    }
    bool isWaiting() const { return title->phase() == PHASE::WAIT_TOUCH; }
    // From the touch to the question, and on with this button of it.
    void answer(const char* button) {
        // An empty asset list lets the title go on to the question without a download.
        Files::write(folder / "nothing.json", R"({ "success": 1, "assetVersionList": [] })");
        server->order("reply Initial/GetAssetBundle " + (folder / "nothing.json").string());
        ASSERT_TRUE(within([&] { return isWaiting(); }));
        title->TouchTitleButton();
        const auto isAsked = [] { return Onlooker::find("\"戦闘を再開しますか？\"") != nullptr; };
        ASSERT_TRUE(within(isAsked));
        Onlooker::find(button)->get<Button>()->submit();
        // Waits until the question has gone, so that a later wait for the title cannot be met by
        // the state before the answer.
        ASSERT_TRUE(within([&] { return !isAsked(); }));
    }
};

} // namespace

TEST_F(InterruptedBattleTest, IsForgottenOnlyWhenTheServerHasDecided) {
    // This is no JSON, so the game cannot learn the server's decision and must keep the pause log
    // for another try.
    Files::write(folder / "broken", "<html>");
    server->order("reply Battle/RepairBattle " + (folder / "broken").string());
    answer("Dialog/Yes");
    ASSERT_TRUE(within([&] { return isWaiting(); }));
    EXPECT_TRUE(CSave::I()->getPauseLog());
    EXPECT_TRUE(Onlooker::find("\"通信エラー\""));

    answer("Dialog/Yes"); // the server knows of no such battle
    ASSERT_TRUE(within([&] { return isWaiting(); }));
    EXPECT_FALSE(CSave::I()->getPauseLog());
    EXPECT_TRUE(Onlooker::find("\"データの初期化に失敗しました\""));
}
