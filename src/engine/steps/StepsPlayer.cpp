/*
 * Reads a file into a flat list of steps and carries them out one after the other on the running
 * game. run() looks up a step's first word and hands the rest of the line to the method for it;
 * these find their places through Onlooker, act through Hand and let time pass through frames(). A
 * step fails by throwing, and play() catches that, tells the reason and ends the road. finger_
 * lasts from step to step, so that press, move and lift make one touch, and at_ tells a restart
 * where to go on.
 */
#include "engine/steps/StepsPlayer.h"

#include "engine/App.h"
#include "engine/Numbers.h"
#include "engine/Time.h"
#include "engine/device/Store.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Card.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Stage.h"
#include "engine/draw/Texture.h"
#include "engine/file/Settings.h"
#include "engine/steps/Footprint.h"
#include "engine/steps/Hand.h"
#include "engine/steps/Onlooker.h"
#include "engine/thread/Background.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Place.h"

#include <SDL.h>
#include <ctime>
#include <curl/curl.h>
#include <fstream>
#include <iostream>
#include <sstream>

namespace engine {
namespace {

constexpr float frameStep = 1 / 60.f;
// Down, motion and up share this number, or they would not belong to the same touch.
constexpr int finger = 1;
// People take their time between two taps, and buttons count on it.
constexpr float pause = 0.6f;
constexpr float movement = 0.3f; // from place to place

// The way for a step to fail: play() catches it and prints the reason with the step's place.
[[noreturn]] void fail(const std::string& reason) {
    throw std::runtime_error(reason);
}

std::string trimmed(std::string_view text) {
    return std::string(trim(text));
}

// The step without its comment; a quoted '#' is none.
std::string withoutComment(const std::string& line) {
    bool quoted = false;
    for (size_t i = 0; i < line.size(); ++i) {
        if (line[i] == '"') quoted = !quoted;
        // A '#' counts only at the start or after a blank, so one inside a name stays.
        if (line[i] == '#' && !quoted && (i == 0 || line[i - 1] == ' ')) return trimmed(line.substr(0, i));
    }
    return trimmed(line);
}

// Takes the number from the end of "name 1.5"; none when there is none.
std::optional<float> takeSeconds(std::string& rest) {
    // "title/touch 12" leaves "title/touch" and gives 12. With "3" alone the number starts at 0
    // and the rest becomes empty, which wait() uses to tell a plain pause from a name.
    const size_t last = rest.rfind(' ') + 1; // 0 without a blank
    const auto seconds = parseNumber<float>(rest.substr(last));
    if (seconds) rest = trimmed(rest.substr(0, last));
    return seconds;
}

// The first word, or a text in quotes with blanks.
std::string takeWord(std::string& rest) {
    // The search for a blank starts at the closing quote, so blanks inside are kept. The quotes
    // stay on the word, since Onlooker::find() knows a text by them. If the closing one is
    // missing, the whole rest is taken.
    const size_t quote = rest.starts_with('"') ? rest.find('"', 1) : 0;
    const std::string word = rest.substr(0, rest.find(' ', quote));
    rest = trimmed(rest.substr(word.size()));
    return word;
}

std::string milliseconds(double seconds) {
    char text[32];
    std::snprintf(text, sizeof text, "%.1f ms", seconds * 1000);
    return text;
}

// Posts an order to the local server.
CURLcode post(const std::string& line) {
    const std::string server = Settings::text("networkUrl") + "control";
    CURL* request = curl_easy_init();
    curl_slist* header = curl_slist_append(nullptr, "Content-Type: text/plain");
    curl_easy_setopt(request, CURLOPT_URL, server.c_str());
    curl_easy_setopt(request, CURLOPT_HTTPHEADER, header);
    // curl keeps only a pointer to this text, so the line must live until the request is done.
    curl_easy_setopt(request, CURLOPT_POSTFIELDS, line.c_str());
    // Makes an HTTP status of 400 or more an error code; otherwise a refusal would pass for
    // success.
    curl_easy_setopt(request, CURLOPT_FAILONERROR, 1L);
    const CURLcode code = curl_easy_perform(request);
    curl_slist_free_all(header);
    curl_easy_cleanup(request);
    return code;
}

} // namespace

bool StepsPlayer::play(int fromStep) {
    steps_.clear();
    try {
        // All files are read before the first step runs, so a missing one is told at once and not
        // in the middle of a road.
        read(file);
    } catch (const std::exception& reason) {
        std::cout << "FAILED: " << reason.what() << std::endl;
        return false;
    }
    Time::fix(Time::now()); // the clock goes with the frames, not with the machine
    frames(frameStep);      // until then nothing is on show that the first step could touch
    // The index is a member because startAnew() needs it. It counts in the list with all "play"
    // lines already unfolded, so a restarted program must read the same files to go on at the
    // right step.
    for (at_ = size_t(fromStep); at_ < steps_.size(); ++at_) {
        const auto& [place, text] = steps_[at_];
        std::cout << place << ": " << text << std::endl;
        try {
            run(text);
            noteLongestFrame(steps_[at_]);
        } catch (const std::exception& reason) {
            std::cout << "FAILED " << place << ": " << text << "\n  " << reason.what()
                      << "\n  on the screen: " << Onlooker::everything() << std::endl;
            shot("failed");
            return false;
        }
    }
    tellLongestFrame();
    return true;
}

void StepsPlayer::read(const std::filesystem::path& path) {
    std::ifstream lines(path);
    if (!lines) fail("cannot read " + path.string());
    std::string line;
    for (int number = 1; std::getline(lines, line); ++number) {
        // Lines are counted even when they are empty or hold only a comment, so that the place
        // printed matches the file.
        const std::string text = withoutComment(line);
        if (text.starts_with("play ")) {
            // The steps of the other file are put in here, as often as the number says, and its
            // path starts from this file's folder. They keep their own file and line as their
            // place.
            std::string part = trimmed(text.substr(5));
            for (float times = takeSeconds(part).value_or(1); times > 0; --times)
                read(path.parent_path() / part);
        } else if (!text.empty())
            steps_.push_back({path.filename().string() + ":" + std::to_string(number), text});
    }
}

void StepsPlayer::run(const std::string& line) {
    static const std::map<std::string, Step, std::less<>> steps{{"wait", &StepsPlayer::wait},
        {"see", &StepsPlayer::wait}, {"tap", &StepsPlayer::tap}, {"type", &StepsPlayer::type},
        {"hold", &StepsPlayer::hold}, {"drag", &StepsPlayer::drag}, {"wheel", &StepsPlayer::wheel},
        {"press", &StepsPlayer::press}, {"move", &StepsPlayer::move}, {"lift", &StepsPlayer::lift},
        {"gone", &StepsPlayer::gone}, {"ready", &StepsPlayer::ready}, {"text", &StepsPlayer::text},
        {"shot", &StepsPlayer::shot}, {"server", &StepsPlayer::order}, {"same", &StepsPlayer::same},
        {"chance", &StepsPlayer::chance}, {"purchase", &StepsPlayer::purchase}, {"away", &StepsPlayer::away},
        {"restart", &StepsPlayer::startAnew}, {"until", &StepsPlayer::until},
        {"measure", &StepsPlayer::measure}, {"rest", &StepsPlayer::rest}};
    // Without a blank, find gives npos, and substr would throw; the line's length gives an empty
    // rest instead.
    const size_t blank = std::min(line.find(' '), line.size());
    const std::string word = line.substr(0, blank), rest = trimmed(line.substr(blank));
    const auto step = steps.find(word);
    if (step == steps.end()) fail("there is no such step");
    // The server gets the game's clock, in seconds, before each step. The result is dropped, so a
    // road also runs where no server answers; only order() looks at it.
    post("time " + std::to_string(Time::now() / 1000)); // or stamina would come back sooner here than there
    (this->*step->second)(rest);
}

// Servers, disks and worker threads need real time, so the game's time waits for them.
static void letWorkEnd() {
    // Gives up after 5000 rounds of at least about a millisecond, so work that doesn't end slows a
    // road down but can't hang it.
    for (int i = 0; i < 5000 && Background::isBusy(); ++i) {
        Background::deliver();
        SDL_Delay(1);
    }
}

void StepsPlayer::frames(float seconds) {
    // Runs whole frames, rounded up: 0 runs none, frameStep exactly one, and a pause of 0.6 s runs
    // 36.
    for (double passed = 0; passed < seconds; passed += frameStep) {
        letWorkEnd();
        SDL_PumpEvents();
        // Events must be pumped before they can be thrown away. Those from Hand don't pass through
        // this queue and are not lost.
        SDL_FlushEvents(SDL_FIRSTEVENT, SDL_LASTEVENT); // the real mouse has no part in this
        frame();
    }
}

void StepsPlayer::frame() {
    // The card's seconds are part of the time worked, so they are taken off before and after, and
    // the difference is the frame's own.
    const auto ownWork = [] { return Time::worked() - Card::secondsWorked; };
    const double before = ownWork();
    App::frame(frameStep);
    Stage::update();
    longestInStep_ = std::max(longestInStep_, ownWork() - before);
}

void StepsPlayer::noteLongestFrame(const Line& step) {
    // Reading it also resets it, so the next step starts from 0.
    const double seconds = std::exchange(longestInStep_, 0);
    // More than 16.7 ms is told for any step, even if an earlier frame was longer; only a new
    // longest one is kept below.
    if (seconds > frameStep) std::cout << "  (a frame took " << milliseconds(seconds) << ")" << std::endl;
    if (seconds <= longest_) return;
    longest_ = seconds;
    longestAt_ = step.place + ": " + step.text;
}

void StepsPlayer::tellLongestFrame() const {
    std::cout << "The longest frame took " << milliseconds(longest_) << ", in " << longestAt_ << std::endl;
}

bool StepsPlayer::within(float seconds, const std::function<bool()>& holds) {
    // The condition is asked before the first frame and again after the last. What already holds
    // costs no time, and 0 seconds means one look without a frame. Frames that the condition runs
    // itself are not counted.
    for (float passed = 0; !holds(); passed += frameStep) {
        if (passed >= seconds) return false;
        frames(frameStep);
    }
    return true;
}

Object& StepsPlayer::await(const std::string& name, float seconds) {
    Object* found = nullptr;
    const auto isHere = [&] { return (found = Onlooker::find(name)) != nullptr; };
    // The frames of the first wait may be over in far less real time than they stand for. Then the
    // search goes on, a frame at a time, until the seconds have also passed on the real clock.
    const uint64_t begin = SDL_GetTicks64();
    bool came = within(seconds, isHere);
    // A page's browser answers in its own time: on a busy machine, after more frames than these.
    while (!came && SDL_GetTicks64() - begin < uint64_t(seconds * 1000)) {
        SDL_Delay(uint32_t(frameStep * 1000));
        came = within(frameStep, isHere);
    }
    if (!came) fail("it did not come");
    // No frame has run since the object was found, so the reference is fresh. It should not be
    // kept over further frames, which may remove the object.
    return *found;
}

bool StepsPlayer::awaitUsable(const std::string& name, float seconds) {
    return within(seconds, [&] {
        const Object* object = Onlooker::find(name);
        // The name may be that of a label inside a button, so the control is looked for upwards.
        // Without one, being reachable is enough.
        const Selectable* control = object ? object->getAbove<Selectable>() : nullptr;
        return object && Onlooker::isReachable(*object) && (!control || control->isInteractable());
    });
}

// A place of the screen from the front of a step: "375 900", "unit/3" or "+0 -71".
Vec2 StepsPlayer::takePoint(std::string& rest) {
    const std::string word = takeWord(rest);
    const auto x = parseNumber<float>(word);
    if (!x) {
        // First it must exist, or the step fails. Being covered or disabled is only told, and the
        // touch still happens, so that whatever lies above gets it.
        await(word);
        if (!awaitUsable(word, 5))
            std::cout << "  (something lies above it, or it cannot be used)" << std::endl;
        // It is looked up again because frames have passed, in which it may have moved or been
        // replaced.
        return screenPoint(await(word));
    }
    const auto y = parseNumber<float>(takeWord(rest));
    if (!y) fail("a place has two numbers");
    // A sign makes both numbers a way from the finger: "+0 -71" at a scale of 2 goes 142 pixels
    // down. The sign of the first number decides, so a negative x can't be an absolute place.
    const bool isFromHere = word.starts_with('+') || word.starts_with('-');
    const View design = Canvas::designView();
    return isFromHere ? finger_ + Vec2{*x, *y} * design.scale : design.toScreen({*x, *y});
}

void StepsPlayer::touch(std::string& rest) {
    // Takes only the place from the front. What is left, the seconds of a hold or the further
    // places of a drag, stays with the caller.
    finger_ = takePoint(rest);
    Hand::press(finger, finger_);
    frames(2 * frameStep);
}

void StepsPlayer::wheel(std::string rest) {
    // finger_ is left alone, so a wheel between press and lift doesn't move the touch.
    const Vec2 point = takePoint(rest);
    const auto notches = parseNumber<float>(rest);
    if (!notches) fail("how many notches?");
    Hand::wheel(point, *notches);
    frames(pause);
}

void StepsPlayer::press(std::string place) {
    touch(place);
}

void StepsPlayer::move(std::string places) {
    while (!places.empty()) {
        // Each leg starts where the last one ended, and signed places count from there too.
        const Vec2 from = finger_, to = takePoint(places);
        // About 18 small motions, one a frame, rather than one jump. The first is already a step
        // away from the start; the bound lies one frame beyond the movement so that the target is
        // reached, and min keeps the finger from passing it.
        for (float passed = frameStep; passed < movement + frameStep; passed += frameStep) {
            finger_ = from + (to - from) * std::min(1.f, passed / movement);
            Hand::move(finger, finger_);
            frames(frameStep);
        }
    }
}

void StepsPlayer::lift(std::string) {
    // The finger goes up where it was last, so a press or move must have set the place.
    Hand::lift(finger, finger_);
    frames(2 * frameStep);
}

void StepsPlayer::tap(std::string place) {
    touch(place);
    lift({});
    frames(pause);
}

void StepsPlayer::hold(std::string rest) {
    touch(rest);
    // After touch() only the seconds are left: "unit/reinforce 1.5" holds for 1.5 s, and without a
    // number for 1 s.
    frames(parseNumber<float>(rest).value_or(1));
    lift({});
    frames(pause);
}

void StepsPlayer::drag(std::string places) {
    touch(places);
    move(places);
    lift({});
    frames(pause);
}

void StepsPlayer::wait(std::string rest) {
    const auto seconds = takeSeconds(rest);
    // "wait 3" names nothing and just lets 3 s pass; "wait title/touch 3" ends as soon as the
    // object is there.
    if (rest.empty()) return frames(seconds.value_or(0));
    await(rest, seconds.value_or(10));
}

void StepsPlayer::type(std::string rest) {
    // The name ends at the first blank, even within quotes, and all that follows is the text.
    const size_t blank = std::min(rest.find(' '), rest.size());
    const std::string name = rest.substr(0, blank);
    tap(name);
    const auto* field = await(name).getBelow<InputField>();
    // The tap must have given the field its focus, or the keys below would go elsewhere and
    // Hand::type() might do nothing.
    if (!field || !field->hasFocus()) fail("it takes no text");
    // Selects all and deletes it, so the new text replaces the old. With no text after the name
    // the field is just emptied.
    Hand::key(SDLK_a, KMOD_CTRL);
    Hand::key(SDLK_BACKSPACE);
    frames(frameStep);
    Hand::type(trimmed(rest.substr(blank)));
    frames(frameStep);
    Hand::key(SDLK_RETURN);
    frames(pause);
}

void StepsPlayer::until(std::string names) {
    const std::string wanted = takeWord(names);
    const auto isThere = [&] { return Onlooker::find(wanted) != nullptr; };
    const bool came = within(1000, [&] {
        // Each round goes through a fresh copy of the names and stops as soon as the wanted one is
        // there, so nothing is tapped after that.
        for (std::string rest = names; !rest.empty() && !isThere();) {
            const std::string name = takeWord(rest);
            // With 0 seconds this is a single look: what can't be used now is passed over until
            // the next round.
            if (awaitUsable(name, 0)) tap(name);
        }
        return isThere();
    });
    if (!came) fail("it did not come");
}

void StepsPlayer::gone(std::string rest) {
    const auto seconds = takeSeconds(rest);
    // find() skips inactive objects and texts that can't be seen, so being hidden counts as gone.
    if (!within(seconds.value_or(10), [&] { return !Onlooker::find(rest); })) fail("it is still there");
}

void StepsPlayer::ready(std::string rest) {
    const auto seconds = takeSeconds(rest);
    if (!awaitUsable(rest, seconds.value_or(10))) fail("it cannot be used");
}

void StepsPlayer::text(std::string rest) {
    const size_t equals = rest.find(" = ");
    if (equals == rest.npos) fail("\"name = text\" is expected");
    const std::string name = trimmed(rest.substr(0, equals)), wanted = trimmed(rest.substr(equals + 3));
    // Looked up at each try, since the object may be replaced while its text changes. The text
    // must match as a whole.
    const auto shown = [&] { return Onlooker::textOf(await(name)); };
    if (!within(10, [&] { return shown() == wanted; })) fail("it shows \"" + shown() + "\"");
}

void StepsPlayer::shot(std::string name) {
    // Without a folder this does nothing, so play() can ask for a picture of a failure in any
    // case.
    if (shots.empty()) return;
    std::filesystem::create_directories(shots);
    const auto picture = Screen::picture();
    if (!picture || !picture->savePng((shots / (name + ".png")).string()))
        fail("the picture cannot be saved");
}

void StepsPlayer::order(std::string line) {
    const CURLcode code = post(line);
    if (code != CURLE_OK) fail(std::string("the server refused it: ") + curl_easy_strerror(code));
}

void StepsPlayer::same(std::string) {
    // Shared with the callback, because an answer may come after this step has given up and
    // returned. No value means no answer yet; an empty text means no difference.
    const auto told = std::make_shared<std::optional<std::string>>();
    compareWithServer([told](std::string differences) { *told = std::move(differences); });
    if (!within(10, [&] { return told->has_value(); })) fail("the server did not answer");
    if (!(*told)->empty()) fail("the data differ, here (-) and on the server (+):" + **told);
}

void StepsPlayer::chance(std::string seed) {
    // What is no number counts as 0.
    fixChance(parseNumber<unsigned>(seed).value_or(0));
}

void StepsPlayer::purchase(std::string failure) {
    const auto reason = enumValue<PurchaseFailure>(failure);
    if (!reason) fail("purchases don't fail like this");
    Store::failNext(*reason);
}

void StepsPlayer::measure(std::string) {
    std::cout << "  " << footprint() << std::endl;
    tellLongestFrame();
    // Starts a new span, so the next report covers only the frames after this step.
    longest_ = 0;
}

void StepsPlayer::rest(std::string length) {
    const float seconds = parseNumber<float>(length).value_or(5);
    const auto cores = [&](void (*draw)()) {
        // CPU time divided by the seconds played gives cores: 2.5 s of work in 5 s are 0.5.
        const clock_t before = std::clock(); // of all threads: some of them may do a graphics card's work
        const uint64_t begin = SDL_GetTicks64();
        for (float passed = 0; passed < seconds; passed += frameStep) {
            // Goes around frame(), so these frames don't count for the longest one.
            App::frame(frameStep);
            draw();
            while (float(SDL_GetTicks64() - begin) < passed * 1000) SDL_Delay(1); // as in a window
        }
        return float(std::clock() - before) / CLOCKS_PER_SEC / seconds;
    };
    // The same span is played twice, first drawing only changes, then everything; their quotient
    // depends less on the machine than either number.
    const float changes = cores(Screen::drawChanges), all = cores(Screen::draw);
    std::cout << "  busy cores: " << changes << "; with every frame drawn: " << all
              << "; times_reference: " << changes / all << std::endl;
}

void StepsPlayer::away(std::string) {
    // Both events arrive with no frame between them; the game runs on only after its return.
    for (const SDL_EventType way : {SDL_APP_WILLENTERBACKGROUND, SDL_APP_DIDENTERFOREGROUND}) {
        SDL_Event event{};
        event.type = way;
        App::handle(event);
    }
    frames(pause);
}

void StepsPlayer::startAnew(std::string) {
    tellLongestFrame();
    // Lets running work finish before the program is replaced.
    letWorkEnd();
    // Goes on after this step, or the new program would restart for ever. The call is not expected
    // to return, and if it does, the step fails.
    restart(int(at_) + 1);
    fail("the program did not start again");
}

} // namespace engine
