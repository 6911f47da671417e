// The sound device, opened by the first sound.
#pragma once

#include "engine/file/Bytes.h"

#include <SDL_mixer.h>

#include <memory>

namespace engine::Mixer {

using Music = std::unique_ptr<Mix_Music, decltype(&Mix_FreeMusic)>;

// Without a device, sounds go nowhere.
void open();

// Unpacks the bytes while it plays; they have to outlive it. None when it is no sound.
Music stream(std::string_view bytes);

// The one music stream.
void playMusic(Bytes bytes, bool loop);
void stopMusic();

} // namespace engine::Mixer
