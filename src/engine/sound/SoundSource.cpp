/*
 * Plays a clip either through the one music stream or on a mixer channel that the source takes at
 * its first play and keeps until it is destroyed. play starts the clock at once, while sound
 * starts the actual output, for a clip still packed only after a background thread has unpacked
 * it. Whether it is playing is worked out from start, end and pause times, not asked of the mixer.
 */
#include "engine/sound/SoundSource.h"

#include "engine/Time.h"
#include "engine/sound/Mixer.h"
#include "engine/thread/Background.h"

#include <algorithm>
#include <limits>
#include <vector>

namespace engine {
namespace {

// The mixer's channels, one for each source that has played an effect or a voice.
std::vector<bool>& taken() {
    static std::vector<bool> channels;
    return channels;
}

// Takes the first free channel: with taken, free, taken it is 1. With none free the list and the
// mixer's channels grow together, so that the index stays a valid channel.
int takeChannel() {
    auto& channels = taken();
    const auto free = std::ranges::find(channels, false);
    const int channel = int(free - channels.begin());
    if (free == channels.end()) {
        channels.push_back(true);
        Mix_AllocateChannels(int(channels.size()));
    } else {
        *free = true;
    }
    return channel;
}

} // namespace

SoundSource::~SoundSource() {
    if (channel_ >= 0) taken()[size_t(channel_)] = false;
}

void SoundSource::setClip(SoundClipPtr clip) {
    // Ends the sound before its clip, and perhaps its samples with it, is let go.
    stop();
    clip_ = std::move(clip);
}

void SoundSource::setVolume(float volume) {
    volume_ = std::clamp(volume, 0.f, 1.f);
    constexpr float room = 0.85f; // for several sounds at once
    // Full volume gives 0.85 * 128 + 0.5, cut to 109.
    const int level = int(volume_ * room * MIX_MAX_VOLUME + 0.5f);
    if (channel_ >= 0) Mix_Volume(channel_, level);
    if (music) Mix_VolumeMusic(level);
}

void SoundSource::play() {
    stop();
    if (!clip_ || !isAlive()) return;
    if (!music && channel_ < 0) channel_ = takeChannel();
    // Applied anew, since the channel may still have the volume of a source that held it before.
    setVolume(volume_);
    startedAt_ = Time::sinceStart();
    endsAt_ = loop ? std::numeric_limits<double>::infinity() : startedAt_ + clip_->seconds();
    if (music || clip_->isUnpacked()) return sound();
    // By the time the samples are ready, the source may be gone, stopped or given another clip;
    // then nothing must sound.
    const auto unpacked = [source = Ref(this), clip = clip_] {
        if (source && source->clip_ == clip && source->isPlaying()) source->sound();
    };
    Background::run([clip = clip_] { clip->samples(); }, {nobody, unpacked}); // nothing waits for it
}

void SoundSource::sound() {
    if (music)
        Mixer::playMusic(clip_->bytes_, loop);
    else if (Mix_Chunk* samples = clip_->samples())
        Mix_PlayChannel(channel_, samples, loop ? -1 : 0);
    // The source may have been paused while its clip was still being unpacked.
    if (pausedAt_ >= 0 && !music) Mix_Pause(channel_);
}

void SoundSource::stop() {
    // A negative end marks a source that is stopped. Returning here keeps it from ending music
    // that another source has started since.
    if (endsAt_ < 0) return;
    endsAt_ = pausedAt_ = -1;
    if (music)
        Mixer::stopMusic();
    else
        Mix_HaltChannel(channel_);
}

float SoundSource::elapsed() const {
    return float((pausedAt_ < 0 ? Time::sinceStart() : pausedAt_) - startedAt_);
}

bool SoundSource::isPlaying() const {
    return (pausedAt_ < 0 ? Time::sinceStart() : pausedAt_) < endsAt_;
}

void SoundSource::paused(bool paused) {
    if (paused == (pausedAt_ >= 0) || !isPlaying()) return;
    if (music)
        paused ? Mix_PauseMusic() : Mix_ResumeMusic();
    else
        paused ? Mix_Pause(channel_) : Mix_Resume(channel_);
    if (!paused) {
        // Moves both times on by the length of the pause. Started at 8, paused at 10 and resumed
        // at 15, the start becomes 13 and elapsed is still 2.
        startedAt_ += Time::sinceStart() - pausedAt_;
        endsAt_ += Time::sinceStart() - pausedAt_;
    }
    pausedAt_ = paused ? Time::sinceStart() : -1;
}

} // namespace engine
