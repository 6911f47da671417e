// The one player of music, effects and voices. It finds sounds by name in the installed bundles; one that is
// missing plays nothing, and then no callback comes either.
#pragma once

#include "engine/sound/SoundSource.h"
#include "toolkit/Audio.h"

#include <string>
#include <string_view>
#include <vector>

struct CSaveCard;

class CAudio : public engine::Component {
public:
    // Outlives every scene; none before it woke.
    static CAudio* I();

    using Ended = engine::Callback<void()>;

    // --- music ---

    // Music that plays already goes on; any other fades away before the new one begins. With `record`, this is
    // what playPreviousBGM returns to.
    void playBGM(const std::string& fileName, bool loop, bool record);
    void playBGM(Audio::BGM music, bool record);
    void recordBGM(const std::string& fileName) { m_playedBGM = fileName; }
    void playPreviousBGM();
    void stopBGM();

    // --- effects ---

    // The same effect twice at a moment sounds once. A factor of 0 leaves the player's volume as it is, as 1 does.
    void playSE(Audio::SE sound, float volume = 1);
    void playSE(const std::string& name, float volume = 1);
    void stopAllSE();

    // --- voices: one line at a time ---

    // A unit's line; left out while another one is spoken.
    void playVoice(const std::string& cid, const std::string& voiceId, Ended ended = {});
    bool isSpeaking() const { return voice->isPlaying(); }
    // These cut off the line that is spoken, and then its callback does not come.
    void playScenarioVoice(const std::string& sid, const std::string& voiceId, Ended ended = {});
    void playSystemVoice(const std::string& chara, const std::string& voiceId, Ended ended = {});
    // At once, or within half a second. The line has ended then, so its callback comes.
    void stopVoice(bool fade);

    // A unit's line about its growth; nothing without a card.
    void PlayLevelUpVoice(const CSaveCard* card);
    void PlayGeneralLevelUpVoice(const CSaveCard* card);
    void PlayEvolutionVoice(const CSaveCard* card);

    // --- volume ---

    // Applies the player's options; to be called when they have changed.
    void UpdateVolume();

    // Factors upon the options.
    float VOLUME_DEFAULT_BGM = 1, VOLUME_DEFAULT_VOICE = 1, VOLUME_DEFAULT_SE = 1;

    engine::Ref<engine::SoundSource> bgm, voice;
    std::vector<engine::Ref<engine::SoundSource>> se; // take turns, so that effects overlap

    void created() override;

    REFLECT(CAudio, bgm, voice, se)

private:
    engine::Routine changeMusic();
    void beginMusic();
    void speak(engine::SoundClipPtr line, Ended ended);
    engine::Routine awaitEnd(int line, Ended ended);
    engine::Routine fadeOut(int line);

    std::string m_playedBGM;
    engine::SoundClipPtr nextMusic_; // begins when the present music has faded
    bool loopsNext_ = false;
    float musicFade_ = 1;
    std::size_t m_nSeCount = 0; // the source of the next effect
    int line_ = 0;              // counts the lines spoken
    float voiceFade_ = 1;       // of the present line
};
