#include "engine/sound/Mixer.h"

#include <SDL.h>
#include <cstdio>
#include <dlfcn.h>

namespace engine::Mixer {
namespace {

Bytes source;
Music playing(nullptr, Mix_FreeMusic); // reads from the source

bool openDevice() {
    return SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) == 0;
}

void dropComplaint(const char*, int, const char*, int, const char*, ...) {}

// ALSA, which SDL brings along, writes eight lines to the terminal when it finds no sound card.
void letAlsaComplain(bool allowed) {
    using SetHandler = int (*)(decltype(&dropComplaint));
    static const auto setHandler =
        reinterpret_cast<SetHandler>(dlsym(RTLD_DEFAULT, "snd_lib_error_set_handler"));
    if (setHandler) setHandler(allowed ? nullptr : dropComplaint);
}

} // namespace

void open() {
    static const bool once = [] {
        letAlsaComplain(false);
        const bool isOpen = openDevice();
        letAlsaComplain(true);
        if (isOpen) return true;
        // Not through the log, which the title limits to errors.
        std::fprintf(stderr, "no sound: %s\n", SDL_GetError());
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
        return openDevice();
    }();
    (void)once;
}

Music stream(std::string_view bytes) {
    open();
    return {Mix_LoadMUS_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1), Mix_FreeMusic};
}

void playMusic(Bytes bytes, bool loop) {
    stopMusic();
    source = std::move(bytes);
    playing = stream(source);
    constexpr int rise = 80; // milliseconds: a looped file begins with the fading notes of its own end
    if (playing) Mix_FadeInMusic(playing.get(), loop ? -1 : 0, rise);
}

void stopMusic() {
    playing.reset();
    source = {};
}

} // namespace engine::Mixer
