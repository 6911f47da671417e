/*
 * Serves a folder with one small bundle and fetches it back by the names the server itself gives
 * out, then opens the archive with libzip. A second test touches the bundle and expects another
 * version, and also that a path out of the folder yields nothing.
 */
#include "Contents.h"
#include <fstream>
#include <gtest/gtest.h>
#include <unistd.h>
#include <zip.h>

// A host with one bundle.
class ContentsTest : public testing::Test {
protected:
    std::filesystem::path bundles = testing::TempDir() + "/bundles" + std::to_string(getpid());
    Settings settings{Json::read("resources/settings.json")};
    const std::string digest = "C2AD9D4CE74778249861344E470DCB52847F0C46ABEC86B56D48353ED5D967E3";

    void TearDown() override { std::filesystem::remove_all(bundles); }
    void SetUp() override {
        std::filesystem::create_directories(bundles / "images/bg");
        std::ofstream(bundles / "images/bg/home") << "the home picture";
    }
};

TEST_F(ContentsTest, ArchivesHoldBundlesUnderTheirDigestAndPassword) {
    Contents contents(settings, bundles);
    std::string version = contents.versions().write();
    Json entry = Json::parse(version);
    // The names form a chain: the version entry has an id and a hash, id/hash is the list, and
    // id/item.zip is the archive.
    std::string place = entry.items().at(0)["id"].text() + "/";
    Json list = Json::parse(*contents.get(place + entry.items().at(0)["hash"].text()));
    std::string bytes = *contents.get(place + list.items().at(0).text() + ".zip");

    zip_error_t error;
    // The archive reads straight from bytes, which therefore has to outlive it.
    zip_t* archive = zip_open_from_source(
        zip_source_buffer_create(bytes.data(), bytes.size(), 0, &error), ZIP_RDONLY, &error);
    ASSERT_TRUE(archive);
    EXPECT_EQ(std::string(zip_get_name(archive, 0, 0)), digest);
    EXPECT_FALSE(zip_fopen_index(archive, 0, 0));
    char text[32] = "";
    zip_file_t* file = zip_fopen_index_encrypted(archive, 0, 0, settings.archivePassword.c_str());
    ASSERT_TRUE(file);
    // At most 31 of the 32 zeroed places are filled, so the text stays terminated.
    zip_fread(file, text, sizeof text - 1);
    EXPECT_STREQ(text, "the home picture");
    zip_fclose(file);
    zip_discard(archive);
}

TEST_F(ContentsTest, ChangedBundlesAreANewVersion) {
    Contents contents(settings, bundles);
    std::string before = contents.versions().write();
    EXPECT_EQ(contents.versions().write(), before);
    // Setting the time by hand spares a wait for the clock of the file system to move on.
    auto later = std::filesystem::last_write_time(bundles / "images/bg/home") + std::chrono::seconds(5);
    std::filesystem::last_write_time(bundles / "images/bg/home", later);
    EXPECT_NE(contents.versions().write(), before);
    EXPECT_FALSE(contents.get("../settings.json"));
}
