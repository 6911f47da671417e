/*
 * Writes packed bytes to a temporary file and opens them as a bundle, checking lookup, silence
 * about a missing file and refusal of damaged ones. The fixture collects log lines, so the tests
 * can count the complaints.
 */
#include "engine/Bundle.h"

#include "engine/Log.h"
#include "support/InstallBundle.h"

#include <gtest/gtest.h>

#include <fstream>
#include <unistd.h>

namespace {

using engine::Bundle;

const std::string whole = packBundle(R"({"main": "a/Pic.png", "assets": [
    {"path": "a/Pic.png", "kind": "texture", "at": 0, "size": 3},
    {"path": "a/song.wav", "kind": "sound", "at": 3, "size": 4}]})",
    "PNGsong");

struct BundleTest : testing::Test {
    std::filesystem::path file =
        std::filesystem::path(testing::TempDir()) / ("bundle" + std::to_string(getpid()));
    std::vector<std::string> lines;
    engine::LogSink before =
        engine::setLogSink([this](auto, std::string_view line) { lines.emplace_back(line); });

    ~BundleTest() override {
        // The sink captures this fixture, so the earlier one must be back before the fixture is
        // gone.
        engine::setLogSink(before);
        std::filesystem::remove(file);
    }
    std::shared_ptr<const Bundle> open(const std::string& bytes) {
        // The unnamed stream closes at the end of this statement, so the bytes are written out
        // before the file is opened.
        std::ofstream(file, std::ios::binary) << bytes;
        return Bundle::open(file);
    }
};

TEST_F(BundleTest, FindsAssetsByPathInAnyCase) {
    const auto bundle = open(whole);
    ASSERT_TRUE(bundle);
    ASSERT_EQ(bundle->assets().size(), 2u);
    ASSERT_TRUE(bundle->main());
    EXPECT_EQ(bundle->main()->bytes, "PNG");
    const auto* song = bundle->find("A/SONG.wav");
    ASSERT_TRUE(song);
    EXPECT_EQ(song->kind, Bundle::Kind::Sound);
    EXPECT_EQ(song->bytes, "song");
    EXPECT_FALSE(bundle->find("a/song"));
}

TEST_F(BundleTest, MissingFileIsNoneWithoutALine) {
    EXPECT_FALSE(Bundle::open(file));
    EXPECT_FALSE(Bundle::open(testing::TempDir()));
    EXPECT_TRUE(lines.empty());
}

TEST_F(BundleTest, DamagedFilesAreNoneWithOneLineEach) {
    // cut off anywhere, it must be refused: in the first word, the length, the index or the assets
    for (size_t length = 0; length < whole.size(); ++length) {
        lines.clear();
        EXPECT_FALSE(open(whole.substr(0, length))) << length;
        EXPECT_EQ(lines.size(), 1u) << length;
    }
    // The data has three bytes: 1 + 3 would end at 4, one past it.
    for (const char* place : {R"("at": -1, "size": 1)", R"("at": 1e300, "size": 1)", R"("at": 1, "size": 3)"})
        EXPECT_FALSE(open(packBundle(R"({"assets": [{"path": "a", )" + std::string(place) + "}]}", "abc")))
            << place;
    // The 14 bytes are 8 of the first word, 4 of a length far beyond the file, and the two braces.
    EXPECT_FALSE(open(std::string("BUNDLE1\n\xff\xff\xff\xff{}", 14)));
}

} // namespace
