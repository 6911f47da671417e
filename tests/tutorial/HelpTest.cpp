/*
 * Checks that help pages leave a mark in the save once they have been shown, for features and for
 * events.
 */
#include "data/Event.h"
#include "state/CSave.h"
#include "support/RunningGame.h"

namespace {

using HelpTest = RunningGame;

TEST_F(HelpTest, FeaturesAreExplainedOnce) {
    CSave& save = *CSave::I();
    save.SaveFunctionalTutorialFlag(1);
    scenes().ShowFunctionalTutorialHelp(FUNCTIONAL_TUTORIAL_FLAG::SKILL, false);
    // The flag is a set of bits: SKILL adds 32 to the 1 that was there.
    EXPECT_EQ(save.GetFunctionalTutorialFlag(), 33);
    save.m_save.tutorial = TUTORIAL_FLAG::DECK; // everything counts as explained
    scenes().ShowFunctionalTutorialHelp(FUNCTIONAL_TUTORIAL_FLAG::SHOP, false);
    // The tutorial is put back before reading, so that the stored bits are compared: SHOP must
    // have added none.
    save.m_save.tutorial = TUTORIAL_FLAG::FINISH;
    EXPECT_EQ(save.GetFunctionalTutorialFlag(), 33);

    scenes().ShowEventTutorialHelp("ev01", EVENT_TUTORIAL_POS::TOP, false);
    EXPECT_TRUE(save.ISEventTutorialRead("ev01", EVENT_TUTORIAL_POS::TOP));
}

} // namespace
