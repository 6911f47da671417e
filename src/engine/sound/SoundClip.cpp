#include "engine/sound/SoundClip.h"

#include "engine/Log.h"
#include "engine/file/Resources.h"
#include "engine/sound/Mixer.h"

namespace engine {

SoundClipPtr SoundClip::fromMemory(Bytes bytes, std::string_view name) {
    const std::shared_ptr<SoundClip> clip(new SoundClip);
    clip->name_ = name;
    clip->bytes_ = std::move(bytes);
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
    std::call_once(unpacking_,
        [this] { samples_ = Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes_.data(), int(bytes_.size())), 1); });
    return samples_;
}

} // namespace engine
