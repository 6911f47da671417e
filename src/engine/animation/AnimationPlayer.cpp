/*
 * Plays the clips of an Animation and draws its parts. play() chooses the clip and resets the
 * time, frame() moves the time on and decides about loops, rounds and the end, and paint() draws
 * the pose for that time. They share time_, counted in frames of the clip. Since the animation is
 * a public field that can be exchanged at any moment, they ask clip() before they use the chosen
 * number.
 */
#include "engine/animation/AnimationPlayer.h"

#include "engine/Time.h"
#include "engine/draw/Arrivals.h"
#include "engine/draw/Brush.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {
namespace {

// A part's place in the player's space, and what it inherits.
struct Placed {
    // The two axes of the part as seen in the player's space, and its joint. The defaults change
    // nothing.
    Vec2 x{1, 0}, y{0, 1}, at;
    Color color;
    bool additive = false;

    Vec2 point(Vec2 p) const { return x * p.x + y * p.y + at; }
};

// Scales first, then turns, then applies the parent. A turn of 90 degrees takes the x axis to (0,
// 1) and the y axis to (-1, 0), which is anticlockwise with y upwards.
Placed place(const Placed& parent, const Animation::Part& part, const Animation::Pose& pose) {
    using enum Animation::Number;
    const float turn = pose[Turn] * std::numbers::pi_v<float> / 180;
    const float cos = std::cos(turn), sin = std::sin(turn);
    // The parent without its position: axes are directions and must not be shifted.
    const Placed flat{parent.x, parent.y};
    // Alpha is clamped because the way "back" can carry it beyond 1. Colours multiply down the
    // tree, and one additive parent makes everything below it additive.
    return {flat.point(Vec2{cos, sin} * pose[ScaleX]), flat.point(Vec2{-sin, cos} * pose[ScaleY]),
        parent.point({pose[X], pose[Y]}),
        parent.color * Color{pose[Red], pose[Green], pose[Blue], std::clamp(pose[Alpha], 0.f, 1.f)},
        parent.additive || part.additive};
}

} // namespace

// None also when another animation has taken the place of the one that was played.
const Animation::Clip* AnimationPlayer::clip() const {
    return animation && clip_ >= 0 && clip_ < int(animation->clips.size()) ? &animation->clips[size_t(clip_)]
                                                                           : nullptr;
}

bool AnimationPlayer::play(int index, int times, Callback<void()> ended) {
    if (!animation || index < 0 || index >= int(animation->clips.size())) return false;
    clip_ = index;
    time_ = 0;
    roundsLeft_ = times;
    playing_ = true;
    ended_ = std::move(ended);
    loop_.reset();
    repaint();
    return true;
}

bool AnimationPlayer::play(std::string_view name, int times, Callback<void()> ended) {
    // An unknown name becomes -1, which the other play() refuses before it changes anything.
    return animation && play(animation->indexOf(name), times, std::move(ended));
}

// Replaced textures stay and apply again at the next play().
void AnimationPlayer::stop() {
    clip_ = -1;
    playing_ = false;
    ended_ = {};
    loop_.reset();
    repaint();
}

void AnimationPlayer::setFrameNumber(int frame) {
    if (!clip()) return;
    // In a clip of 20 frames, 25 becomes 19. An animation that has ended shows the frame but does
    // not play on.
    time_ = float(std::clamp(frame, 0, clip()->frames - 1));
    repaint();
}

void AnimationPlayer::loopBetween(int first, int last, Callback<void()> reached) {
    loop_ = Loop{first, last, std::move(reached)};
}

void AnimationPlayer::endLoop() {
    loop_.reset();
}

void AnimationPlayer::setTexture(int number, TexturePtr texture) {
    textures_[number] = std::move(texture);
    repaint();
}

void AnimationPlayer::start() {
    // Something played before start() is not replaced by the first animation.
    if (clip_ < 0 && !first.empty()) play(first);
}

