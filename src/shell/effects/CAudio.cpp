/*
 * Plays music, sound effects and voices, with volumes made from the player's options, a default
 * for each kind and, for music and voices, a fade. Music has one source and a waiting clip,
 * nextMusic_; effects take turns on several sources; voices share one source, and line_ numbers
 * what is spoken. Fades and waits run as routines over many frames. They check nextMusic_ or line_
 * again after each pause, which is how a newer request or a stop overtakes them.
 */
#include "shell/effects/CAudio.h"

#include "data/CData.h"
#include "data/Unit.h"
#include "engine/OnlyOne.h"
#include "net/CResource.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"

#include <algorithm>
#include <cmath>
#include <utility>

using engine::SoundClip;
using engine::SoundClipPtr;

namespace {

constexpr int LEVEL_UP_VOICE_BASE_ID = 102, GENERAL_LEVEL_UP_VOICE_ID = 112, EVOLUTION_VOICE_BASE_ID = 113;

const std::string& TITLE_MUSIC() {
    static const std::string name = EnumExtend::GetAttributeString<FileNameAttribute>(Audio::BGM::TITLE);
    return name;
}

SoundClipPtr installed(const std::string& bundle, const std::string& asset) {
    return CResource::I() ? CResource::I()->getAssetBundle<SoundClipPtr>(bundle, asset) : nullptr;
}

SoundClipPtr findMusic(const std::string& fileName) {
    const std::string path = "sound/bgm/" + fileName;
    // The title has to sound before anything is installed.
    if (fileName == TITLE_MUSIC() || !CData::USE_SERVER) return SoundClip::builtIn(path);
    // The bundle is named like the file without its extension: "sound/bgm/a.mp3" lies in
    // "sound/bgm/a".
    return installed(path.substr(0, path.rfind('.')), path);
}

SoundClipPtr findSound(const std::string& bundle, const std::string& path, const char* extension) {
    return CData::USE_SERVER ? installed(bundle, path + extension) : SoundClip::builtIn("asset/" + path);
}

SoundClipPtr findVoice(const std::string& speaker, const std::string& voiceId, const char* extension) {
    const std::string bundle = "sound/voice/" + speaker;
    return findSound(bundle, bundle + "/" + voiceId, extension);
}

const CTCharacter* unitOf(const CSaveCard* card) {
    return card && CData::I() ? CData::I()->getCharacterData(card->tid) : nullptr;
}

} // namespace

CAudio* CAudio::I() {
    return engine::OnlyOne<CAudio>::get();
}

void CAudio::created() {
    engine::OnlyOne<CAudio>::claim(*this);
}

void CAudio::UpdateVolume() {
    if (!CSave::I()) return;
    const CLocalSave& options = *CSave::I()->m_localSave;
    voice->setVolume(options.GetVoiceVolume() / 10 * VOLUME_DEFAULT_VOICE * voiceFade_);
    bgm->setVolume(options.GetBGMVolume() / 10 * VOLUME_DEFAULT_BGM * musicFade_);
    // Sets just the source that the next effect will take; the others keep the volume they were
    // given.
    se[m_nSeCount]->setVolume(options.GetSEVolume() / 10 * VOLUME_DEFAULT_SE);
}

// --- music ---

void CAudio::playBGM(const std::string& fileName, bool loop, bool record) {
    // Recorded before the lookup, so the name is passed on even when no clip is found.
    if (record) recordBGM(fileName);
    const SoundClipPtr music = findMusic(fileName);
    if (!music) return;
    // The wanted music is already on. Dropping the waiting clip ends a running change, and the
    // volume comes back at once.
    if (bgm->isPlaying() && bgm->clip()->name() == music->name()) {
        nextMusic_ = nullptr;
        musicFade_ = 1;
        return UpdateVolume();
    }
    // If a clip was already waiting, a fade is under way and will pick up the newer one, so no
    // second routine is started.
    const bool isChanging = std::exchange(nextMusic_, music) != nullptr;
    loopsNext_ = loop;
    if (!bgm->isPlaying())
        beginMusic();
    else if (!isChanging)
        run(changeMusic());
}

engine::Routine CAudio::changeMusic() {
    constexpr int STEPS = 10;
    // Goes from 0.9 down to 0 in ten steps, about 0.3 seconds together. It ends early when
    // nextMusic_ has been cleared.
    for (int left = STEPS - 1; left >= 0 && nextMusic_; --left) {
        musicFade_ = float(left) / STEPS;
        UpdateVolume();
        co_await engine::seconds(0.03f);
    }
    if (nextMusic_) beginMusic();
}

void CAudio::beginMusic() {
    musicFade_ = 1;
    UpdateVolume();
    // Needs a waiting clip. Taking it out also marks that no change is pending any more.
    bgm->setClip(std::exchange(nextMusic_, nullptr));
    bgm->loop = loopsNext_;
    bgm->play();
}

