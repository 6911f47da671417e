// The commands of a story that set the scene: pictures, fades, the message window, pauses, music and voices.
#include "data/CData.h"
#include "engine/Numbers.h"
#include "net/CResource.h"
#include "shell/effects/CAudio.h"
#include "shell/effects/CEffectManager.h"
#include "story/CScenarioManager.h"
#include "story/EmotionEffects.h"
#include "toolkit/Log.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"
#include "toolkit/text/ruby_text.h"

#include <cmath>

using engine::Vec3;
using Vel::Ease;

namespace {

// One without a picture shows nothing.
void hang(engine::Image& frame, engine::SpritePtr picture, float alpha) {
    // The test comes before the move below, because picture cannot be relied on once it has been
    // moved from.
    frame.setEnabled(picture != nullptr);
    frame.sprite = std::move(picture);
    // Only the alpha changes; the tint of the frame stays as it was.
    frame.color = frame.color->withAlpha(alpha);
}

// The hidden place lies 300 along y from the shown one. _setHeader slides between the two,
// _setInline jumps.
constexpr Vec3 HEADER_SHOWN{}, HEADER_HIDDEN{0, 300};

} // namespace

// --- pictures ---

CScenarioManager::Flow CScenarioManager::_setBG(Node node) {
    // A time that cannot be read skips the whole command, before touch is locked or a picture is
    // changed.
    const auto time = duration(node.value2);
    if (!time) return GOES_ON;
    setEnableTouch(false);
    const engine::SpritePtr place = CResource::I()->getScenarioBG(node.value);
    // bg2 takes the new picture at alpha 0 and fades to 1 while bg1 still holds the old one. When
    // the fade ends, bg1 takes the new picture at full alpha and bg2 is emptied, so the next
    // change finds both in the same roles. If no picture is found, bg2 stays disabled and the old
    // background goes only at the end.
    hang(*bg2, place, 0);
    return goOnAfter({Vel::FadeTo::create(&bg2->object(), 1, *time)}, [this, place] {
        setEnableTouch(true);
        hang(*bg1, place, 1);
        hang(*bg2, nullptr, 0);
    });
}

CScenarioManager::Flow CScenarioManager::_setImage(Node node) {
    const auto picture = number(node.value);
    const auto x = engine::parseNumber<float>(node.value3), y = engine::parseNumber<float>(node.value4);
    // Both coordinates must be readable, otherwise the frame keeps its place. The number -1 fades
    // the picture out where it stands, so it is not moved.
    if (x && y && picture != -1) image->object().setPosition({*x, *y});
    return showPicture(*image, picture, node.value2, &CResource::getScenarioImage);
}

CScenarioManager::Flow CScenarioManager::_setStill(Node node) {
    return showPicture(*still, number(node.value), node.value2, &CResource::getScenarioStill);
}

// Fades a picture in, or out for the number -1.
CScenarioManager::Flow CScenarioManager::showPicture(engine::Image& frame, std::optional<int> picture,
    const Text& milliseconds, engine::SpritePtr (CResource::*find)(int)) {
    const auto time = duration(milliseconds);
    if (!picture || !time) return GOES_ON;
    setEnableTouch(false);
    const bool isShown = picture != -1;
    if (isShown) {
        // Alpha 0 comes first so that the fade has something to climb from. The native size can
        // only be set once the new sprite hangs in the frame.
        hang(frame, (CResource::I()->*find)(*picture), 0);
        frame.setNativeSize();
        // An earlier fade to -1 has left the object inactive, so it must be switched on before it
        // can fade in.
        frame.object().setActive(true);
    }
    // An object that fades out stays active until the fade has ended, and only then is it switched
    // off.
    return goOnAfter({Vel::FadeTo::create(&frame.object(), isShown ? 1 : 0, *time)},
        [&frame, isShown] { frame.object().setActive(isShown); });
}

CScenarioManager::Flow CScenarioManager::_setFade(Node node) {
    const auto time = duration(node.value2);
    if (!time) return GOES_ON;
    setEnableTouch(false);
    // The value "1" takes the black away; anything else, even an empty value, brings it on.
    return goOnAfter(
        {Vel::FadeTo::create(fadeBlack, node.value == "1" ? 0 : 1, *time)}, [this] { setEnableTouch(true); });
}

CScenarioManager::Flow CScenarioManager::_setQuake(Node node) {
    const auto pattern = number(node.value);
    const auto time = duration(node.value2);
    // The number is cast straight to the enum below, so only 1 to 3 may pass.
    if (!pattern || *pattern < 1 || *pattern > 3 || !time) return GOES_ON;
    setEnableTouch(false);
    // The three steps run one after the other, so black is active just as long as the shaking
    // lasts.
    return goOnAfter({Vel::SetActive::create(black, true),
        Vel::Quake::create(MAINTranform, Vel::Quake::PATTERN(*pattern), 3000, 50, *time, Ease::BACK_IN),
        Vel::SetActive::create(black, false)});
}

CScenarioManager::Flow CScenarioManager::_setEffect(Node node) {
    setEnableTouch(false);
    // For "-1" the effect keeps this place, the middle of the design area, and its normal size.
    Vec3 place = Vec3{CData::DEFAULT_WIDTH, CData::DEFAULT_HEIGHT} * 0.5f, scale{1, 1, 1};
    if (node.value != "-1") {
        const Object* const chara = slot(node.value);
        if (!chara) return GOES_ON;
        scale = chara->scale();
        const engine::Vec2 head = emotionOffset(chara->name());
        // The offset of the head is scaled with the figure, so it follows one that is enlarged or
        // mirrored. With scale (-1, 1) an offset of (40, 200) becomes (-40, 200).
        place = place + chara->position() + Vec3{scale.x * head.x, scale.y * head.y};
    }
    // A name without an effect shows nothing. The place is counted in design pixels up to here,
    // and the division turns it into the units of the effect. What shotEffect returns is kept in
    // emotions_.
    if (const auto effect = emotionEffect(node.value2))
        emotions_.push_back(
            CEffectManager::I()->shotEffect(*effect, place * (1.f / CData::PIXEL_PER_UNIT), scale, 0, {}));
    return GOES_ON;
}

