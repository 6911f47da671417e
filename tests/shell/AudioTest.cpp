/*
 * Plays generated one-second sounds through a CAudio built from JSON and checks which source
 * sounds, how loud it is and which end callbacks arrive. The fixture installs the sounds as
 * bundles in a data folder of its own. The tests then move World forward by hand, so a stretch of
 * time is a number of frames and nothing waits on the clock. Callbacks made by note() write into
 * ended, which the voice tests compare with the lines that should have finished.
 */
#include "data/CData.h"
#include "engine/World.h"
#include "engine/file/Resources.h"
#include "engine/scene/Template.h"
#include "net/CResource.h"
#include "shell/effects/CAudio.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"
#include "support/InstallBundle.h"
#include "support/Wave.h"
#include "toolkit/touch/ToggleSound.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// Lines, effects and music of a second each.
struct AudioTest : testing::Test {
    // The process id keeps test processes that run at the same time out of each other's folder.
    const Files::Path folder = Files::Path(testing::TempDir()) / ("audio" + std::to_string(getpid()));
    CAudio* audio = nullptr;
    std::vector<std::string> ended;

    AudioTest() {
        Files::setDataFolder(folder);
        CData::USE_SERVER = true;
        Object::create("resources").add<CResource>();
        Object::create("options").add<CSave>();
        audio = Template::fromJson(Json::parse(R"({
            "CAudio": { "bgm": "bgm", "voice": "voice", "se": ["se1", "se2"] }, "children": [
                { "name": "bgm", "SoundSource": { "music": true } }, { "name": "voice", "SoundSource": {} },
                { "name": "se1", "SoundSource": {} }, { "name": "se2", "SoundSource": {} } ] })"),
            "audio")
                    .make()
                    ->get<CAudio>();
        installBundle("sound/voice/story", "sound/voice/story/1.mp3", "sound", wave(1));
        installBundle("sound/voice/unit", "sound/voice/unit/1.wav", "sound", wave(1));
        installBundle("sound/bgm/bgm_1", "sound/bgm/BGM_1.wav", "sound", wave(1));
        installBundle("sound/bgm/bgm_2", "sound/bgm/BGM_2.wav", "sound", wave(1));
        installBundle("sound/se/se1", "sound/se/SE1.wav", "sound", wave(1));
    }
    // World is cleared while ended still exists, since members outlive the destructor's body. A
    // callback that came during the clearing would still have somewhere to write.
    ~AudioTest() override {
        World::clear();
        Files::remove(folder);
    }

    CAudio::Ended note(const std::string& line) {
        return {nobody, [this, line] { ended.push_back(line); }};
    }
    // A remainder below 0.05 s costs a whole frame, so World may run slightly longer than asked.
    // Expectations should keep clear of the exact end of a sound.
    void run(float seconds) {
        for (; seconds > 0; seconds -= 0.05f) World::frame(0.05f);
    }
    using Lines = std::vector<std::string>;
};

} // namespace

// The story line starts at 0.3 s, cuts off the unit's line and holds out against the two calls
// after it. At 0.8 s of its one second nothing has been noted, so a line that is cut off, refused
// or missing stays silent.
TEST_F(AudioTest, EachLineHasItsOwnCallback) {
    audio->playVoice("unit", "1", note("cut off"));
    run(0.3f);
    audio->playScenarioVoice("story", "1", note("story"));
    audio->playVoice("unit", "1", note("refused"));
    audio->playScenarioVoice("story", "none", note("missing"));
    run(0.8f);
    EXPECT_EQ(ended, Lines());
    run(2);
    EXPECT_EQ(ended, Lines{"story"});
}

TEST_F(AudioTest, AFadeEndsItsOwnLineAlone) {
    audio->playScenarioVoice("story", "1", note("first"));
    const float volume = audio->voice->volume();
    audio->stopVoice(true);
    run(0.2f);
    EXPECT_GT(audio->voice->volume(), 0);
    EXPECT_LT(audio->voice->volume(), volume);
    // The first line's fade is still under way here. It has to let go of the source, or it would
    // dim or stop the second line.
    audio->playScenarioVoice("story", "1", note("second"));
    run(0.6f);
    EXPECT_EQ(audio->voice->volume(), volume);
    EXPECT_EQ(ended, Lines());

    audio->stopVoice(true);
    run(0.3f);
    audio->UpdateVolume(); // as any effect does
    EXPECT_LT(audio->voice->volume(), volume);
    run(0.3f);
    EXPECT_FALSE(audio->voice->isPlaying());
    EXPECT_EQ(ended, Lines{"second"});
}

