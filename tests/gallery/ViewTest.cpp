/*
 * Opens each scene and template on its own, lets it run and draws it, and gathers what the log
 * says against its file. A fault is thus found without playing up to the screen that has it.
 */
#include "gallery/View.h"
#include "support/OffScreen.h"

#include "engine/App.h"
#include "engine/Log.h"
#include "engine/file/Files.h"
#include "engine/steps/Onlooker.h"

#include <unistd.h>

#include <utility>

using namespace engine;

using ViewTest = OffScreen;

TEST_F(ViewTest, EverySceneAndTemplateOpensByItself) {
    std::string faults;
    // All that the files say has to be there but for objects and components around them, which the game brings.
    setLogSink([&](LogLevel, std::string_view line) {
        const auto tells = [line](std::string_view words) { return line.find(words) != line.npos; };
        const bool isFromAround = tells(": no object") || tells(": nothing here has the component");
        if (line.starts_with("resources/") && !isFromAround) (faults += line) += '\n';
    });
    // The process id keeps runs at the same time out of each other's folder.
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
        // The exchange empties the collected faults, so each file answers for its own. It comes
        // after the clearing, which may log as well.
        EXPECT_EQ(std::exchange(faults, {}), "");
    }
    // The sink refers to the local string, so it must not outlive this test.
    setLogSink(nullptr);
    Files::remove(Files::dataFolder());
}
