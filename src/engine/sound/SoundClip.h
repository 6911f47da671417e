// A sound to be played: WAV, MP3 or OGG.
#pragma once

#include "engine/file/Bytes.h"

#include <atomic>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>

struct Mix_Chunk;

namespace engine {

class SoundClip;
using SoundClipPtr = std::shared_ptr<const SoundClip>;

class SoundClip {
public:
    // What cannot be played gives one log line with the name, and none.
    static SoundClipPtr fromMemory(Bytes bytes, std::string_view name);
    // A built-in one, by its path in resources/ without extension. None when missing.
    static SoundClipPtr builtIn(std::string_view path);

    // Whether the head of a sound is whole. Nothing is decoded.
    static bool isWhole(std::string_view bytes);

    ~SoundClip();
    SoundClip(const SoundClip&) = delete;
    SoundClip& operator=(const SoundClip&) = delete;

    const std::string& name() const { return name_; }
    float seconds() const { return seconds_; }

private:
    friend class SoundSource;
    SoundClip() = default;
    // The whole sound, unpacked by the first call. That takes a while, and may be done on any thread. None
    // when it can't be unpacked, or is so long that only the music stream may play it.
    Mix_Chunk* samples() const;
    bool isUnpacked() const { return samples_ != nullptr; }

    std::string name_;
    Bytes bytes_;
    float seconds_ = 0;
    mutable std::once_flag unpacking_;
    mutable std::atomic<Mix_Chunk*> samples_ = nullptr;
};

} // namespace engine
