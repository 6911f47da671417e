/*
 * Turns the JSON text of an animation file into an Animation and works out how its parts look at a
 * given frame. named() asks a cache of weak pointers first, then loads the text and hands it to
 * read(), where a Reader fills textures and cells, parts and clips in turn. A failed check throws
 * and makes read() return null, so only complete animations enter the cache. pose() starts from
 * the poses that the parts were given and lets move() overwrite the numbers that have keys.
 */
#include "engine/animation/Animation.h"

#include "engine/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/file/Resources.h"

#include <algorithm>
#include <map>

namespace engine {
namespace {

// Weak pointers, so the cache keeps no animation alive. An expired entry stays until its path is
// read again and then gets the new animation. The transparent std::less<> allows a search by
// string_view without building a string.
std::map<std::string, std::weak_ptr<const Animation>, std::less<>>& known() {
    static std::map<std::string, std::weak_ptr<const Animation>, std::less<>> all;
    return all;
}

// The cell number of a part that shows nothing. AnimationPlayer::paint passes over negative
// numbers.
constexpr int NoCell = -1;

// Made for a single read: it keeps references to the caller's animation and function, so it must
// not outlive them.
class Reader {
public:
    Reader(Animation& animation, const Animation::FindTexture& findTexture)
        : out_(animation), findTexture_(findTexture) {}

    void read(const Json& json) {
        // The order matters: parts look up cells by name, and keys look up parts by name. Parts at
        // the top get -1 as their parent.
        for (const Json& each : json["textures"].items()) texture(each);
        for (const Json& each : json["parts"].items()) part(each, -1);
        for (const Json& each : json["animations"].items()) clip(each);
    }

private:
    // Ties a name in the file to a run of neighbouring numbers in a pose: "color" is 3 numbers
    // from Red on, so Red, Green and Blue. Whoever reorders Animation::Number must keep these runs
    // together.
    struct Property {
        std::string_view name;
        Animation::Number first;
        int count;
    };
    static constexpr std::array<Property, 6> properties{{{"at", Animation::X, 2},
        {"turn", Animation::Turn, 1}, {"scale", Animation::ScaleX, 2}, {"alpha", Animation::Alpha, 1},
        {"color", Animation::Red, 3}, {"cell", Animation::CellNumber, 1}}};

    static void check(bool holds, const std::string& what) {
        if (!holds) throw std::runtime_error(what);
    }

    void texture(const Json& json) {
        // A missing texture is stored as null too, so that the numbers still follow the order in
        // the file.
        out_.textures.push_back(findTexture_(json["image"].asText()));
        for (const auto& [name, cell] : json["cells"].members()) {
            const auto& numbers = cell.items();
            check(numbers.size() == 6, "cell " + name + " needs six numbers");
            const auto at = [&](int i) { return float(numbers[size_t(i)].asNumber()); };
            // The number is the index that the cell gets by the push below. If the first texture
            // has two cells, they are 0 and 1; the first cell of the second texture is 2 and
            // points to texture 1.
            cellNumbers_[name] = int(out_.cells.size());
            out_.cells.push_back(
                {int(out_.textures.size()) - 1, {at(0), at(1), at(2), at(3)}, {at(4), at(5)}});
        }
    }

    void part(const Json& json, int parent) {
        const std::string name = json["name"].asText();
        // In the order of Animation::Number: no shift, no turn, full size, opaque, white, and no
        // cell.
        Animation::Pose pose{0, 0, 0, 1, 1, 1, 1, 1, 1, NoCell};
        for (const Property& property : properties) {
            const Json* written = json.find(property.name);
            if (!written) continue;
            const auto numbers = value(*written, property, name);
            std::copy_n(numbers.begin(), property.count, pose.begin() + property.first);
        }
        // An index and not a reference, because adding the children may move the vector's memory.
        // The part is added before them, so a parent's number is always below its children's: in
        // the crate of the header "all" is 0, and "box", "lid" and "glow" are 1 to 3 with parent
        // 0.
        const int number = int(out_.parts.size());
        out_.parts.push_back({name, parent, json["add"].asBool(), pose});
        for (const Json& child : json["children"].items()) part(child, number);
    }

