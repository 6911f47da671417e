// Shows a figure or effect and plays its animations.
//
//     player->play("08_damage", 1, then([this] { player->play("01_wait"); }));
#pragma once

#include "engine/animation/Animation.h"
#include "engine/draw/Drawable.h"

namespace engine {

class AnimationPlayer : public Drawable {
public:
    AnimationPtr animation;
    // What it begins with, by name, again and again; empty: nothing is shown until something is played.
    std::string first;

    // Plays an animation so many times, 0: without end. The last picture stays. False when there is no such
    // animation; then the present one goes on. Ended is called once, unless another animation or stop() comes
    // first.
    bool play(int index, int times = 0, Callback<void()> ended = {});
    bool play(std::string_view name, int times = 0, Callback<void()> ended = {});

    // Ends it at once and shows nothing more; no callback runs.
    void stop();

    // False when all rounds are over.
    bool isPlaying() const { return playing_; }

    // The one shown, also when it has ended; -1 when there is none.
    int current() const { return clip_; }

    int frameNumber() const { return int(time_); }
    // Jumps there.
    void setFrameNumber(int frame);

    // From the moment in which the last frame is reached, plays from the first to the last without end.
    // Reached is called once, the first time. Ends with the next play() or with endLoop().
    void loopBetween(int first, int last, Callback<void()> reached = {});
    void endLoop();

    // Another texture in place of one of the file's, for this player alone; none brings the file's back.
    // Cells are cut from it in the same shares, whatever its size.
    void setTexture(int number, TexturePtr texture);

    void start() override;
    void frame() override;
    void paint(Brush& brush) override;

    REFLECT(AnimationPlayer, animation, first)

private:
    struct Loop {
        int first = 0, last = 0;
        Callback<void()> reached;
    };

    const Animation::Clip* clip() const;
    const TexturePtr& texture(int number) const;

    int clip_ = -1;
    float time_ = 0; // in frames
    int roundsLeft_ = 0;
    bool playing_ = false;
    Callback<void()> ended_;
    std::optional<Loop> loop_;
    std::map<int, TexturePtr> textures_;
};

} // namespace engine
