/*
 * Checks files, preferences and settings on a real disk, with failures brought about on purpose.
 * The data folder is one setting for the whole process, and preferences belong to whichever folder
 * is set, so tests switch folders to drop unsaved values and load the saved ones. Several tests
 * make sure that a failed write or a damaged file leaves the earlier content to be found.
 */
#include "engine/file/Files.h"
#include "engine/file/Preferences.h"
#include "engine/file/Resources.h"
#include "engine/file/Settings.h"

#include "support/SmallDisk.h"

#include <gtest/gtest.h>

using namespace engine;
namespace fs = std::filesystem;

// Gives each test a folder named after the process and the test, so that runs side by side do not
// meet. The destructor deletes it even when a check has failed.
struct FilesTest : testing::Test {
    const fs::path folder =
        fs::path(testing::TempDir()) /
        ("files" + std::to_string(getpid()) + testing::UnitTest::GetInstance()->current_test_info()->name());
    FilesTest() { Files::setDataFolder(folder); }
    ~FilesTest() override { fs::remove_all(folder); }
};

TEST_F(FilesTest, KeepsOutsideNamesInTheirFolder) {
    EXPECT_EQ(Files::join("/data", "a/b..c"), fs::path("/data/a/b..c"));
    EXPECT_EQ(Files::join("/data", "a\\b"), fs::path("/data/a/b"));
    // Refused are the empty name, absolute ones and those that climb out: "a/../../b" goes down
    // once but up twice. Backslashes count as slashes here, too.
    for (const char* name : {"", "/etc/passwd", "..", "a/../../b", "a\\..\\..\\b", "\\b"})
        EXPECT_FALSE(Files::join("/data", name)) << name;
}

TEST_F(FilesTest, ListsMovesAndRemoves) {
    // The folders b and b/c do not exist yet; writing creates them.
    EXPECT_TRUE(Files::write(folder / "b/c/2", "two"));
    EXPECT_TRUE(Files::write(folder / "b/1", "one"));
    // Moving onto an existing file replaces it, so one file is left, with the content "one".
    EXPECT_TRUE(Files::move(folder / "b/1", folder / "b/c/2"));
    EXPECT_EQ(Files::list(folder), std::vector{folder / "b/c/2"});
    EXPECT_EQ(Files::read(folder / "b/c/2"), "one");
    EXPECT_FALSE(Files::move(folder / "none", folder / "b/c/2"));
    EXPECT_TRUE(Files::remove(folder / "b"));
    EXPECT_TRUE(Files::list(folder / "b").empty());
}

TEST_F(FilesTest, AFullDiskLeavesTheOldContent) {
    const fs::path file = folder / "save";
    ASSERT_TRUE(Files::write(file, "old"));
    {
        // The limit of 1000 bytes is less than the 5000 to be written. The disk object lives only
        // in this block, and the checks follow after it.
        SmallDisk disk(1000);
        EXPECT_FALSE(Files::write(file, std::string(5000, 'x')));
    }
    EXPECT_EQ(Files::read(file), "old");
    EXPECT_EQ(Files::list(folder).size(), 1u); // and no half file beside it
}

TEST_F(FilesTest, TheDataFolderIsClaimedOnce) {
    EXPECT_TRUE(Files::claimDataFolder());
    EXPECT_FALSE(Files::claimDataFolder());
    // The claim belongs to the folder, not to the process, so another folder can be claimed
    // afresh.
    Files::setDataFolder(folder / "other");
    EXPECT_TRUE(Files::claimDataFolder());
}

TEST_F(FilesTest, PreferencesComeBackAfterASave) {
    Preferences::setInt("count", -3);
    Preferences::setText("name", "アリス\n\"1\"");
    Preferences::setText("gone", "x");
    ASSERT_TRUE(Preferences::save());
    Preferences::remove("gone");
    ASSERT_TRUE(Preferences::save());
    Preferences::setInt("count", 4); // never saved

    // Switching folders drops the values in memory, the unsaved 4 included. Switching back reads
    // the file, which still says -3.
    Files::setDataFolder(folder / "other");
    EXPECT_FALSE(Preferences::has("count"));
    Files::setDataFolder(folder);
    EXPECT_EQ(Preferences::getInt("count"), -3);
    EXPECT_EQ(Preferences::getText("name"), "アリス\n\"1\"");
    // The value exists but is a number, so asking for text gives the fallback.
    EXPECT_EQ(Preferences::getText("count", "other kind"), "other kind");
    EXPECT_FALSE(Preferences::has("gone"));

    Preferences::removeAll();
    ASSERT_TRUE(Preferences::save());
    Files::setDataFolder(folder / "other");
    EXPECT_FALSE(Preferences::has("name"));
    Files::setDataFolder(folder);
    EXPECT_FALSE(Preferences::has("name"));
}

TEST_F(FilesTest, PreferencesThatTheDiskRefusedAreStillUnsaved) {
    Preferences::setInt("seen", 1);
    Files::write(folder, "a file where the folder should be");
    EXPECT_FALSE(Preferences::save());
    fs::remove(folder);
    // Nothing was set since the refused save, so this one only writes if the change still counts
    // as unsaved. The check for the file rules out a mere "nothing to do".
    EXPECT_TRUE(Preferences::save());
    EXPECT_TRUE(fs::exists(folder / "preferences.json"));
}

TEST_F(FilesTest, BrokenPreferencesAreKeptAside) {
    // The closing brace is missing, so no value is taken from the file, not even the readable "a".
    Files::write(folder / "preferences.json", "{\"a\": 1");
    EXPECT_FALSE(Preferences::has("a"));
    Preferences::setInt("b", 1);
    Preferences::save();
    EXPECT_EQ(Files::read(folder / "preferences.json.broken"), "{\"a\": 1");
}

TEST_F(FilesTest, PreferencesThatCannotBeReadAreKeptAside) {
    // Nobody can read a folder as a file, not even the administrator.
    Files::write(folder / "preferences.json" / "account", "1");
    EXPECT_FALSE(Preferences::has("a"));
    Preferences::setInt("b", 1);
    // The folder occupies the name of the file, so saving can only succeed once it has been moved
    // aside, content and all.
    EXPECT_TRUE(Preferences::save());
    EXPECT_EQ(Files::read(folder / "preferences.json.broken" / "account"), "1");
}

TEST(SettingsTest, EnvironmentAndCommandLineHoldForOneRun) {
    setenv("GAME_networkUrl", "http://environment/", 1);
    EXPECT_EQ(Settings::text("networkUrl"), "http://environment/");
    const char* const words[] = {"game", "--networkUrl", "http://words/"};
    // The variable is still set at this point, so the command line takes precedence over the
    // environment.
    Settings::readCommandLine(words);
    EXPECT_EQ(Settings::text("networkUrl"), "http://words/");
    EXPECT_THROW(Settings::text("none"), std::runtime_error);
}