    // Gives up to three numbers, of which only the first property.count count; the rest is ignored
    // by the callers.
    std::array<float, 3> value(const Json& json, const Property& property, const std::string& where) const {
        const std::string what = where + ": " + std::string(property.name);
        if (property.name == "cell") {
            if (json.kind() == Json::Kind::Null) return {NoCell};
            const auto cell = cellNumbers_.find(json.asText());
            check(cell != cellNumbers_.end(), where + ": no cell " + json.asText());
            // Kept as a float like all numbers of a pose; the player turns it back into an index.
            return {float(cell->second)};
        }
        if (property.name == "color") {
            const auto color = parseColor(json.asText());
            check(color.has_value(), what + " is no color");
            return {color->r, color->g, color->b};
        }
        // One number fills both places: "scale": 2 becomes 2, 2. For "turn" and "alpha" the second
        // is never used. "at" is left out because a single number is no point.
        if (json.isNumber() && property.name != "at") return {float(json.asNumber()), float(json.asNumber())};
        check(property.count == 2 && json.items().size() == 2, what + " has the wrong kind of value");
        return {float(json.items()[0].asNumber()), float(json.items()[1].asNumber())};
    }

    void clip(const Json& json) {
        Animation::Clip clip{json["name"].asText(), int(json["frames"].asNumber()), 30, {}};
        // Tested after the cast to int, so 0.5 frames become 0 and are refused.
        check(clip.frames > 0, clip.name + " has no frames");
        if (const Json* fps = json.find("fps")) clip.fps = float(fps->asNumber());
        check(clip.fps > 0, clip.name + ": fps must be above 0");
        for (const auto& [name, tracks] : json["keys"].members()) {
            const std::string where = clip.name + "/" + name;
            // Finds the first part of that name; if two share one, the second cannot be moved by
            // keys.
            const auto part = std::ranges::find(out_.parts, name, &Animation::Part::name);
            check(part != out_.parts.end(), where + ": no such part");
            for (const auto& [what, keys] : tracks.members()) {
                const auto property = std::ranges::find(properties, what, &Property::name);
                check(property != properties.end(), where + ": " + what + " cannot be moved");
                clip.tracks.push_back({int(part - out_.parts.begin()), property->first, property->count,
                    readKeys(keys, *property, where)});
            }
        }
        out_.clips.push_back(std::move(clip));
    }

    // Keeps two promises that move() relies on: there is at least one key, and the frames strictly
    // rise, as its binary search needs.
    std::vector<Animation::Key> readKeys(
        const Json& json, const Property& property, const std::string& where) const {
        std::vector<Animation::Key> keys;
        for (const Json& each : json.items()) {
            const auto& items = each.items();
            check(items.size() == 2 || items.size() == 3, where + ": a key is [frame, value, way]");
            auto way = property.name == "cell" ? Animation::Way::hold : Animation::Way::linear;
            if (items.size() == 3) {
                // Checked for cells as well: an unknown way is an error there, while a known one
                // has no effect.
                const auto named = enumValue<Animation::Way>(items[2].asText());
                check(named.has_value(), where + ": no way " + items[2].asText());
                if (property.name != "cell") way = *named; // between two cells lie others, or none
            }
            const float frame = float(items[0].asNumber());
            check(keys.empty() || frame > keys.back().frame, where + ": keys must go forwards");
            keys.push_back({frame, way, value(items[1], property, where)});
        }
        check(!keys.empty(), where + ": no keys");
        return keys;
    }

