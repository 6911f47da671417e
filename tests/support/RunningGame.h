// The game's own scenes without a display and without a server, past the title.
#pragma once

#include "data/CData.h"
#include "engine/draw/Arrivals.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Decoding.h"
#include "engine/draw/Stage.h"
#include "engine/file/Files.h"
#include "engine/scene/Scenes.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "support/OffScreen.h"
#include "support/Tap.h"

#include <thread>
#include <unistd.h>

class RunningGame : public OffScreen {
protected:
    const engine::Files::Path folder =
        engine::Files::Path(testing::TempDir()) / ("shell" + std::to_string(getpid()));
    std::string errors; // what the log told

    void SetUp() override {
        engine::Files::setDataFolder(folder);
        engine::setLogSink([this](engine::LogLevel level, std::string_view line) {
            if (level == engine::LogLevel::Error) errors.append(line) += '\n';
        });
        engine::Scenes::load("title")->find("TitleManager")->destroy();
        CData::USE_SERVER = false;
        // A player who knows the game: no guide and no news stand over the screens, and home is open.
        CSave::I()->m_save.tutorial = TUTORIAL_FLAG::FINISH;
        CSave::I()->m_save.questProgress.list = {std::make_shared<CSavePlayerQuest>()};
        CSave::I()->BreakDataVersionFlag();
        pass(0.1f);
    }
    void TearDown() override {
        OffScreen::TearDown();
        engine::setLogSink({});
        engine::setLogLevel(engine::LogLevel::Normal); // the title quiets it
        engine::Files::remove(folder);
    }

    // --- tables ---

    // Fills a table with rows, such as R"({"id": "a"}, {"id": "b"})".
    static void load(const std::string& table, const std::string& rows) {
        CData::I()->loadTable(table, "{\"" + table + "\": [" + rows + "]}");
    }
    static void loadFromWorld(std::initializer_list<const char*> tables) {
        for (const char* table : tables) CData::I()->loadTable(table, worldTable(table));
    }
    // A table of the sample world, as it is written.
    static std::string worldTable(const std::string& table) {
        return engine::Files::read("world/tables/" + table + ".json").value();
    }

    // --- playing ---

    static void pass(float seconds) {
        for (float time = 0; time < seconds; time += 0.02f) {
            while (engine::Decoding::areUnderWay()) std::this_thread::yield(); // it takes real time
            // Or what was missing in the last drawing would never come.
            if (!engine::Arrivals::areWhole()) engine::Stage::update();
            engine::App::frame(0.02f);
        }
    }
    static void open(const std::string& scene, SceneParamsRef params = nullptr) {
        scenes().showScene(scene, std::move(params));
        pass(1.5f);
    }
    static CSceneManager& scenes() { return *CSceneManager::I(); }
    static COverlayManager& overlay() { return *COverlayManager::I(); }

    static std::string activeScene() { return engine::Scenes::active()->name(); }
    // The frame of the dialog that was opened last; none when all are gone.
    static engine::Object* dialog() {
        if (!COverlayManager::I()) return nullptr;
        engine::Object* newest = nullptr;
        for (const engine::Object* window : overlay().Modal->children())
            if (engine::Object* frame = window->find("Dialog")) newest = frame;
        return newest;
    }
    // How much a loading view covers, from 0 to 1.
    static float cover(const LoadingView& view) {
        return view.object().isActive() ? float(view.object().get<engine::CanvasGroup>()->alpha) : 0;
    }
    static void press(const char* button) {
        pass(0.5f); // it opens
        const engine::Object* const pressed = dialog() ? dialog()->find(button) : nullptr;
        ASSERT_TRUE(pressed) << button;
        tap(*pressed);
    }
};