TEST_F(AudioTest, TenLevelsHaveOneLine) {
    Object::create("data").add<CData>();
    CData::I()->loadTable("character", R"({"character": [{"id": "1", "cId2": "hero"}]})");
    installBundle("sound/voice/hero", "sound/voice/hero/102.wav", "sound", wave(1)); // the first
    // Levels 1 and 10 share 102.wav, while level 11 finds no line. No frame runs between the
    // rounds, so the false at 11 also means that the call silences what level 10 started.
    for (const auto& [level, isFirst] : {std::pair(1, true), {10, true}, {11, false}}) {
        CSaveCard card;
        card.tid = "1";
        card.level = level;
        audio->PlayLevelUpVoice(&card);
        EXPECT_EQ(audio->voice->isPlaying(), isFirst) << level;
    }
}

TEST_F(AudioTest, MusicGoesOnOrBeginsAnew) {
    audio->playBGM("BGM_1.wav", true, true);
    audio->playBGM("BGM_1.wav", false, false);
    EXPECT_TRUE(audio->bgm->loop); // left alone
    audio->playBGM("none.wav", true, false);
    EXPECT_TRUE(audio->bgm->isPlaying());

    const SoundClipPtr first = audio->bgm->clip();
    audio->playBGM("BGM_2.wav", true, false); // when the first has faded
    const float volume = audio->bgm->volume();
    run(0.2f);
    EXPECT_EQ(audio->bgm->clip(), first);
    EXPECT_LT(audio->bgm->volume(), volume);
    run(0.5f);
    EXPECT_NE(audio->bgm->clip(), first);
    EXPECT_GE(audio->bgm->volume(), volume);

    audio->stopBGM();
    EXPECT_FALSE(audio->bgm->isPlaying());
    audio->playPreviousBGM();
    EXPECT_TRUE(audio->bgm->isPlaying());
}

TEST_F(AudioTest, EachKindFollowsItsOwnSetting) {
    const auto volumes = [&](float bgm, float se, float voice) {
        CSave::I()->m_localSave->SetBGMVolume(bgm);
        CSave::I()->m_localSave->SetSEVolume(se);
        CSave::I()->m_localSave->SetVoiceVolume(voice);
        audio->UpdateVolume();
        return std::vector{audio->bgm->volume() > 0, audio->se[0]->volume() > 0, audio->voice->volume() > 0};
    };
    // One setting at a time is above zero, so a source that followed the wrong one would fail in
    // two of the three rows.
    EXPECT_EQ(volumes(5, 0, 0), (std::vector{true, false, false}));
    EXPECT_EQ(volumes(0, 5, 0), (std::vector{false, true, false}));
    EXPECT_EQ(volumes(0, 0, 5), (std::vector{false, false, true}));
}

TEST_F(AudioTest, EffectsTakeTurns) {
    audio->playSE("SE1", 0.5f);
    audio->playSE("SE1"); // at the same moment
    EXPECT_FALSE(audio->se[1]->isPlaying());
    run(0.5f);
    audio->playSE("SE1", 0);
    // The first call passed 0.5 and the second 0, yet the second source must be twice as loud: 0
    // counts like 1, not as silence.
    EXPECT_FLOAT_EQ(audio->se[0]->volume() * 2, audio->se[1]->volume());
    run(0.1f);
    audio->playSE("SE1"); // from the beginning of the first source again
    // After this the first source is 1.3 s past its first start and 0.7 s past its restart, so it
    // can still be playing only because it began again. Another 0.5 s takes it past the end.
    run(0.7f);
    EXPECT_TRUE(audio->se[0]->isPlaying());
    run(0.5f);
    EXPECT_FALSE(audio->se[0]->isPlaying());
}

TEST_F(AudioTest, TogglesSoundUnderAFingerThatMayUseThem) {
    installBundle("sound/se/se001", "sound/se/SE001.wav", "sound", wave(1));
    Object& tab = Object::create("tab");
    auto& toggle = tab.add<Toggle>();
    auto& sound = tab.add<ToggleSound>();
    // Neither a click on a toggle that can't be used nor a change through setOn() may sound. Both
    // come before the first check, so either one would be caught there.
    toggle.setInteractable(false);
    sound.pointerClick({});
    toggle.setInteractable(true);
    toggle.setOn(true);
    run(0.1f);
    EXPECT_FALSE(audio->se[0]->isPlaying());
    sound.pointerClick({});
    run(0.1f);
    EXPECT_TRUE(audio->se[0]->isPlaying());
}
