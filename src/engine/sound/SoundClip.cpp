/*
 * Checks the head of a sound's bytes, keeps them packed, and unpacks them when the samples are
 * first asked for. Making a clip opens a stream on the bytes just to see that the library accepts
 * them and to learn the length. Stream and samples both read from the clip's bytes, which
 * therefore stay with it.
 */
#include "engine/sound/SoundClip.h"

#include "engine/Log.h"
#include "engine/file/Resources.h"
#include "engine/sound/Mixer.h"

namespace engine {

namespace {

// Lowest byte first, as WAV stores its numbers: the bytes 0x10 0x27 give 0x2710, which is 10000.
uint32_t number(std::string_view bytes, size_t at, size_t length) {
    uint32_t value = 0;
    for (size_t i = length; i-- > 0;) value = value << 8 | uint8_t(bytes[at + i]);
    return value;
}

// The library would divide by a missing number of channels.
bool isWholeWav(std::string_view bytes) {
    bool isDescribed = false;
    // Chunks begin after the 12 bytes of the RIFF head, each with a name and a length of 4 bytes.
    // The channel count stands 2 bytes into the contents of "fmt ", so at 8 + 2.
    for (size_t at = 12; at + 8 <= bytes.size();) {
        if (bytes.substr(at, 4) == "fmt ") {
            if (at + 24 > bytes.size() || number(bytes, at + 10, 2) == 0) return false;
            isDescribed = true;
        }
        at += 8 + size_t(number(bytes, at + 4, 4));
    }
    return isDescribed;
}

} // namespace

bool SoundClip::isWhole(std::string_view bytes) {
    if (bytes.starts_with("RIFF")) return isWholeWav(bytes);
    const bool isMp3 = bytes.starts_with("ID3") || bytes.starts_with('\xff');
    return isMp3 || bytes.starts_with("OggS");
}

SoundClipPtr SoundClip::fromMemory(Bytes bytes, std::string_view name) {
    if (!isWhole(bytes)) {
        logError(std::string(name) + ": it is no sound, or damaged");
        return nullptr;
    }
    const std::shared_ptr<SoundClip> clip(new SoundClip);
    clip->name_ = name;
    clip->bytes_ = std::move(bytes);
    // Opened after the bytes have reached their final place, and closed before the clip could go,
    // being declared later.
    const Mixer::Music stream = Mixer::stream(clip->bytes_);
    if (!stream) {
        logError(clip->name_ + ": " + Mix_GetError());
        return nullptr;
    }
    clip->seconds_ = float(Mix_MusicDuration(stream.get()));
    return clip;
}

SoundClipPtr SoundClip::builtIn(std::string_view path) {
    auto bytes = Resources::text(path);
    return bytes ? fromMemory(std::move(*bytes), path.substr(path.rfind('/') + 1)) : nullptr;
}

SoundClip::~SoundClip() {
    if (samples_) Mix_FreeChunk(samples_);
}

Mix_Chunk* SoundClip::samples() const {
    constexpr float longest = 300; // seconds, which take 50 MB; hours of silence fit into a small file
    // Callers on other threads wait here for the first one. A failure is final as well: later
    // calls return null without another try.
    std::call_once(unpacking_, [this] {
        if (seconds_ > longest) return logError(name_ + ": it is too long for an effect or a voice");
        samples_ = Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes_.data(), int(bytes_.size())), 1);
    });
    return samples_;
}

} // namespace engine
