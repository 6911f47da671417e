// The sound device, opened by the first sound.
#pragma once

#include <SDL_mixer.h>

#include <memory>
#include <string>

namespace engine::Mixer {

using Music = std::unique_ptr<Mix_Music, decltype(&Mix_FreeMusic)>;

// Without a device, sounds go nowhere.
void open();

// Unpacks the bytes while it plays; they have to outlive it. None when it is no sound.
Music stream(const std::string& bytes);

// The one music stream.
void playMusic(std::shared_ptr<const std::string> bytes, bool loop);
void stopMusic();

} // namespace engine::Mixer
