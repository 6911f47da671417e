/*
 * Turns a skill's JSON script into commands sorted by frame, with its loop unrolled for the number
 * of hits. UpdateLoopFrame() walks the keys once, builds the numbered frames as written and notes
 * which lie inside the loop and which behind it. Then it moves the latter back and builds the
 * looped ones again for each hit. A command reads its fields through Written, which puts the
 * round's number in for "$" and supplies the default for a missing key.
 */
#include "battle/view/attack/CommandScript.h"

#include "engine/Numbers.h"
#include "toolkit/NumberFomula.h"

#include <optional>

using Vel::DataRef;
using Vel::DataStore;

// --- one command ---

namespace {

// The values of a command as texts, with the round's number in place of every "$".
class Written {
public:
    Written(const DataStore& values, int round) : values_(values), round_(std::to_string(round)) {}

    std::string text(std::string_view key, std::string_view missing = "") const {
        std::string text = values_.String(key, missing);
        // The search starts over after each replacement and ends because a number contains no "$".
        // In round 2 a count of "$" reads "2".
        for (size_t at; (at = text.find('$')) != std::string::npos;) text.replace(at, 1, round_);
        return text;
    }
    float number(std::string_view key, float missing) const {
        return values_.contains(key) ? float(NumberFomula::Eval(text(key))) : missing;
    }
    // The fraction is cut off: a formula that gives 2.9 counts as 2.
    int whole(std::string_view key, int missing) const { return int(number(key, float(missing))); }
    bool flag(std::string_view key) const { return text(key) == "true"; }

    engine::Color color(std::string_view key) const {
        std::string parts = text(key);
        if (parts.empty()) return {0, 0, 0, 0};
        engine::Color color{1, 1, 1, 1};
        // Parts run from 0 to 255, and those left out stay at 1: "255,0,0" ends after blue and is
        // an opaque red.
        for (float* part : {&color.r, &color.g, &color.b, &color.a}) {
            const size_t comma = parts.find(',');
            *part = float(NumberFomula::Eval(parts.substr(0, comma))) / 255;
            if (comma == std::string::npos) break;
            parts.erase(0, comma + 1);
        }
        return color;
    }

private:
    const DataStore& values_;
    std::string round_;
};

} // namespace

CommandScript::CommandScript(const DataStore& written, int round) {
    const Written values(written, round);
    command = values.text("command");
    id = values.text("id");
    name = values.text("name");
    type = values.text("type");
    target = values.text("target", "attack");
    anchor = values.text("anchor", "attack");
    pos = values.text("pos");
    frame = values.whole("frame", 1);
    count = values.whole("count", 1);
    // Without the key, the LINEAR of the declaration stays.
    if (written.contains("ease")) ease = Vel::C::EaseByName(values.text("ease"));
    x = values.number("x", 0);
    y = values.number("y", 0);
    z = values.number("z", 0);
    scale = values.number("scale", 1);
    tilerot = values.flag("tilerot");
    loop = values.flag("loop");
    anime = values.text("anime");
    index = values.whole("index", 0);
    layer = values.text("layer");
    color = values.color("color");
    in_frame = values.whole("in_frame", 1);
    out_frame = values.whole("out_frame", 1);
}

// --- the loop ---

namespace {

// The number of a mark such as "loopStart1"; none for other keys.
std::optional<int> markNumber(std::string_view key, std::string_view mark) {
    // "loopStart1" gives 1. A mark without a readable number gives 0, and a start of 0 opens no
    // loop.
    const size_t at = key.find(mark);
    if (at == std::string_view::npos) return std::nullopt;
    return engine::parseNumber<int>(key.substr(at + mark.size())).value_or(0);
}

std::vector<CommandScript> commandsOf(const Vel::Value& list, int round) {
    std::vector<CommandScript> commands;
    if (const auto* written = list.as<Vel::Value::List>())
        for (const Vel::Value& each : *written)
            if (const auto* command = each.as<DataRef>()) commands.emplace_back(**command, round);
    return commands;
}

} // namespace

ScriptFrames UpdateLoopFrame(const DataStore& script, int hits) {
    using Frame = std::pair<int, const Vel::Value*>;
    // These point at the script's own values, so that each round can build its commands afresh
    // with its own number.
    std::vector<Frame> looped, after;
    ScriptFrames frames;
    int length = 0, start = 0, end = 0;
    bool isInLoop = false;
    // A frame belongs to the loop by its place among the keys, between the marks, and not by its
    // number.
    for (const auto& [key, value] : script) {
        if (const auto opens = markNumber(key, "loopStart")) {
            if (const auto* mark = value.as<DataRef>()) length = Written(**mark, 0).whole("frame", 0);
            start = *opens;
            isInLoop = end == 0 && start != 0;
        } else if (const auto closes = markNumber(key, "loopEnd")) {
            end = *closes;
            isInLoop = end == 0 && start != 0;
        } else if (const auto frame = engine::parseNumber<int>(key)) {
            frames.set(*frame, commandsOf(value, 0));
            if (isInLoop) looped.emplace_back(*frame, &value);
            if (end != 0) after.emplace_back(*frame, &value);
        }
    }
    // Without a hit the frames stay as written: the loop is there once, with 0 for "$".
    if (hits < 1) return frames;

    // From the last one on, so that none takes the place of another that has not moved yet.
    const int shift = length * (hits - 1);
    // With three hits and a loop of 20 frames, frame 64 moves by 40 to 104. A shift of 0 has to be
    // left out, since the frame just set would then be removed again.
    for (auto at = after.rbegin(); shift > 0 && at != after.rend(); ++at) {
        frames.set(at->first + shift, commandsOf(*at->second, 0));
        frames.remove(at->first);
    }
    // Looped frame 24 lands on 64, 44 and 24 for rounds 3, 2 and 1. Frame 64 has to be vacated by
    // the move above first. Round 1 takes the place of the commands built with 0.
    for (int round = hits; round >= 1; --round)
        for (auto at = looped.rbegin(); at != looped.rend(); ++at)
            frames.set(length * (round - 1) + at->first, commandsOf(*at->second, round));
    return frames;
}
