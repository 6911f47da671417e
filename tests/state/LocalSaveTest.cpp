/*
 * Checks what the device keeps from one start to the next: settings, account and flags in the
 * sealed "local_save" preference, and an interrupted battle in the file dbs0010. The tests change
 * state through CSave, call restart() to throw away what is only in memory, and compare what the
 * new objects read back. Others plant unreadable data in both places and ask takeLoss() how much
 * was lost. Losing the local save takes the battle with it, while losing the battle leaves the
 * settings alone.
 */
#include "StateTest.h"

#include "data/Event.h"
#include "engine/file/Settings.h"
#include "engine/thread/Background.h"
#include "state/CLocalSave.h"
#include "toolkit/Cipher.h"
#include "toolkit/RecordMapper.h"

using LocalSaveTest = StateTest;
using engine::Preferences::getText;

TEST_F(LocalSaveTest, KeepsAccountSettingsAndFlags) {
    save().setUserId(5, "secret-uuid");
    // An account that is set stays: this second call is ignored, so id 5 comes back below. Only
    // after ResetUserId() does setUserId(7) take effect.
    save().setUserId(7, "other");
    save().m_localSave->SetBGMVolume(7.5f);
    save().SaveEventTutorialFlag("ev01", EVENT_TUTORIAL_POS::TOP);
    // Saving a flag twice must leave one entry. Event and position are joined into one key, here
    // "ev01_1".
    save().SaveEventTutorialFlag("ev01", EVENT_TUTORIAL_POS::TOP);
    save().m_localSave->SaveCardSort(SORT_ORDER::DESCENDING, CARD_SORT_TYPE::HP);
    save().savePlayedHomeVoiceList({.id = "r", .idx = 3, .voice = "v", .text = "こんばんは"});
    // Reads the raw preference, not the decoded save: the uuid must not be legible in what is
    // stored.
    EXPECT_EQ(getText("local_save").find("secret"), std::string::npos);

    restart();
    EXPECT_EQ(save().getUserId(), 5);
    EXPECT_EQ(save().getUUId(), "secret-uuid");
    EXPECT_EQ(save().m_localSave->GetBGMVolume(), 7.5f);
    EXPECT_TRUE(save().ISEventTutorialRead("ev01", EVENT_TUTORIAL_POS::TOP));
    EXPECT_EQ(save().m_localSave->eventTutorialFlags, std::vector<std::string>{"ev01_1"});
    EXPECT_EQ(save().m_localSave->GetCardSort().sortType, CARD_SORT_TYPE::HP);
    EXPECT_EQ(save().getPlayedHomeVoiceList().at(0).text, "こんばんは");

    save().ResetUserId();
    save().setUserId(7, "other");
    EXPECT_EQ(save().getUserId(), 7);
}

// Runs each setter alone and restarts right after it, so a setter that changes memory but leaves
// the writing to some later call fails here. The state is not reset between rounds. Order
// therefore matters: BreakDataVersionFlag() has a flag to clear because SetDataVersion(5) ran
// before it, and resetPlayedHomeVoiceList() has the entry saved just before it.
TEST_F(LocalSaveTest, EachChangeIsKeptByItself) {
    const std::function<void()> changes[] = {
        [] { save().m_localSave->setTimeLimit(true, 30); },
        [] { save().m_localSave->setEffectOn(false); },
        [] { save().m_localSave->setCutinOn(false); },
        [] { save().m_localSave->SaveCardSort(SORT_ORDER::DESCENDING, CARD_SORT_TYPE::HP); },
        [] { save().m_localSave->SaveEquipSort(SORT_ORDER::DESCENDING, EQUIP_SORT_TYPE::HP); },
        [] { save().m_localSave->SaveCardFilter(3); },
        [] { save().m_localSave->SaveEquipFilter(3); },
        [] { save().setUserId(5, "uuid"); },
        [] { save().SetDataVersion(5); },
        [] { save().BreakDataVersionFlag(); },
        [] { save().setActiveBattle("7"); },
        [] { save().SetPrevSceneName("quest"); },
        [] { save().SaveFunctionalTutorialFlag(4); },
        [] { save().SaveEventTutorialFlag("event", EVENT_TUTORIAL_POS::TOP); },
        [] { save().addCompleteMissionIdsLocal({"1"}); },
        [] { save().savePlayedHomeVoiceList({.id = "r"}); },
        [] { save().resetPlayedHomeVoiceList(); },
        [] {
            setNow("2018/05/01 15:00:00");
            save().UpdateLoginBonusCheckTime();
        },
    };
    for (size_t change = 0; change < std::size(changes); ++change) {
        const std::string before = Vel::writeRecord(*save().m_localSave);
        changes[change]();
        const std::string after = Vel::writeRecord(*save().m_localSave);
        // Guards the comparison after the restart: a setter that changed nothing would pass that
        // one without having written anything. The number printed is the index in the table, from
        // 0.
        EXPECT_NE(after, before) << change;
        restart();
        EXPECT_EQ(Vel::writeRecord(*save().m_localSave), after) << change;
    }
}

