#include "net/CResource.h"

#include "engine/World.h"
#include "engine/file/Files.h"
#include "net/ZipManager.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// A device with bundles of texts installed.
struct ResourceTest : testing::Test {
    const Files::Path folder = Files::Path(testing::TempDir()) / ("resource" + std::to_string(getpid()));
    CResource* resources = nullptr;

    ResourceTest() {
        Files::setDataFolder(folder);
        resources = &Object::create("resources", &World::root()).add<CResource>();
    }
    ~ResourceTest() override {
        World::clear();
        Files::remove(folder);
    }

    Files::Path file(const std::string& bundle) { return folder / "Assets" / ZipManager::GetSHA256(bundle); }

    void install(const std::string& bundle, const std::string& text) {
        const std::string asset = R"({"path":"assets/editor/resources/asset/)" + bundle + R"(.txt")";
        const std::string index = R"({"main":"assets/editor/resources/asset/)" + bundle +
                                  R"(.txt","assets":[)" + asset + R"(,"kind":"data","at":0,"size":)" +
                                  std::to_string(text.size()) + "}]}";
        std::string length;
        for (int i = 0; i < 4; ++i) length += char(index.size() >> 8 * i);
        ASSERT_TRUE(Files::write(file(bundle), "BUNDLE1\n" + length + index + text));
    }

    std::string text(const std::string& bundle) { return resources->getAssetBundle<std::string>(bundle, ""); }
};

} // namespace

TEST_F(ResourceTest, FindsAssetsByLogicalNameInAnyCase) {
    install("images/bg/home", "home");
    EXPECT_EQ(text("Images/BG/Home"), "home");
    EXPECT_EQ(resources->getAssetBundle<std::string>("images/bg/home", "images/bg/home.txt"), "home");
    EXPECT_FALSE(resources->getSpriteByAsset("images/bg/home", "images/bg/home.txt")); // another kind
    EXPECT_EQ(text("images/bg/none"), "");
    install("images/bg/none", "came later");
    EXPECT_EQ(text("images/bg/none"), "came later");
}

TEST_F(ResourceTest, ClosesWhatWasOpenedWhileRecording) {
    for (const char* name : {"before", "during", "after"}) install(name, "old");
    text("before");
    resources->startReserveUnloadAsset();
    text("before"), text("during");
    resources->endReserveUnloadAsset();
    text("after");

    for (const char* name : {"before", "during", "after"}) install(name, "new");
    resources->ClearAssetBundle();
    EXPECT_EQ(text("before") + text("during") + text("after"), "oldnewold");
    resources->UnloadAllAssetBundle();
    EXPECT_EQ(text("before") + text("after"), "newnew");
}

TEST_F(ResourceTest, ABrokenBundleStaysEmptyUntilItIsClosed) {
    ASSERT_TRUE(Files::write(file("a"), "half a bun"));
    const LogSink sink = setLogSink([](LogLevel, std::string_view) {});
    EXPECT_EQ(text("a"), "");
    install("a", "whole");
    EXPECT_EQ(text("a"), "");
    resources->UnloadAssetBundle(ZipManager::GetSHA256("a"));
    EXPECT_EQ(text("a"), "whole");
    setLogSink(sink);
}

TEST_F(ResourceTest, AnswersLaterFromTheBackground) {
    install("a", "text");
    std::vector<std::string> answers;
    const auto take = [&](const Asset& asset) {
        const auto* text = std::get_if<std::string>(&asset);
        answers.push_back(text ? *text : "none");
    };
    resources->run(resources->getAssetBundleAsync({nobody, take}, ZipManager::GetSHA256("a"), ""));
    resources->run(resources->getAssetBundleAsync({nobody, take}, "missing", ""));
    for (int i = 0; i < 1000 && answers.size() < 2; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        World::frame(0.01f);
    }
    std::ranges::sort(answers);
    EXPECT_EQ(answers, (std::vector<std::string>{"none", "text"}));
}