    Animation& out_;
    const Animation::FindTexture& findTexture_;
    std::map<std::string, int, std::less<>> cellNumbers_;
};

// How much of the way is done, from 0 to 1 and for a moment beyond.
float along(Animation::Way way, float t) {
    using enum Animation::Way;
    const float left = 1 - t;
    switch (way) {
    case linear: return t;
    case in: return t * t;
    case out: return 1 - left * left;
    // Slow at both ends: a quarter of the time gives about 0.16 of the way, half the time gives
    // half.
    case inOut: return t * t * (3 - 2 * t);
    // Starts at 0, ends at 1 and goes beyond 1 from about t = 0.37 on. At t = 0.5 it is 1 - 0.25 *
    // (1.35 - 1.7) = 1.0875.
    case back: return 1 - left * left * (2.7f * left - 1.7f);
    // Stays at the earlier key's value; the jump comes when the later key's frame is reached and
    // that key becomes the earlier one.
    case hold: return 0;
    }
    return t;
}

// Blends between the last key at or before the frame and the one after it, by the way of the later
// key. Before the first key and after the last, both are the same key and its value holds. With y
// keys 80 at frame 0 and 84 at frame 30, "inOut", frame 15 gives a share of 0.5 and so 82.
void move(const Animation::Track& track, float frame, Animation::Pose& pose) {
    const auto next = std::ranges::upper_bound(track.keys, frame, {}, &Animation::Key::frame);
    const auto& from = next == track.keys.begin() ? *next : *std::prev(next);
    const auto& to = next == track.keys.end() ? from : *next;
    const float share =
        to.frame > from.frame ? along(to.way, (frame - from.frame) / (to.frame - from.frame)) : 0;
    for (int i = 0; i < track.count; ++i) {
        const float begin = from.value[size_t(i)], end = to.value[size_t(i)];
        pose[size_t(track.first + i)] = share == 0 ? begin : begin + (end - begin) * share;
    }
}

} // namespace

AnimationPtr Animation::named(std::string_view path) {
    // lock() gives null when the last user has let go; then the file is read again.
    if (const auto it = known().find(path); it != known().end())
        if (auto animation = it->second.lock()) return animation;
    const std::string file = "animations/" + std::string(path);
    const auto text = Resources::text(file);
    if (!text) {
        logError(file + ": missing");
        return nullptr;
    }
    // The image names in the file are sprite names, and a missing sprite gives a null texture
    // instead of an error.
    return read(*text, path, [](const std::string& image) {
        const SpritePtr sprite = Sprite::named(image);
        return sprite ? sprite->texture : nullptr;
    });
}

AnimationPtr Animation::read(std::string_view text, std::string_view path, const FindTexture& findTexture) {
    const auto animation = std::make_shared<Animation>();
    if (!guarded(path, [&] { Reader(*animation, findTexture).read(Json::parse(text)); })) return nullptr;
    // Replaces an earlier entry for the path; whoever still holds the older animation keeps it.
    // After a failed read the cache is left as it was.
    known()[std::string(path)] = animation;
    return animation;
}

int Animation::indexOf(std::string_view clip) const {
    const auto it = std::ranges::find(clips, clip, &Clip::name);
    return it == clips.end() ? -1 : int(it - clips.begin());
}

// Gives one pose for each part, in the order of parts. The clip must belong to this animation,
// because its tracks name parts by index. Where two tracks move the same number, the later one
// wins.
std::vector<Animation::Pose> Animation::pose(const Clip& clip, float frame) const {
    std::vector<Pose> poses;
    poses.reserve(parts.size());
    for (const Part& part : parts) poses.push_back(part.pose);
    for (const Track& track : clip.tracks) move(track, frame, poses[size_t(track.part)]);
    return poses;
}

void readField(const Json& json, AnimationPtr& field, FieldReader&) {
    expect(json.isText(), "the path of an animation");
    // A path that cannot be loaded leaves the field null, not at its former value.
    field = Animation::named(json.asText());
}

} // namespace engine