TEST_F(LocalSaveTest, WithoutAReadableSaveTheDeviceBeginsAnew) {
    using engine::Settings::text;
    // Sealed with the key and iv from the settings, the last two texts can be opened and fail only
    // as content: one is a list instead of an object, the other breaks off after the name "uuId".
    const Vel::Seal seal{text("localSaveKey"), text("localSaveIv")};
    for (const std::string& damaged :
        {std::string(), std::string("damaged"), seal.close("[]"), seal.close(R"({"userId": 5, "uuId")")}) {
        save().setUserId(5, "uuid");
        save().setPauseLog(Vel::DataStore::fromJson(R"({"userUnit": []})"));
        save().savePauseLog();
        // Replaces the stored text behind the back of the running save, so the damage is first
        // noticed when restart() reads it.
        engine::Preferences::setText("local_save", damaged);
        engine::Preferences::save();
        restart();
        EXPECT_EQ(save().takeLoss(), CSave::LOSS::EVERYTHING);
        // The battle file itself is intact here. It has to go all the same, or the next account
        // would be offered a battle of the lost one.
        EXPECT_FALSE(save().getPauseLog()) << "it is the old account's";
        EXPECT_FALSE(save().isMadeUserData());
        EXPECT_EQ(save().m_localSave->GetBGMVolume(), 5);
        EXPECT_EQ(save().GetPrevSceneName(), "home");
        EXPECT_TRUE(save().m_localSave->GetPushEventStart());

        save().setUserId(6, "new");
        restart();
        EXPECT_EQ(save().takeLoss(), CSave::LOSS::NONE);
        EXPECT_EQ(save().getUserId(), 6) << "the new account is kept";
        // The unreadable text is set aside under a second key before the new account overwrites
        // the first. An empty text leaves nothing to set aside.
        if (!damaged.empty()) {
            EXPECT_EQ(getText("local_save.broken"), damaged);
        }
        // Without this, account 6 would still be set in the next round and setUserId(5) would be
        // ignored.
        save().ResetUserId();
    }
}

TEST_F(LocalSaveTest, UnreadablePreferencesAreALossThatIsToldOnce) {
    EXPECT_EQ(save().takeLoss(), CSave::LOSS::NONE) << "a new device has lost nothing";
    // A lone brace makes the whole preferences file unreadable, not just one value in it.
    // restart() switches the data folder away and back, so that the file is read again instead of
    // being answered from memory.
    engine::Files::write(folder / "preferences.json", "{");
    restart();
    EXPECT_EQ(save().takeLoss(), CSave::LOSS::EVERYTHING);
    EXPECT_EQ(save().takeLoss(), CSave::LOSS::NONE);
    // takeLoss() hands the loss out once and then answers NONE. A further start must not find the
    // same damage again.
    restart();
    EXPECT_EQ(save().takeLoss(), CSave::LOSS::NONE);
}

TEST_F(LocalSaveTest, SavesFromBeforeTheSceneSwitchesHaveThemOn) {
    // Without effectSwitchBattle in the save, a stored false for effectSwitchMystery is read as
    // true. Where effectSwitchBattle is stored, its own false is respected.
    EXPECT_TRUE(CLocalSave::read(R"({"userId": 1, "effectSwitchMystery": false})")->effectSwitchMystery);
    EXPECT_FALSE(CLocalSave::read(R"({"userId": 1, "effectSwitchBattle": false})")->effectSwitchBattle);
}

// The flag is raised when the number differs from the stored one, and only BreakDataVersionFlag()
// lowers it: setting 5 again after that raises nothing, and setting 6 twice does not lower what
// the first 6 raised.
TEST_F(LocalSaveTest, MarksAChangeOfTheMasterData) {
    save().SetDataVersion(5);
    EXPECT_TRUE(save().IsDataVersionChanged());
    save().BreakDataVersionFlag();
    save().SetDataVersion(5);
    EXPECT_FALSE(save().IsDataVersionChanged());
    save().SetDataVersion(6);
    save().SetDataVersion(6);
    EXPECT_TRUE(save().IsDataVersionChanged());
}

