#include "gallery/View.h"
#include "support/OffScreen.h"

#include "engine/App.h"
#include "engine/Log.h"
#include "engine/file/Files.h"
#include "engine/steps/Onlooker.h"

#include <unistd.h>

using namespace engine;

using ViewTest = OffScreen;

TEST_F(ViewTest, EverySceneAndTemplateOpensByItself) {
    std::string logged;
    setLogSink([&](LogLevel, std::string_view line) { (logged += line) += '\n'; });
    Files::setDataFolder(Files::Path(testing::TempDir()) / ("view" + std::to_string(getpid())));
    for (const auto& entry : std::filesystem::recursive_directory_iterator("resources")) {
        const std::string file = entry.path().string();
        if (!file.starts_with("resources/scenes/") && !file.starts_with("resources/templates/")) continue;
        if (entry.path().extension() != ".json") continue;
        SCOPED_TRACE(file);
        View::open(file);
        for (int i = 0; i < 5; ++i) App::frame(0.05f);
        Screen::draw();
        if (file.ends_with("dialogs/select.json")) {
            EXPECT_EQ(Onlooker::everything(), "見本 | 見本 | いいえ | はい");
        }
        World::clear();
        // A screen by itself misses some of what the game gives it. Of this it has everything.
        for (const char* fault : {"no such component", "no template", "json: line"})
            EXPECT_EQ(logged.find(fault), logged.npos) << logged;
        logged.clear();
    }
    setLogSink(nullptr);
    Files::remove(Files::dataFolder());
}
