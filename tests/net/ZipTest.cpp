/*
 * Tests ZipManager's digests, packing, listing and unpacking, including archives that are broken
 * or hostile in their names. Results arrive through the Events listener, which notes finished and
 * failed names and counts the ends. The archives with odd names are built directly with libzip.
 */
#include "net/ZipManager.h"

#include "engine/file/Files.h"

#include <gtest/gtest.h>
#include <openssl/evp.h>
#include <zip.h>

using namespace engine;

namespace {

// Tallies add up over several calls, so a test resets them or expects the sum.
struct Events : IZipManagerInterface {
    std::vector<std::string> completed, failed;
    int ends = 0;
    void ZipCompletedFile(const std::string& name) override { completed.push_back(name); }
    void ZipFileFailure(const std::string& name, const std::string&) override { failed.push_back(name); }
    void ZipEndedProcess() override { ++ends; }
};

struct ZipTest : testing::Test {
    const Files::Path folder = Files::Path(testing::TempDir()) / ("zip" + std::to_string(getpid()));
    // Unpacking goes two levels down, so a name that climbs out with ".." would still land inside
    // the test's folder and be counted there.
    const Files::Path zip = folder / "made.zip", out = folder / "out/in";
    Events events;

    ~ZipTest() override { Files::remove(folder); }

    // Without a password: names that no packer of ours would write.
    void pack(std::vector<std::string> names) {
        std::filesystem::create_directories(folder);
        int error = 0;
        zip_t* archive = zip_open(zip.c_str(), ZIP_CREATE | ZIP_TRUNCATE, &error);
        for (const std::string& name : names)
            if (name.ends_with('/'))
                zip_dir_add(archive, name.c_str(), 0);
            else
                zip_file_add(archive, name.c_str(), zip_source_buffer(archive, "hello", 5, 0), 0);
        ASSERT_EQ(zip_close(archive), 0);
    }
};

} // namespace

TEST_F(ZipTest, NamesInstalledFilesByTheKeyedDigest) {
    EXPECT_EQ(ZipManager::GetSHA256("images/bg/home"),
        "C2AD9D4CE74778249861344E470DCB52847F0C46ABEC86B56D48353ED5D967E3");
    // "abc" is the standard's own sample for SHA-1. The result is in capital hex digits.
    EXPECT_EQ(ZipManager::GetHashString("abc", EVP_sha1()), "A9993E364706816ABA3E25717850C26C9CD0D89D");
}

TEST_F(ZipTest, UnpacksWhatItPacked) {
    Files::write(folder / "in/a.txt", "first");
    std::string large;
    for (int i = 0; i < 50'000; ++i) large += std::to_string(i * 7);
    Files::write(folder / "in/deep/b.txt", large);
    Files::write(folder / "in/c.log", "not wanted");
    // The pattern keeps c.log out, and names are stored relative to the packed folder.
    ZipManager::Compress(events, zip, folder / "in", "\\.txt$");
    EXPECT_EQ(ZipManager::FileList(zip), (std::vector<std::string>{"a.txt", "deep/b.txt"}));

    // Packing reports to the same listener, so its events are dropped before unpacking is counted.
    events = {};
    Files::write(out / "a.txt", "older");
    ZipManager::Extract(events, zip, out);
    EXPECT_EQ(events.completed.size(), 2u);
    EXPECT_EQ(events.ends, 1);
    EXPECT_EQ(Files::read(out / "a.txt"), "first");
    EXPECT_EQ(Files::read(out / "deep/b.txt"), large);
}

TEST_F(ZipTest, RefusesASmallArchiveThatWouldFillTheDisk) {
    // Two million equal characters shrink to very little. The archive is refused as a whole, so
    // the failure bears its name and not the entry's.
    Files::write(folder / "in/zeros.txt", std::string(2'000'000, '0'));
    ZipManager::Compress(events, zip, folder / "in", "");
    events = {};
    ZipManager::Extract(events, zip, out);
    EXPECT_EQ(events.failed, std::vector<std::string>{"made.zip"});
    EXPECT_EQ(events.ends, 1);
    EXPECT_TRUE(Files::list(out).empty());
}

TEST_F(ZipTest, LeavesOutNamesThatLeadOutOfTheFolder) {
    pack({"good", "folder/", "../up", "/tmp/absolute", "a/../../up", "..\\up", "also good"});
    // Seven names went in; the directory "folder/" is not listed.
    EXPECT_EQ(ZipManager::FileList(zip).size(), 6u);
    ZipManager::Extract(events, zip, out);
    EXPECT_EQ(events.completed, (std::vector<std::string>{"good", "also good"}));
    EXPECT_EQ(events.failed.size(), 4u);
    // The archive and the two good files.
    EXPECT_EQ(Files::list(folder).size(), 3u);
}

TEST_F(ZipTest, ABrokenEntryLeavesNoFileAndTheOthersGoOn) {
    pack({"a", "b", "c"});
    std::string bytes = *Files::read(zip);
    // Finds the second "hello", the content of "b", and makes it "jello", which no longer fits its
    // checksum.
    bytes[bytes.find("hello", bytes.find("hello") + 1)] = 'j';
    Files::write(zip, bytes);
    ZipManager::Extract(events, zip, out);
    EXPECT_EQ(events.completed, (std::vector<std::string>{"a", "c"}));
    EXPECT_EQ(Files::list(out).size(), 2u);
    EXPECT_EQ(events.ends, 1);

    // Half the bytes lack the directory at the archive's end. Listing throws, while unpacking just
    // reports its end, the second in this count.
    Files::write(zip, bytes.substr(0, bytes.size() / 2));
    EXPECT_THROW(ZipManager::FileList(zip), std::runtime_error);
    ZipManager::Extract(events, zip, out);
    EXPECT_EQ(events.ends, 2);
}
