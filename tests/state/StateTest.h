// A player on a device of its own, with a few units, pieces and items in the master data.
#pragma once

#include "data/CData.h"
#include "engine/JsonWriter.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/file/Files.h"
#include "engine/file/Preferences.h"
#include "state/CSave.h"
#include "toolkit/Clock.h"
#include "toolkit/DataStore.h"

#include <gtest/gtest.h>

struct StateTest : testing::Test {
    const engine::Files::Path folder =
        engine::Files::Path(testing::TempDir()) / ("state" + std::to_string(getpid()));
    std::string log; // its errors

    StateTest() {
        engine::setLogSink([this](engine::LogLevel level, std::string_view line) {
            if (level == engine::LogLevel::Error) log += std::string(line) + "\n";
        });
        setNow("2018/05/01 12:00:00");
        engine::Files::setDataFolder(folder);
        engine::Preferences::removeAll();
        wake();
    }
    ~StateTest() override {
        engine::World::clear();
        engine::Files::remove(folder);
        engine::setLogSink({});
        engine::Time::release();
    }

    static void setNow(std::string_view date) { engine::Time::fix(Vel::C::DateString2UnixTime(date)); }

    // The app is killed and started again; whatever was not written is gone.
    void restart() {
        engine::World::clear();
        engine::Files::setDataFolder(folder / "elsewhere");
        engine::Preferences::has("");
        engine::Files::setDataFolder(folder);
        wake();
    }

    static CSave& save() { return *CSave::I(); }

    // Brings values and records as a reply does, and returns how many frames that took. The clock stays.
    static int receive(const Vel::DataStore& userData) {
        const int64_t now = engine::Time::now();
        bool done = false;
        save().run(save().ApplySaveData(
            std::make_shared<Vel::DataStore>(userData), {engine::nobody, [&] { done = true; }}));
        int frames = 1;
        for (; !done && frames < 100; ++frames) engine::World::frame(0.02f);
        EXPECT_TRUE(done);
        engine::Time::fix(now);
        return frames;
    }

    static void wake();
};
