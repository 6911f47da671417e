/*
 * Lets the game talk to a local server that is told to answer wrongly, and checks which dialog
 * appears and what the caller hears. A test places an order with the server, sends a shop request
 * through CNetwork and runs frames until the dialog or the callback has come. An empty result
 * means that the caller was not told.
 */
#include "support/LocalServer.h"
#include "support/RunUntil.h"
#include "support/RunningGame.h"

#include "net/CNetwork.h"
#include "toolkit/DataStore.h"

using namespace engine;

namespace {

struct ServerStatesTest : RunningGame {
    std::optional<LocalServer> server;
    std::optional<int> result;

    void SetUp() override {
        RunningGame::SetUp();
        server.emplace(folder / "server");
        CData::USE_SERVER = true;
    }
    void TearDown() override {
        // The game is taken down first, so the server is still there for as long as the game can
        // ask it something.
        RunningGame::TearDown();
        server.reset();
    }
    // Gives an empty string when there is no dialog or no such text in it, so it can be polled
    // while waiting.
    static std::string written(const char* text) {
        const Object* shown = dialog() ? dialog()->find(text) : nullptr;
        if (!shown) return {};
        return shown->get<Text>()->text;
    }
    // Asks for something, and waits for the dialog that comes instead of an answer or after it.
    void ask(const std::string& reply, const std::string& title) {
        Files::write(folder / "reply.json", reply);
        server->order("reply Shop/GetShopList " + (folder / "reply.json").string());
        result.reset();
        CNetwork::I()->GetShopList({nobody, [this](int code) { result = code; }});
        runUntil([&] { return written("Title") == title; });
        // Repeats the awaited condition so that a failure shows the title that did come.
        EXPECT_EQ(written("Title"), title);
    }
};

TEST_F(ServerStatesTest, SomeStatesEndTheGameAndLeadToTheTitle) {
    struct Case {
        const char *reply, *title, *message, *button;
    };
    // A maintenance message from the server is shown as it is. Without one, or with one made of
    // blanks alone, a built-in text takes its place; the two built-in texts differ in spelling,
    // which tells these cases apart.
    for (const auto& [reply, title, message, button] : {
             Case{R"({"success": -995})", "アカウント停止中", "不整なデータ", "OK"},
             Case{R"({"success": -902})", "データ更新", "データが更新されました", "OK"},
             Case{R"({"success": -903})", "アプリバージョンエラー", "アップデートしますか？", "No"},
             Case{R"({"success": -901})", "メンテナンス中", "ただいまメンテナンス中", "OK"},
             Case{R"({"success": -901, "maintenance_message": " 　"})", "メンテナンス中",
                 "只今メンテナンス中", "OK"},
             Case{R"({"success": -901, "maintenance_message": "朝まで"})", "メンテナンス中", "朝まで", "OK"},
         }) {
        // The case before ended at the title, so each one starts from a scene of its own again.
        open("gallery");
        ask(reply, title);
        EXPECT_NE(written("Message").find(message), std::string::npos) << written("Message");
        press(button);
        pass(1.5f);
        EXPECT_EQ(activeScene(), "title") << reply;
        // The request's callback is left out altogether, as the game is on its way to the title.
        EXPECT_FALSE(result) << reply;
    }
}

TEST_F(ServerStatesTest, OtherErrorsReachTheCallerFirst) {
    ask(R"({"success": -950, "Adjust": "broken"})", "通信エラー");
    EXPECT_EQ(result, -950);
    EXPECT_NE(written("Message").find("[Code:-950]"), std::string::npos);
}

TEST_F(ServerStatesTest, AFailureIsToldOnce) {
    // Joins the messages of all open popups, each ended by a semicolon, so a dialog shown twice
    // would appear twice in the result.
    const auto messages = [] {
        pass(0.5f);
        std::string all;
        for (const Object* popup : overlay().Modal->children())
            if (const Object* message = popup->find("Dialog/Message"))
                all.append(message->get<Text>()->text).append(";");
        return all;
    };
    const auto fail = [&](const std::string& fault, const char* ownWords) {
        server->order(fault);
        result.reset();
        CNetwork::I()->GetShopList({nobody, [this, ownWords](int code) {
                                        result = code;
                                        // Stands for a caller that explains the failure itself;
                                        // its dialog then appears alone, without the general one.
                                        if (ownWords) scenes().showSingleDialog("", ownWords, {});
                                    }});
        runUntil([&] { return result.has_value(); });
        // The caller gets 0 for a dropped connection and for status 503 alike; the dialog's code
        // tells them apart.
        EXPECT_EQ(result, 0) << fault;
        return messages();
    };
    EXPECT_EQ(fail("drop 1", nullptr), "通信エラーが発生しました\n[Code:0];");
    EXPECT_EQ(fail("drop 1", nullptr), "通信エラーが発生しました\n[Code:0];"); // it is still open
    // The scene change takes the open dialog along, so the next failure starts with none.
    open("gallery");
    EXPECT_EQ(fail("fail 503 1", nullptr), "通信エラーが発生しました\n[Code:-988];");
    open("gallery");
    EXPECT_EQ(fail("fail 503 1", "お店は休みです"), "お店は休みです;");
}

TEST_F(ServerStatesTest, TheDialogOfAReplyWaitsForTheNextScene) {
    scenes().showScene("gallery", nullptr);
    // The reply comes while the scene is changing. Its dialog must outlast the change, which would
    // take along any dialog opened before it.
    ask(R"({"success": -902})", "データ更新");
    pass(1);
    EXPECT_EQ(activeScene(), "gallery");
    EXPECT_EQ(written("Title"), "データ更新");
}

} // namespace