TEST_F(LocalSaveTest, ExplainsFeaturesOnlyAfterTheTutorial) {
    save().SaveFunctionalTutorialFlag(4);
    // Until the tutorial value reaches its end, the getter answers with the largest int64_t
    // whatever is stored. The saved 4 is kept meanwhile and appears once a reply brings 99.
    EXPECT_EQ(save().GetFunctionalTutorialFlag(), std::numeric_limits<int64_t>::max());
    receive({{"tutorial", 99}});
    EXPECT_EQ(save().GetFunctionalTutorialFlag(), 4);
}

// --- the interrupted battle ---

using PauseLogTest = StateTest;

TEST_F(PauseLogTest, SurvivesUntilItIsDeleted) {
    EXPECT_FALSE(save().getPauseLog());
    const auto log = Vel::DataStore::fromJson(R"({"userUnit": [{"hp": 12}], "turn": 3})");
    // A float this large has to pass through the JSON text and come back exactly equal.
    log->set("time", 1e20f);
    // setPauseLog() only holds the battle in memory; savePauseLog() is what brings it to the disk.
    save().setPauseLog(log);
    restart();
    EXPECT_FALSE(save().getPauseLog()) << "only what was saved";

    save().setPauseLog(log);
    save().savePauseLog();
    restart();
    ASSERT_TRUE(save().getPauseLog());
    EXPECT_EQ(save().getPauseLog()->Int("turn"), 3);
    EXPECT_EQ(save().getPauseLog()->Float("time"), 1e20f);

    // Keeps a second pointer to the same store. deletePauseLog() has to empty the store itself,
    // not just let go of it, for this holder to notice.
    const auto battle = save().getPauseLog();
    // The write may still be running in the background when the deletion comes. The deletion must
    // win, or the restart below would find the battle again.
    save().savePauseLog(); // the disk may still be at it
    save().deletePauseLog();
    EXPECT_TRUE(battle->empty()) << "the battle sees it, too";
    save().deletePauseLog();
    restart();
    EXPECT_FALSE(save().getPauseLog());
}

TEST_F(PauseLogTest, TellsTheIdOfABattleToAnAppThatWasKilledWhileItBegan) {
    save().setActiveBattle("1001");
    // Assigns the field directly, past setActiveBattle(), so that only memory knows 1002.
    // beginPauseLog() then has to write the id along with the file, because the restart expects
    // 1002 and not 1001.
    save().m_localSave->activeBattleId = "1002"; // not written yet
    save().beginPauseLog("100_010_010_010", 1);
    EXPECT_TRUE(exists(folder / "dbs0010")) << "what is written next counts on it";
    restart();
    EXPECT_EQ(save().getActiveBattleId(), "1002");
}

TEST_F(PauseLogTest, TellsAtTheNextOneThatTheDiskRefused) {
    // Writing a file below dbs0010 turns that name into a folder, so the battle cannot be written
    // there.
    engine::Files::write(folder / "dbs0010" / "in the way", "");
    save().savePauseLog();
    while (engine::Background::isBusy()) std::this_thread::yield();
    // The first call could not know the outcome, as its write runs in the background. Once that is
    // idle, the next call reports the failure.
    EXPECT_FALSE(save().savePauseLog());
}

TEST_F(PauseLogTest, ADamagedFileIsNoBattle) {
    using engine::Settings::text;
    const Vel::Seal seal{text("pauseLogKey"), text("pauseLogIv")};
    // The long "rest" makes the sealed text longer than the 44 characters kept below, so that the
    // cut really takes something away.
    const std::string whole =
        seal.close(R"({"userUnit": [{"hp": 12}], "rest": "0123456789012345678901234567890"})");
    // In turn: nothing, text that was never sealed, a list as the root, a sealed text cut short,
    // and three that open as objects but hold a wrong type in userUnit, hp or supportUnit.
    for (const std::string& damaged :
        {std::string(), std::string("damaged"), seal.close("[1]"), whole.substr(0, 44),
            seal.close(R"({"userUnit": 1})"), seal.close(R"({"userUnit": [{"hp": "much"}]})"),
            seal.close(R"({"userUnit": [], "supportUnit": "null"})")}) {
        engine::Files::write(folder / "dbs0010", damaged);
        restart();
        EXPECT_EQ(save().takeLoss(), CSave::LOSS::BATTLE) << damaged;
        EXPECT_FALSE(save().getPauseLog()) << damaged;
        EXPECT_EQ(save().m_localSave->GetBGMVolume(), 5) << "the rest is there";
    }
}