void CAudio::playBGM(Audio::BGM music, bool record) {
    playBGM(EnumExtend::GetAttributeString<FileNameAttribute>(music), true, record);
}

void CAudio::playPreviousBGM() {
    // Passes a copy, so that the name handed to recordBGM is not a reference to m_playedBGM
    // itself.
    if (!m_playedBGM.empty()) playBGM(std::string(m_playedBGM), true, true);
}

void CAudio::stopBGM() {
    nextMusic_ = nullptr;
    bgm->stop();
}

// --- effects ---

void CAudio::playSE(Audio::SE sound, float volume) {
    playSE(EnumExtend::GetAttributeString<FileNameAttribute>(sound), volume);
}

void CAudio::playSE(const std::string& name, float volume) {
    const std::string path = "sound/se/" + name;
    const SoundClipPtr sound = findSound(path, path, ".wav");
    if (!sound) return;
    const auto hasJustBegun = [&](const auto& source) {
        return source->isPlaying() && source->clip()->name() == sound->name() && source->elapsed() < 0.05f;
    };
    if (std::ranges::any_of(se, hasJustBegun)) return; // it would only be louder
    // Sets the source back to the volume of the options before the factor is applied, so that
    // factors of earlier effects do not pile up. A factor of 0 does not mute: it leaves the normal
    // volume.
    UpdateVolume();
    engine::SoundSource& source = *se[m_nSeCount];
    if (volume != 0) source.setVolume(source.volume() * volume);
    source.setClip(sound);
    source.play();
    // After the last source comes the first again, even if it is still sounding.
    m_nSeCount = (m_nSeCount + 1) % se.size();
}

void CAudio::stopAllSE() {
    for (const auto& source : se) source->stop();
}

// --- voices ---

void CAudio::playVoice(const std::string& cid, const std::string& voiceId, Ended ended) {
    // Does not interrupt: while a voice is playing, the new one is dropped and ended is not
    // called. The scenario and system voices below do cut in.
    if (!voice->isPlaying()) speak(findVoice(cid, voiceId, ".wav"), ended);
}

void CAudio::playScenarioVoice(const std::string& sid, const std::string& voiceId, Ended ended) {
    speak(findVoice(sid, voiceId, ".mp3"), ended);
}

void CAudio::playSystemVoice(const std::string& chara, const std::string& voiceId, Ended ended) {
    const std::string path = "sound/system/" + chara + "/" + voiceId;
    speak(findSound(path, path, ".mp3"), ended);
}

void CAudio::speak(SoundClipPtr line, Ended ended) {
    // Without a clip the current voice goes on, and ended is not called.
    if (!line) return;
    voiceFade_ = 1;
    UpdateVolume();
    voice->setClip(std::move(line));
    voice->play();
    // The new number makes the waits and fades of earlier lines give up, so an overtaken line does
    // not report its end.
    run(awaitEnd(++line_, ended));
}

engine::Routine CAudio::awaitEnd(int line, Ended ended) {
    while (line == line_ && voice->isPlaying()) co_await engine::nextFrame();
    // Reached after stopVoice as well, so a stopped line still calls back unless a newer one has
    // replaced it.
    if (line == line_) ended();
}

void CAudio::stopVoice(bool fade) {
    if (fade)
        run(fadeOut(line_));
    else
        voice->stop();
}

engine::Routine CAudio::fadeOut(int line) {
    constexpr int STEPS = 10;
    // The volume reaches 0 after nine pauses, about 0.45 seconds. If another line begins
    // meanwhile, it is neither dimmed nor stopped.
    for (int left = STEPS - 1; left >= 0 && line == line_; --left) {
        voiceFade_ = float(left) / STEPS;
        UpdateVolume();
        if (left > 0) co_await engine::seconds(0.05f);
    }
    if (line == line_) voice->stop();
}

void CAudio::PlayLevelUpVoice(const CSaveCard* card) {
    const CTCharacter* unit = unitOf(card);
    if (!unit) return;
    // playVoice would refuse while another voice is playing.
    stopVoice(false);
    // One voice for every ten levels: 1 to 10 give 102, and 11 to 20 give 103.
    playVoice(unit->cId2, std::to_string(LEVEL_UP_VOICE_BASE_ID - 1 + (card->level + 9) / 10));
}

void CAudio::PlayGeneralLevelUpVoice(const CSaveCard* card) {
    if (const CTCharacter* unit = unitOf(card))
        playVoice(unit->cId2, std::to_string(GENERAL_LEVEL_UP_VOICE_ID));
}

void CAudio::PlayEvolutionVoice(const CSaveCard* card) {
    const CTCharacter* unit = unitOf(card);
    if (!unit) return;
    const int missing = unit->max_rarity - unit->rarity;
    // At the highest rarity this gives 114, one step below it 113; further below, nothing is said.
    if (missing <= 1) playVoice(unit->cId2, std::to_string(EVOLUTION_VOICE_BASE_ID + 1 - missing));
}
