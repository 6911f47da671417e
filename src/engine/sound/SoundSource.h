// Plays one sound at a time. How long a sound lasts is counted in frames, so that a voice ends at the same
// frame in a replay, and also on a machine that cannot play it.
#pragma once

#include "engine/Component.h"
#include "engine/sound/SoundClip.h"

namespace engine {

class SoundSource : public Component {
public:
    // Music is unpacked while it plays, since it is long. There is one such source.
    bool music = false;

    bool loop = false;

    const SoundClipPtr& clip() const { return clip_; }
    // Stops the one that plays.
    void setClip(SoundClipPtr clip);

    // 0 to 1; what lies outside is brought to the nearer end. Counts at once.
    float volume() const { return volume_; }
    void setVolume(float volume);

    // From the beginning.
    void play();
    void stop();
    bool isPlaying() const;
    // Seconds since it began.
    float elapsed() const;

    void hidden() override { stop(); }
    void paused(bool paused) override;

    ~SoundSource() override;
    REFLECT(SoundSource, music, loop)

private:
    void sound();

    SoundClipPtr clip_;
    float volume_ = 1;
    int channel_ = -1;
    double startedAt_ = 0, endsAt_ = -1; // on the clock of the frames
    double pausedAt_ = -1;
};

} // namespace engine
