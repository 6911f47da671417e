// The player of music, effects and voices. None runs yet: what the toolkit asks of it is here, and I()
// answers none.
#pragma once

#include "engine/Callback.h"
#include "toolkit/Audio.h"

#include <string>

class CAudio {
public:
    static CAudio* I() { return nullptr; }

    void playSE(Audio::SE, float) {}
    void playVoice(const std::string&, const std::string&, engine::Callback<void()> = {}) {}
};
