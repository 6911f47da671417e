/*
 * Tests the profile dialog in a running game: editing the name and message, taking back changes
 * the server did not get, the arena record and the choice of an icon. Each test writes the
 * player's data straight into the save, opens the dialog and then reads the save, the labels or
 * the callback's result.
 */
#include "profile/CUserProfileDialog.h"

#include "engine/steps/Onlooker.h"
#include "engine/ui/InputField.h"
#include "profile/IconChoice.h"
#include "state/CSave.h"
#include "support/RunUntil.h"
#include "support/RunningGame.h"

#include <gtest/gtest.h>

namespace {

struct ProfileTest : RunningGame {};

// Two fingers can open a dialog and close the profile below it at once.
TEST_F(ProfileTest, WhatIsEnteredWhenItHasGoneChangesNothing) {
    open("main_inner");
    CSave::I()->m_save.name = "リュカ";
    CSave::I()->m_save.message = "よろしく";
    // Runs the same steps for the name and for the message, through pointers to the two methods
    // that open the input dialog.
    for (const auto edit : {&CUserProfileDialog::StartEditName, &CUserProfileDialog::StartEditComment}) {
        auto& profile = *GetUserProfileDialog()->get<CUserProfileDialog>();
        profile.ShowUserData(CSave::I()->getUserId());
        pass(0.5f);
        (profile.*edit)();
        // The profile closes while the input dialog is still open; confirming the text afterwards
        // must close that dialog, too, and raise no error.
        profile.Close();
        pass(0.5f);
        dialog()->find("InputField")->get<engine::InputField>()->setText("カエデ");
        press("Yes");
        EXPECT_FALSE(dialog());
    }
    EXPECT_EQ(CSave::I()->getName(), "リュカ");
    EXPECT_EQ(CSave::I()->getMessage(), "よろしく");
    EXPECT_EQ(errors, "");
}

TEST_F(ProfileTest, WhatTheServerNeverHeardOfIsTakenBack) {
    open("main_inner");
    CSave& save = *CSave::I();
    const auto told = [&save] { return save.getName() + " " + save.getMessage() + " " + save.GetIconId(); };
    save.m_save.name = save.m_save.message = "a";
    save.m_save.icon = "a";
    auto& profile = *GetUserProfileDialog()->get<CUserProfileDialog>();
    profile.ShowUserData(save.getUserId());
    pass(0.5f);
    save.changeName("b");
    save.changeMessage("b");
    save.ChangeIconId("b");
    // Switched on only now, so that closing the profile tries to send the three changes and fails.
    // Name, message and icon must then all return to "a".
    CData::USE_SERVER = true; // there is none
    profile.Close();
    EXPECT_TRUE(runUntil([&] { return told() == "a a a"; })) << told();
}

TEST_F(ProfileTest, TellsHowThePlayerHasFought) {
    load("arena", R"({"id": "p", "type": 1})");
    const auto record = std::make_shared<CSaveArenaDetail>();
    record->arenaId = "p";
    record->win_count = 9;
    record->max_win_sequence = 4;
    CSave::I()->m_save.arenaDetails.list = {record};
    // Follows the direct replacement of the list, before the dialog reads the record.
    CSave::I()->m_save.arenaDetails.Update();
    open("main_inner");
    auto& profile = *GetUserProfileDialog()->get<CUserProfileDialog>();
    profile.ShowUserData(CSave::I()->getUserId());
    EXPECT_EQ(engine::Onlooker::textOf(*profile.Self->find("win")), "勝利数：9");
    EXPECT_EQ(engine::Onlooker::textOf(*profile.Self->find("maxWin")), "最大勝利数：4");
}

TEST_F(ProfileTest, TheIconThatWasTappedIsWorn) {
    load("character",
        R"({"id": "a", "resourceId": "a", "max_rarity": 5}, {"id": "b", "resourceId": "b", "max_rarity": 5})");
    for (const char* unit : {"a", "b"}) {
        CSave::I()->m_save.cardList.list.push_back(std::make_shared<CSaveCard>());
        CSave::I()->m_save.cardList.list.back()->tid = unit;
    }
    open("main_inner");
    std::string worn;
    chooseIcon("a", {engine::nobody, [&](const std::string& icon) { worn = icon; }});
    pass(0.5f);
    // The search gives one icon of the list, and child 1 of its parent is the second, which
    // belongs to "b".
    tap(*engine::Onlooker::find("ContentParent/icon")->parent()->child(1));
    press("close");
    pass(0.5f);
    EXPECT_EQ(worn, "b");
}

} // namespace
