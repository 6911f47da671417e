#include "engine/steps/StepsPlayer.h"

#include "engine/App.h"
#include "engine/Time.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Screen.h"
#include "engine/file/Settings.h"
#include "engine/steps/Onlooker.h"
#include "engine/thread/Background.h"
#include "engine/touch/Input.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Place.h"

#include <SDL.h>
#include <curl/curl.h>
#include <fstream>
#include <iostream>
#include <map>
#include <sstream>

namespace engine {
namespace {

constexpr float frameStep = 1 / 60.f;
constexpr int finger = 1;
// People take their time between two taps, and buttons count on it.
constexpr float pause = 0.6f;

[[noreturn]] void fail(const std::string& reason) {
    throw std::runtime_error(reason);
}

std::string trimmed(std::string text) {
    const auto isBlank = [](char c) { return c == ' ' || c == '\t' || c == '\r'; };
    while (!text.empty() && isBlank(text.back())) text.pop_back();
    text.erase(0, text.find_first_not_of(" \t"));
    return text;
}

// The step without its comment; a quoted '#' is none.
std::string withoutComment(const std::string& line) {
    bool quoted = false;
    for (size_t i = 0; i < line.size(); ++i) {
        if (line[i] == '"') quoted = !quoted;
        if (line[i] == '#' && !quoted && (i == 0 || line[i - 1] == ' ')) return trimmed(line.substr(0, i));
    }
    return trimmed(line);
}

// Takes the number from the end of "name 1.5"; none when there is none.
std::optional<float> takeSeconds(std::string& rest) {
    const size_t blank = rest.rfind(' ');
    char* end = nullptr;
    const char* last = rest.c_str() + (blank == rest.npos ? 0 : blank + 1);
    const float seconds = std::strtof(last, &end);
    if (end == last || *end) return std::nullopt;
    rest = blank == rest.npos ? "" : trimmed(rest.substr(0, blank));
    return seconds;
}

Vec2 designToScreen(Vec2 design) {
    const Vec2 screen = Screen::size();
    return (design - Canvas::design * 0.5f) * Canvas::scaleFor(screen) + screen * 0.5f;
}

} // namespace

bool StepsPlayer::play(int fromLine) {
    std::ifstream steps(file);
    if (!steps) {
        std::cout << "FAILED: cannot read " << file.string() << std::endl;
        return false;
    }
    Time::fix(Time::now()); // the clock goes with the frames, not with the machine
    std::string line;
    for (line_ = 1; std::getline(steps, line); ++line_) {
        line = withoutComment(line);
        if (line_ < fromLine || line.empty()) continue;
        std::cout << line_ << ": " << line << std::endl;
        try {
            run(line);
        } catch (const std::exception& reason) {
            std::cout << "FAILED " << file.filename().string() << ":" << line_ << ": " << line << "\n  "
                      << reason.what() << "\n  on the screen: " << Onlooker::everything() << std::endl;
            shot("failed");
            return false;
        }
    }
    return true;
}

void StepsPlayer::run(const std::string& line) {
    static const std::map<std::string, Step, std::less<>> steps{{"wait", &StepsPlayer::wait},
        {"see", &StepsPlayer::wait}, {"tap", &StepsPlayer::tap}, {"type", &StepsPlayer::type},
        {"hold", &StepsPlayer::hold}, {"drag", &StepsPlayer::drag}, {"gone", &StepsPlayer::gone},
        {"text", &StepsPlayer::text}, {"shot", &StepsPlayer::shot}, {"server", &StepsPlayer::order},
        {"restart", &StepsPlayer::startAnew}};
    const size_t blank = std::min(line.find(' '), line.size());
    const auto step = steps.find(line.substr(0, blank));
    if (step == steps.end()) fail("there is no such step");
    (this->*step->second)(trimmed(line.substr(blank)));
}

void StepsPlayer::frames(float seconds) {
    for (float passed = 0; passed < seconds; passed += frameStep) {
        // Servers and workers need real time: the game's stands still for them.
        for (int i = 0; i < 5000 && Background::isBusy(); ++i) {
            Background::deliver();
            SDL_Delay(1);
        }
        SDL_PumpEvents();
        SDL_FlushEvents(SDL_FIRSTEVENT, SDL_LASTEVENT); // the real mouse has no part in this
        App::frame(frameStep);
    }
}

bool StepsPlayer::within(float seconds, const std::function<bool()>& holds) {
    for (float passed = 0; !holds(); passed += frameStep) {
        if (passed >= seconds) return false;
        frames(frameStep);
    }
    return true;
}

Object& StepsPlayer::await(const std::string& name, float seconds) {
    Object* found = nullptr;
    if (!within(seconds, [&] { return (found = Onlooker::find(name)) != nullptr; })) fail("it did not come");
    return *found;
}

Object& StepsPlayer::awaitReachable(const std::string& name) {
    await(name);
    const auto isReady = [&] {
        const Object* object = Onlooker::find(name);
        const Selectable* control = object ? object->getAbove<Selectable>() : nullptr;
        return object && Onlooker::isReachable(*object) && (!control || control->isInteractable());
    };
    if (!within(5, isReady)) std::cout << "  (something lies above it, or it cannot be used)" << std::endl;
    return await(name);
}

void StepsPlayer::press(Vec2 from, Vec2 to, float seconds) {
    Input::press(finger, from);
    frames(2 * frameStep);
    for (float passed = 0; passed < seconds; passed += frameStep) {
        Input::move(finger, from + (to - from) * std::min(1.f, passed / seconds));
        frames(frameStep);
    }
    Input::move(finger, to);
    frames(frameStep);
    Input::lift(finger, to);
    frames(pause);
}

void StepsPlayer::wait(std::string rest) {
    const auto seconds = takeSeconds(rest);
    if (rest.empty()) return frames(seconds.value_or(0));
    await(rest, seconds.value_or(10));
}

void StepsPlayer::tap(std::string name) {
    const Vec2 point = screenPoint(awaitReachable(name));
    press(point, point, 0);
}

void StepsPlayer::hold(std::string rest) {
    const float seconds = takeSeconds(rest).value_or(1);
    const Vec2 point = screenPoint(awaitReachable(rest));
    press(point, point, seconds);
}

void StepsPlayer::type(std::string rest) {
    const size_t blank = std::min(rest.find(' '), rest.size());
    const std::string name = rest.substr(0, blank);
    tap(name);
    const auto* field = await(name).getBelow<InputField>();
    if (!field || !field->hasFocus()) fail("it takes no text");
    Input::key(SDLK_END);
    for (size_t i = 0; i < field->text().size(); ++i) Input::key(SDLK_BACKSPACE);
    frames(frameStep);
    Input::type(trimmed(rest.substr(blank)));
    frames(frameStep);
    Input::key(SDLK_RETURN);
    frames(pause);
}

void StepsPlayer::drag(std::string rest) {
    std::istringstream numbers(rest);
    Vec2 from, to;
    if (!(numbers >> from.x >> from.y >> to.x >> to.y)) fail("four numbers are expected");
    press(designToScreen(from), designToScreen(to), 0.3f);
}

void StepsPlayer::gone(std::string name) {
    if (!within(10, [&] { return !Onlooker::find(name); })) fail("it is still there");
}

void StepsPlayer::text(std::string rest) {
    const size_t equals = rest.find(" = ");
    if (equals == rest.npos) fail("\"name = text\" is expected");
    const std::string name = trimmed(rest.substr(0, equals)), wanted = trimmed(rest.substr(equals + 3));
    const auto shown = [&] { return Onlooker::textOf(await(name)); };
    if (!within(10, [&] { return shown() == wanted; })) fail("it shows \"" + shown() + "\"");
}

void StepsPlayer::shot(std::string name) {
    if (shots.empty()) return;
    std::filesystem::create_directories(shots);
    const auto picture = Screen::picture();
    if (!picture || !picture->savePng((shots / (name + ".png")).string()))
        fail("the picture cannot be saved");
}

void StepsPlayer::order(std::string line) {
    const std::string server = Settings::text("networkUrl") + "control";
    CURL* request = curl_easy_init();
    curl_slist* header = curl_slist_append(nullptr, "Content-Type: text/plain");
    curl_easy_setopt(request, CURLOPT_URL, server.c_str());
    curl_easy_setopt(request, CURLOPT_HTTPHEADER, header);
    curl_easy_setopt(request, CURLOPT_POSTFIELDS, line.c_str());
    curl_easy_setopt(request, CURLOPT_FAILONERROR, 1L);
    const CURLcode code = curl_easy_perform(request);
    curl_slist_free_all(header);
    curl_easy_cleanup(request);
    if (code != CURLE_OK) fail(std::string("the server refused it: ") + curl_easy_strerror(code));
}

void StepsPlayer::startAnew(std::string) {
    restart(line_ + 1);
    fail("the program did not start again");
}

} // namespace engine
