#include "debug/ServerComparison.h"
#include "engine/App.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"
#include "engine/file/Files.h"
#include "engine/file/Settings.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Written.h"
#include "engine/sound/Mixer.h"
#include "engine/steps/StepsPlayer.h"
#include "engine/thread/Background.h"
#include "gallery/View.h"
#include "toolkit/Random.h"

#include <SDL.h>
#include <cstdlib>
#include <iostream>
#include <malloc.h>
#include <map>
#include <unistd.h>

using namespace engine;
namespace fs = std::filesystem;

namespace {

constexpr const char* usage = R"(game [OPTIONS]
  --view FILE    opens one scene or template by itself
  --steps FILE   plays a road without a display: see engine/steps/StepsPlayer.h
  --shots DIR    where its pictures go
  --data DIR     where the player's device data lies
  --size WxH     the window's size in pixels
  --SETTING X    another value for a setting of resources/settings.json
)";

using Options = std::map<std::string, std::string>;

Options readOptions(std::span<char*> arguments) {
    Options options;
    for (size_t i = 1; i + 1 < arguments.size(); i += 2) options[arguments[i]] = arguments[i + 1];
    if (arguments.size() % 2 == 0) options["--help"] = "";
    return options;
}

void open(const Options& options) {
    const auto size = options.find("--size");
    int width = 750, height = 1334;
    if (size != options.end() && std::sscanf(size->second.c_str(), "%dx%d", &width, &height) != 2)
        throw std::runtime_error("--size expects WIDTHxHEIGHT");
    Screen::open("宵灯りのクロニクル", width, height);
    // Without a display SDL takes this driver by itself, and the game would run unseen for ever.
    if (!options.contains("--steps") && SDL_GetCurrentVideoDriver() == std::string_view("offscreen"))
        throw std::runtime_error("there is no display; only a road (--steps) plays without one");

    readWrittenAhead();
    Sprite::readAhead();
    Mixer::open(); // or the first sound would hold its frame up
    if (const auto view = options.find("--view"); view != options.end())
        View::open(view->second);
    else
        Scenes::load("title");
}

// A road begins today at noon in Japan: at midnight the game's day ends, and much with it. After a restart it
// goes on at the time that it had reached.
int64_t beginOfRoad(const Options& options) {
    if (const auto clock = options.find("--clock"); clock != options.end()) return std::stoll(clock->second);
    constexpr int64_t hour = 3'600'000, day = 24 * hour, japan = 9 * hour;
    return (Time::now() + japan) / day * day + 12 * hour - japan;
}

bool playSteps(const Options& options, std::span<char*> arguments) {
    const auto option = [&](const char* name) { return options.contains(name) ? options.at(name) : ""; };
    StepsPlayer player;
    player.file = option("--steps");
    player.shots = option("--shots");
    player.fixChance = [](unsigned seed) { Vel::C::setRandomSource(Vel::C::seededRandom(seed)); };
    player.compareWithServer = ServerComparison::run;
    // Starts the program anew without ending it properly, as when the system kills an app: nothing is saved.
    player.restart = [&](int step) {
        std::vector<std::string> again(arguments.begin(), arguments.end());
        if (options.contains("--from")) again.resize(again.size() - 4);
        again.insert(again.end(), {"--from", std::to_string(step), "--clock", std::to_string(Time::now())});
        std::vector<char*> words;
        for (std::string& word : again) words.push_back(word.data());
        words.push_back(nullptr);
        execv("/proc/self/exe", words.data());
    };
    return player.play(options.contains("--from") ? std::stoi(options.at("--from")) : 0);
}

} // namespace

int main(int count, char** words) try {
    // Large blocks, such as pictures, go back to the system. Left to itself, the allocator keeps more of them after
    // every battle.
    mallopt(M_MMAP_THRESHOLD, 256 << 10);
    // Since that is set, it no longer learns how much it had better keep of the rest, and would give memory back, and
    // take it again, in every frame.
    mallopt(M_TRIM_THRESHOLD, 8 << 20);
    const std::span<char*> arguments(words, size_t(count));
    const Options options = readOptions(arguments);
    if (options.contains("--help")) {
        std::cout << usage;
        return 2;
    }
    const bool steps = options.contains("--steps");
    if (steps) {
        setenv("SDL_VIDEODRIVER", "offscreen", 0);
        setenv("SDL_AUDIODRIVER", "dummy", 0);
        setenv("SDL_NO_SIGNAL_HANDLERS", "1", 0); // Ctrl-C ends it at once
    }
    if (options.contains("--data"))
        Files::setDataFolder(options.at("--data"));
    else if (steps)
        Files::setDataFolder(fs::temp_directory_path() / ("game-" + std::to_string(getpid())));
    Settings::readCommandLine(arguments.subspan(1));
    if (!Files::claimDataFolder())
        throw std::runtime_error(
            "the game is open already, with the data in " + Files::dataFolder().string());

    if (steps) Time::fix(beginOfRoad(options));
    open(options);
    const bool passed = steps ? playSteps(options, arguments) : (App::run(), true);
    Background::stopDelivering();
    World::clear();
    Screen::close();
    return passed ? 0 : 1;
} catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
}
