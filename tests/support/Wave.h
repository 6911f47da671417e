// A sound for tests.
#pragma once

#include <string>

// So many seconds of silence: 8000 samples a second of one byte each.
inline std::string wave(float seconds) {
    const auto number = [](size_t value, int bytes) {
        std::string text;
        for (int i = 0; i < bytes; ++i) text += char(value >> (8 * i));
        return text;
    };
    const std::string samples(size_t(8000 * seconds), '\x80');
    return "RIFF" + number(36 + samples.size(), 4) + "WAVEfmt " + number(16, 4) + number(1, 2) +
           number(1, 2) + number(8000, 4) + number(8000, 4) + number(1, 2) + number(8, 2) + "data" +
           number(samples.size(), 4) + samples;
}
