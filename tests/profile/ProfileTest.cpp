#include "profile/CUserProfileDialog.h"

#include "engine/ui/InputField.h"
#include "state/CSave.h"
#include "support/RunningGame.h"

#include <gtest/gtest.h>

namespace {

struct ProfileTest : RunningGame {};

// Two fingers can open a dialog and close the profile below it at once.
TEST_F(ProfileTest, WhatIsEnteredWhenItHasGoneChangesNothing) {
    open("main_inner");
    CSave::I()->m_save.name = "リュカ";
    CSave::I()->m_save.message = "よろしく";
    for (const auto edit : {&CUserProfileDialog::StartEditName, &CUserProfileDialog::StartEditComment}) {
        auto& profile = *GetUserProfileDialog()->get<CUserProfileDialog>();
        profile.ShowUserData(CSave::I()->getUserId());
        pass(0.5f);
        (profile.*edit)();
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

} // namespace