void AnimationPlayer::frame() {
    // Time stands still while the object isn't seen, so the clip later goes on from the same
    // frame.
    if (!playing_ || !clip() || !Arrivals::isSeen(object())) return;
    time_ += Time::frameStep() * clip()->fps;
    repaint();

    // Comes before the end of the round is looked at, so a loop that lies inside the clip uses up
    // no rounds.
    if (loop_ && time_ >= float(loop_->last)) {
        const float length = float(std::max(1, loop_->last - loop_->first));
        // What went beyond the last frame is kept: in a loop from 10 to 20, a time of 23 becomes
        // 13. The length is at least 1, since fmod by 0 gives no number.
        time_ = float(loop_->first) + std::fmod(time_ - float(loop_->last), length);
        // Taken out before the call, so it runs once, and so the callback may call play() or
        // endLoop(), which destroy the loop, without destroying itself while it runs.
        std::exchange(loop_->reached, {})();
        return;
    }
    const float frames = float(clip()->frames);
    if (time_ < frames) return;
    // A long step can pass several rounds at once. With 20 frames, 3 rounds left and a time of 45,
    // 2 rounds are over, 1 is left and the time becomes 5.
    const int rounds = int(time_ / frames);
    if (roundsLeft_ == 0 || roundsLeft_ > rounds) {
        if (roundsLeft_ > 0) roundsLeft_ -= rounds;
        time_ -= frames * float(rounds);
        return;
    }
    time_ = frames - 1;
    playing_ = false;
    // Last of all and taken out first, because the callback may call play(), which sets ended_ and
    // the rest anew.
    std::exchange(ended_, {})();
}

// Needs an animation and a number within its textures. A replacement that is null counts as none.
const TexturePtr& AnimationPlayer::texture(int number) const {
    const auto other = textures_.find(number);
    return other != textures_.end() && other->second ? other->second : animation->textures[size_t(number)];
}

void AnimationPlayer::paint(Brush& brush) {
    if (!clip()) return;
    // It begins when all of its pictures are there, not only those that it begins with.
    for (int i = 0; time_ == 0 && i < int(animation->textures.size()); ++i)
        if (texture(i)) brush.has(*texture(i));
    const auto poses = animation->pose(*clip(), time_);
    std::vector<Placed> placed;
    placed.reserve(poses.size());
    for (size_t i = 0; i < poses.size(); ++i) {
        const Animation::Part& part = animation->parts[i];
        // A parent comes before its children in the list, so its place is already known. Parts
        // that show nothing are placed too, as their children build on them.
        placed.push_back(
            place(part.parent < 0 ? Placed{.color = color} : placed[size_t(part.parent)], part, poses[i]));
        const int number = int(poses[i][Animation::CellNumber]);
        if (number < 0 || placed[i].color.a <= 0) continue;

        const Animation::Cell& cell = animation->cells[size_t(number)];
        const TexturePtr &own = animation->textures[size_t(cell.texture)], &shown = texture(cell.texture);
        if (!shown) continue;

        // Shares are measured on the file's own texture, so a replacement of another size is cut
        // alike: pixels 50 to 150 of 200 are 0.25 to 0.75, which is 100 to 300 in one of 400.
        const Vec2 whole = (own ? own : shown)->size();
        const Rect& from = cell.pixels;
        // Corners as seen from the joint, y upwards. The header's lid, 120 by 60 with its joint at
        // (60, 50), reaches from -60 to 60 and from -10 to 50.
        const float left = -cell.joint.x, right = left + from.w, top = cell.joint.y, bottom = top - from.h;
        const float u0 = from.x / whole.x, u1 = (from.x + from.w) / whole.x;
        // Cells count from the top but v from the bottom. In a picture 160 high, a cell from 60 to
        // 160 gets v1 = 0.625 and v0 = 0.
        const float v1 = 1 - from.y / whole.y, v0 = 1 - (from.y + from.h) / whole.y;
        const Color& tint = placed[i].color;
        brush.setTexture(shown.get());
        brush.additive = placed[i].additive;
        brush.quad({placed[i].point({left, bottom}), placed[i].point({right, bottom}),
                       placed[i].point({left, top}), placed[i].point({right, top})},
            {{u0, v0}, {u1, v0}, {u0, v1}, {u1, v1}}, {tint, tint, tint, tint});
    }
    // Otherwise what is drawn next with this brush could inherit the last part's setting.
    brush.additive = false;
}

} // namespace engine
