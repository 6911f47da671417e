/*
 * Drives the friend panel inside the running game and reads back what a player would see. The
 * fixture opens the main scene with the tutorial finished and brings up the panel; the tests then
 * switch its lists, type into its search field or call the functions that report on requests.
 * Lists and dialogs need game time to move, so the tests let some pass before they read such a
 * result.
 */
#include "engine/steps/Hand.h"
#include "engine/steps/Onlooker.h"
#include "friend/CFriendUI.h"
#include "friend/FriendSteps.h"
#include "net/NetResult.h"
#include "state/CSave.h"
#include "support/RunningGame.h"
#include "toolkit/CMSG.h"

#include <gtest/gtest.h>

namespace {

struct FriendPanelTest : RunningGame {
    CFriendUI* panel = nullptr;

    // The tutorial flag has to be set before the scene opens, and the panel is fetched after it,
    // since it belongs to that scene.
    void SetUp() override {
        RunningGame::SetUp();
        CSave::I()->m_save.tutorial = TUTORIAL_FLAG::FINISH;
        open("main_inner");
        panel = GetFriendObject()->get<CFriendUI>();
        panel->Show(CCommonAction::RIGHT);
        pass(0.5f);
    }
    // The types count from 1 and the tabs from 0. A type of 0 would wrap around to a huge index.
    bool isLit(int type) const { return panel->tabs[size_t(type) - 1]->find("on")->isActiveSelf(); }
};

TEST_F(FriendPanelTest, AnIdGetsItsHyphensWhileItIsTyped) {
    panel->SwitchType(CFriendUI::SEARCH);
    pass(0.5f);
    engine::InputField& field = *panel->inputField;
    field.focus();
    std::string seen;
    // One digit a frame, as a player types. The hyphen comes with the digit that follows it: "123"
    // stays bare and turns into "123-4" with the next one.
    for (const char digit : std::string("1234567")) {
        engine::Hand::type({&digit, 1});
        pass(0.02f);
        seen += field.text() + " ";
    }
    EXPECT_EQ(seen, "1 12 123 123-4 123-45 123-456 123-456-7 ");
    engine::Hand::key(SDLK_BACKSPACE);
    pass(0.02f);
    // The backspace takes the 7 and the hyphen before it, so no hyphen is left dangling at the
    // end.
    EXPECT_EQ(field.text(), "123-456");
}

TEST_F(FriendPanelTest, ATabThatIsTappedWhileListsMoveStaysDark) {
    panel->SwitchType(CFriendUI::REQUESTING);
    pass(0.1f); // the old list is on its way out
    panel->SwitchType(CFriendUI::REQUESTED);
    pass(1);
    EXPECT_TRUE(isLit(CFriendUI::REQUESTING) && !isLit(CFriendUI::REQUESTED));
    // A single list remains: the old one is gone and the refused tap has added none.
    EXPECT_EQ(panel->object().find("List")->childCount(), 1);
    panel->SwitchType(CFriendUI::REQUESTED);
    pass(1);
    EXPECT_TRUE(isLit(CFriendUI::REQUESTED) && !isLit(CFriendUI::REQUESTING));
}

TEST_F(FriendPanelTest, AnEmptyListSaysSo) {
    std::string seen;
    for (const auto type : {CFriendUI::REQUESTING, CFriendUI::SEARCH, CFriendUI::REQUESTED, CFriendUI::LIST}) {
        panel->SwitchType(type);
        pass(1);
        const engine::Object* const line = engine::Onlooker::find("panel/nobody");
        seen += (line ? engine::Onlooker::textOf(*line) : "-") + "|";
    }
    EXPECT_EQ(seen, "申請はありません|-|申請はありません|フレンドはまだいません「さがす」から申請できます|");

    const auto other = std::make_shared<CSaveFriend>();
    // The saved list shares this friend, so a new status set through the pointer reaches it
    // without filling the list again.
    CSave::I()->m_save.friendList.list = {other};
    other->status = FRIEND_STATUS::REQUESTED;
    panel->UpdateList();
    pass(1);
    EXPECT_TRUE(engine::Onlooker::find("\"「届いた申請」を見てみましょう\""));
    other->status = FRIEND_STATUS::FRIEND;
    panel->UpdateList();
    pass(1);
    EXPECT_FALSE(engine::Onlooker::find("panel/nobody"));
}

TEST_F(FriendPanelTest, TellsWhyNobodyCanBeAsked) {
    CMSG::LoadMessageCsv(engine::Files::read("world/messages/messages.csv").value());
    // Codes with the ending TOO share the words of their twin, and a failed transport reads as a
    // player who was not found.
    for (const auto& [result, reason] : {std::pair(NET_TRANSPORT_FAILED, "プレイヤーが見つかりませんでした"),
             {NET_FRIEND_IS_ONESELF, "自分のIDです"}, {NET_FRIENDS_FULL, "フレンドがいっぱいです"},
             {NET_ALREADY_FRIENDS, "すでにフレンドです"}, {NET_ALREADY_FRIENDS_TOO, "すでにフレンドです"},
             {NET_REQUEST_SENT, "すでに申請しています"}, {NET_REQUEST_SENT_TOO, "すでに申請しています"},
             {NET_REQUEST_RECEIVED, "相手から申請が届いています"},
             {NET_REQUEST_RECEIVED_TOO, "相手から申請が届いています"}}) {
        tellRequestError(result);
        EXPECT_EQ(engine::Onlooker::textOf(*dialog()->find("Message")), reason) << result;
    }
}

TEST_F(FriendPanelTest, MessagesShowANameAsItIsWritten) {
    CSaveFriend friend_;
    // Were the name taken as markup or as a pattern, its tags would vanish or the {1} would be
    // filled in.
    friend_.name = "<size=99>{1}<b>";
    tellOfStep(FriendStep::DELETE, friend_);
    pass(0.5f);
    EXPECT_TRUE(engine::Onlooker::find("\"<size=99>{1}<b>さんをフレンドから削除しました\""));
}

} // namespace
