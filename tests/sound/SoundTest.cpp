/*
 * Plays a generated tone through a SoundSource and moves time on by hand with World::frame. The
 * fixture puts the source on an object of its own, takes the music flag from the test parameter
 * and clears the world afterwards, so both playback tests run once as a plain sound and once as
 * music. The last test needs no source: it checks that unreadable data gives no clip and that the
 * log names it.
 */
#include "engine/World.h"
#include "engine/sound/SoundSource.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// A tone of so many seconds: 8000 samples a second of one byte each.
std::string wave(float seconds) {
    // Writes the lowest byte first, as RIFF files need it.
    const auto number = [](uint32_t value, int bytes) {
        std::string text;
        for (int i = 0; i < bytes; ++i) text += char(value >> (8 * i));
        return text;
    };
    std::string samples(size_t(8000 * seconds), '\x80');
    for (size_t i = 0; i < samples.size(); ++i) samples[i] = char(128 + (i / 10 % 2 ? 50 : -50));
    return "RIFF" + number(uint32_t(36 + samples.size()), 4) + "WAVEfmt " + number(16, 4) + number(1, 2) +
           number(1, 2) + number(8000, 4) + number(8000, 4) + number(1, 2) + number(8, 2) + "data" +
           number(uint32_t(samples.size()), 4) + samples;
}

struct SoundTest : testing::TestWithParam<bool> {
    SoundSource& source = Object::create("source").add<SoundSource>();
    SoundTest() { source.music = GetParam(); }
    ~SoundTest() override { World::clear(); }
};

} // namespace

TEST_P(SoundTest, EndsWhenItsTimeIsOver) {
    source.setClip(SoundClip::fromMemory(wave(0.5f), "tone"));
    EXPECT_FALSE(source.isPlaying());
    source.play();
    World::frame(0.4f);
    EXPECT_TRUE(source.isPlaying());
    source.play(); // from the beginning again
    World::frame(0.4f);
    EXPECT_TRUE(source.isPlaying());

    World::pause(true);
    World::frame(1);
    EXPECT_TRUE(source.isPlaying());
    World::pause(false);
    // The second play() has now run 0.4 + 0.05 of its 0.5 seconds, since the paused second does
    // not count; the next 0.1 passes the end.
    World::frame(0.05f);
    EXPECT_TRUE(source.isPlaying());
    World::frame(0.1f);
    EXPECT_FALSE(source.isPlaying());
}

TEST_P(SoundTest, LoopsUntilStopped) {
    source.loop = true;
    source.setClip(SoundClip::fromMemory(wave(0.1f), "tone"));
    source.play();
    World::frame(100);
    EXPECT_TRUE(source.isPlaying());
    source.stop();
    EXPECT_FALSE(source.isPlaying());
}

INSTANTIATE_TEST_SUITE_P(Kinds, SoundTest, testing::Values(false, true));

TEST(SoundClip, ABrokenOneIsNone) {
    std::string logged;
    const LogSink before = setLogSink([&](LogLevel, std::string_view line) { logged += line; });
    EXPECT_FALSE(SoundClip::fromMemory("no sound at all", "voice/102.mp3"));
    // Must come before the test ends, because the sink writes to a local string.
    setLogSink(before);
    EXPECT_NE(logged.find("voice/102.mp3"), std::string::npos);
}