// --- the message window ---

CScenarioManager::Flow CScenarioManager::_setMassage(Node node) {
    const auto mode = number(node.value);
    const auto time = duration(node.value2);
    if (!mode || !time) return GOES_ON;
    // Mode 0 empties the texts before the fade begins, while other modes leave them as they are.
    if (*mode == 0) clearTexts();
    setEnableTouch(false); // the end of a fade that was overtaken would hide the lines after it
    std::vector<Vel::NodeRef> fades;
    // All six parts fade side by side in one Spawn, so touch comes back once, after the whole
    // window. Mode 1 fades to 1, every other mode to 0.
    for (const engine::Ref<Object>& part : {Log_Button, Menu_Button, autoSign, messageBack,
             engine::Ref(&messageText->object()), engine::Ref(&nameText->object())})
        fades.push_back(Vel::FadeTo::create(part, *mode == 1 ? 1 : 0, *time));
    return goOnAfter({Vel::Spawn::create(std::move(fades))}, [this] { setEnableTouch(true); });
}

CScenarioManager::Flow CScenarioManager::_setText(Node node) {
    const auto mode = number(node.value);
    const auto time = duration(node.value2);
    if (!mode || !time) return GOES_ON;
    // Modes other than 0 and 1 fade nothing and only wait for a tap, but they still need a
    // readable time to get here.
    if (*mode != 0 && *mode != 1) return waitForTap();
    setEnableTouch(false); // as above
    // The mode is the target alpha as well: 0 hides the texts, 1 shows them.
    const float alpha = float(*mode);
    return goOnAfter({Vel::Spawn::create({Vel::FadeTo::create(&messageText->object(), alpha, *time),
                         Vel::FadeTo::create(&nameText->object(), alpha, *time)})},
        [this, isShown = *mode == 1] {
            setEnableTouch(true);
            // Unlike in _setMassage, the texts are emptied after the fade, so the words stay while
            // they grow faint.
            if (!isShown) clearTexts();
        });
}

void CScenarioManager::clearTexts() {
    nameText->text = "";
    messageText->text = messageText->object().get<ruby_text>()->rubyUpdate("");
}

CScenarioManager::Flow CScenarioManager::_setFontSize(Node node) {
    // "1" gives 18 and "2" gives 50; everything else, including an empty value, goes back to 30.
    messageText->fontSize = node.value == "1" ? 18 : node.value == "2" ? 50 : 30;
    return GOES_ON;
}

// --- the header ---

CScenarioManager::Flow CScenarioManager::_setHeader(Node node) {
    const bool isShown = node.value == "1";
    // A hidden header is inactive, so it is switched on before it slides in. One that slides out
    // is switched off only on arrival.
    Header->setActive(true);
    return goOnAfter(
        {Vel::MoveTo::create(Header, isShown ? HEADER_SHOWN : HEADER_HIDDEN, node.value2 == "1" ? 0.3f : 0)},
        [this, isShown] { Header->setActive(isShown); });
}

CScenarioManager::Flow CScenarioManager::_setInline(Node node) {
    // Here "1" hides the header, the reverse of _setHeader, and bgBase goes with it.
    const bool isShown = node.value != "1";
    Header->setPosition(isShown ? HEADER_SHOWN : HEADER_HIDDEN);
    Header->setActive(isShown);
    bgBase->setActive(isShown);
    return GOES_ON;
}

CScenarioManager::Flow CScenarioManager::_setSkipButton(Node node) {
    Header->find("header/skip")->setActive(node.value == "1");
    return GOES_ON;
}

// --- time and sound ---

CScenarioManager::Flow CScenarioManager::_setWait(Node node) {
    const auto time = duration(node.value);
    // Without a readable time there is no pause.
    return time ? goOnAfter({Vel::Wait::create(*time, Ease::BACK_IN)}) : GOES_ON;
}

CScenarioManager::Flow CScenarioManager::_setMusic(Node node) {
    // An empty value counts as -1 and stops the music. A value that is no number leaves track
    // empty and is played by its name, so that case must be tested before track is read. Numbers
    // from BGM_NUM upwards are only logged, since the cast to the enum would not be valid.
    const auto track = node.value.empty() ? -1 : engine::parseNumber<int>(node.value);
    if (!track)
        CAudio::I()->playBGM(node.value, true, false);
    else if (*track < 0)
        CAudio::I()->stopBGM();
    else if (*track < int(Audio::BGM::BGM_NUM))
        CAudio::I()->playBGM(Audio::BGM(*track), false);
    else
        Vel::C::LOG_E("story: no music " + node.value);
    return GOES_ON;
}

CScenarioManager::Flow CScenarioManager::_setVoice(Node node) {
    // The voice is looked up with the id of the story, whereas _setCharaVoice passes two values of
    // the script instead. Neither waits for the sound to end.
    CAudio::I()->playScenarioVoice(id, node.value);
    return GOES_ON;
}

CScenarioManager::Flow CScenarioManager::_setCharaVoice(Node node) {
    CAudio::I()->playVoice(node.value, node.value2);
    return GOES_ON;
}
