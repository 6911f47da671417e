/*
 * Checks that closing the debug page writes its switches to the local save together or not at all.
 */
#include "debug/CQuestDebug.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"
#include "support/RunningGame.h"

using namespace engine;

namespace {

using QuestDebugTest = RunningGame;

TEST_F(QuestDebugTest, ABrokenTimeLimitKeepsAllBattleSwitches) {
    CLocalSave& save = *CSave::I()->m_localSave;
    open("debug");
    Object& page = *Object::findAnywhere("Canvas/debug/Content")->find("Quest");
    auto& switches = *page.get<CQuestDebug>();
    page.setActive(true);
    const bool before = save.isOnEffect();
    switches.effectToggle->setOnSilently(!before);
    // The limit has to be a whole number; 1.5 holds back the effect switch too, though that one is
    // valid.
    switches.timeLimitSec->setText("1.5");
    page.setActive(false);
    EXPECT_EQ(save.isOnEffect(), before);

    // The same change with a readable limit gets through.
    page.setActive(true);
    switches.effectToggle->setOnSilently(!before);
    switches.timeLimitSec->setText("45");
    page.setActive(false);
    EXPECT_EQ(save.isOnEffect(), !before);
    EXPECT_EQ(save.getTimeLimitSec(), 45);
}

} // namespace
