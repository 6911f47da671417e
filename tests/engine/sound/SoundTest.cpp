/*
 * Plays generated tones and checks when a source counts as playing. Time is passed by
 * World::frame, so lengths are counted in frame time and no test has to wait for real sound. The
 * SoundTest cases run twice, with the source as an effect and as music, because SDL_mixer handles
 * the two through different calls.
 */
#include "engine/App.h"
#include "engine/World.h"
#include "engine/sound/SoundSource.h"
#include "engine/thread/Background.h"
#include "support/Wave.h"

#include <SDL_events.h>
#include <SDL_mixer.h>
#include <gtest/gtest.h>

using namespace engine;

namespace {

// The parameter is true for music. The world owns the source, so the reference is good until the
// destructor clears the world.
struct SoundTest : testing::TestWithParam<bool> {
    SoundSource& source = Object::create("source").add<SoundSource>();
    SoundTest() { source.music = GetParam(); }
    ~SoundTest() override { World::clear(); }
};

void tellApp(SDL_WindowEventID what) {
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = uint8_t(what);
    App::handle(event);
}

} // namespace

TEST_P(SoundTest, EndsWhenItsTimeIsOver) {
    source.setClip(SoundClip::fromMemory(wave(0.5f), "tone"));
    EXPECT_FALSE(source.isPlaying());
    source.play();
    World::frame(0.4f);
    EXPECT_TRUE(source.isPlaying());
    // Without a new beginning the clip would be over by now: 0.4 + 0.4 is more than its 0.5
    // seconds.
    source.play(); // from the beginning again
    World::frame(0.4f);
    EXPECT_TRUE(source.isPlaying());

    tellApp(SDL_WINDOWEVENT_MINIMIZED);
    EXPECT_EQ(bool(Mix_PausedMusic()), source.music);
    // A whole second passes while minimized and does not count. After it 0.05 brings the clip to
    // 0.45, and 0.1 more takes it past its end.
    World::frame(1);
    EXPECT_TRUE(source.isPlaying());
    tellApp(SDL_WINDOWEVENT_RESTORED);
    EXPECT_FALSE(Mix_PausedMusic());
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
    source.setVolume(0);
    // SDL_mixer takes -1 as a question and leaves the volume unchanged.
    EXPECT_EQ(source.music ? Mix_VolumeMusic(-1) : Mix_Volume(0, -1), 0);
    source.stop();
    EXPECT_FALSE(source.isPlaying());
}

TEST_P(SoundTest, OnlyMusicMayBeLong) {
    std::string logged;
    const LogSink before = setLogSink([&](LogLevel, std::string_view line) { logged += line; });
    source.setClip(SoundClip::fromMemory(wave(301), "hours"));
    // The frames that follow run until the background is idle, so that a late complaint still
    // reaches this sink.
    source.play();
    while (Background::isBusy()) World::frame(0.01f);
    setLogSink(before);
    EXPECT_EQ(logged.empty(), source.music) << logged;
}

INSTANTIATE_TEST_SUITE_P(Kinds, SoundTest, testing::Values(false, true));

TEST(SoundSource, LeavesItsChannelToLaterOnes) {
    const auto playOne = [] {
        auto& source = Object::create("source").add<SoundSource>();
        source.setClip(SoundClip::fromMemory(wave(0.1f), "tone"));
        source.play();
        World::clear();
        // Asking with -1 gives the number of channels without changing it. Were a channel kept
        // after its source is gone, the second run would need one more.
        return Mix_AllocateChannels(-1);
    };
    const int channels = playOne();
    EXPECT_EQ(playOne(), channels);
}

TEST(SoundClip, ABrokenOneIsNone) {
    std::string logged;
    const LogSink before = setLogSink([&](LogLevel, std::string_view line) { logged += line; });
    EXPECT_FALSE(SoundClip::fromMemory(std::string("no sound at all"), "voice/102.mp3"));
    std::string withoutChannels = wave(0.1f);
    // In the usual WAV header the number of channels begins at byte 22, so this tone claims to
    // have none.
    withoutChannels[22] = 0;
    EXPECT_FALSE(SoundClip::fromMemory(withoutChannels, "tone"));
    setLogSink(before);
    EXPECT_NE(logged.find("voice/102.mp3"), std::string::npos);
}
