/*
 * Plays numbered sounds at typed volumes, hands changes of the player's values to CNetwork, and
 * draws pictures from random numbers. Both picture checks take the same path: a white square is
 * made, showPicture() puts it on the canvas, and a routine then paints it over many frames. The
 * image and the routine work on the same texture, so the painting can be watched.
 */
#include "debug/CGeneralDebug.h"

#include "engine/Numbers.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "net/CNetwork.h"
#include "shell/effects/CAudio.h"
#include "state/CSave.h"
#include "toolkit/Format.h"
#include "toolkit/Random.h"

#include <algorithm>

using engine::Pixel;
using engine::TexturePtr;

namespace {

constexpr Pixel WHITE{255, 255, 255, 255}, GREEN{0, 255, 0, 255}, BLUE{0, 0, 255, 255}, RED{255, 0, 0, 255};

float factorIn(const engine::InputField& field) {
    // Text that does not parse counts as 0, which sets the volume to 0.
    return engine::parseNumber<float>(field.text()).value_or(0);
}

// Counts from 1 to last and then begins again: with last 19, a count of 0 gives 1, 18 gives 19,
// and 19 gives 1. The new count is stored as well as returned.
int next(int& count, int last) {
    return count = count % last + 1;
}

// From 0 to below the length.
int randomIndex(int length) {
    // Should the product reach the length, through a factor of 1 or float rounding, the minimum
    // keeps the index inside: for a length of 100 the highest is 99.
    return std::min(int(Vel::C::rand() * float(length)), length - 1);
}

int bandHeight(const engine::Texture& picture) {
    // At least 1, because checkRandomWave() and drawBands() divide by it.
    return std::max(picture.width() / 10, 1);
}

TexturePtr whiteSquare() {
    const int width = int(engine::Screen::size().x);
    return engine::Texture::create(width, width, std::vector<Pixel>(size_t(width) * size_t(width), WHITE));
}

} // namespace

void CGeneralDebug::start() {
    const CAudio& audio = *CAudio::I();
    inputBGM->setText(Vel::formatNumber(audio.VOLUME_DEFAULT_BGM, "0.##"));
    inputSE->setText(Vel::formatNumber(audio.VOLUME_DEFAULT_SE, "0.##"));
    inputVoice->setText(Vel::formatNumber(audio.VOLUME_DEFAULT_VOICE, "0.##"));
}

// --- sounds ---

void CGeneralDebug::PlayBGM() {
    // The field is read at each press, so a typed volume counts from the next sound on.
    CAudio::I()->VOLUME_DEFAULT_BGM = factorIn(*inputBGM);
    CAudio::I()->playBGM("BGM_" + Vel::formatNumber(next(bgmCount, 19), "000") + ".wav", true, true);
}

void CGeneralDebug::PlaySE() {
    CAudio::I()->VOLUME_DEFAULT_SE = factorIn(*inputSE);
    CAudio::I()->playSE("SE1" + Vel::formatNumber(next(seCount, 25), "00"));
}

void CGeneralDebug::PlayVoice() {
    CAudio::I()->VOLUME_DEFAULT_VOICE = factorIn(*inputVoice);
    CAudio::I()->playVoice("1311000210", Vel::formatNumber(next(voiceCount, 20), "00"));
}

// --- the player ---

void CGeneralDebug::ResetFunctionalTutorial() {
    CSave::I()->SaveFunctionalTutorialFlag(0);
}

void CGeneralDebug::ResetUserForDebug() {
    CSave::I()->resetUserDataForDebug();
    engine::Scenes::load("title");
    engine::Scenes::add("overlay");
}

void CGeneralDebug::OperateStamina(const std::string& change) {
    CNetwork::I()->OperateStamina(change, {});
}
void CGeneralDebug::OperateMoney(const std::string& change) {
    CNetwork::I()->OperateMoney(change, {});
}
void CGeneralDebug::OperateRuby(const std::string& change) {
    CNetwork::I()->OperateRuby(change, {});
}
void CGeneralDebug::OperateExp(const std::string& change) {
    CNetwork::I()->OperateExp(change, {});
}
void CGeneralDebug::OperateTutorial() {
    CNetwork::I()->OperateTutorial({});
}

// --- chance ---

void CGeneralDebug::checkRandom() {
    const TexturePtr picture = whiteSquare();
    showPicture(picture);
    run(drawDots(picture));
}

void CGeneralDebug::checkRandomWave() {
    const TexturePtr picture = whiteSquare();
    const int width = picture->width(), band = bandHeight(*picture);
    const std::vector<Pixel> line(size_t(width), GREEN);
    // Marks the first two rows of each band: at a width of 1080 a band has 108 rows, and rows 0,
    // 1, 108, 109 and so on turn green. The columns of drawBands() start on these same rows and
    // paint over the green.
    for (int y = 0; y < width; ++y)
        if (y % band < 2) picture->write(0, y, width, 1, line);
    showPicture(picture);
    run(drawBands(picture));
}

// As wide as the canvas, in its middle.
void CGeneralDebug::showPicture(TexturePtr picture) {
    // There must be a Canvas above this object, as the result is used unchecked.
    engine::Object& canvas = object().getAbove<engine::Canvas>()->object();
    engine::Object& shown = engine::Object::create("test", &canvas);
    shown.setSize({canvas.size().x, canvas.size().x});
    shown.add<engine::Image>().texture = std::move(picture);
    auto& button = shown.add<engine::Button>();
    // The click comes from a button on the very object that is to go, so its destruction is put
    // off until the handler is done.
    button.click.add(&button, [&shown] { shown.destroyLater(); });
}

// The pointer is taken by value so that the coroutine keeps its own across each co_await;
// checkRandom() has returned long before the last dot.
engine::Routine CGeneralDebug::drawDots(TexturePtr picture) {
    const int width = picture->width();
    // A point that is hit loses its green and blue.
    const auto paler = [](uint8_t share) { return uint8_t(std::max(float(share) / 255 - 0.1f, 0.f) + 0.5f); };
    for (int frame = 0; frame < 1000; ++frame) {
        for (int dot = 0; dot < 100; ++dot) {
            const int x = randomIndex(width), y = randomIndex(width);
            const Pixel old = picture->read(x, y, 1, 1)[0];
            // Red stays at 255 while green and blue fall at once: 255 gives 1 - 0.1 + 0.5 = 1.4,
            // cut to 1. A white point is red after one hit.
            const Pixel hit[] = {{255, paler(old.g), paler(old.b), 255}};
            picture->write(x, y, 1, 1, hit);
        }
        // Waiting after every 100 dots spreads the 100,000 over 1000 frames, and the game goes on
        // meanwhile.
        co_await engine::nextFrame();
    }
    // A green corner of 2 by 2 points shows that the last dot has been drawn.
    const std::vector<Pixel> end(4, GREEN);
    picture->write(0, 0, 2, 2, end);
}

engine::Routine CGeneralDebug::drawBands(TexturePtr picture) {
    const int width = picture->width(), band = bandHeight(*picture);
    // Only whole bands are filled: a width of 1085 gives bands of 108 rows, ten of them, and the
    // last 5 rows get no columns.
    for (int j = 0; j < width / band; ++j) {
        // Holds a full band's height, the most that a column below can need; blue and red take
        // turns so that neighbouring bands stay apart.
        const std::vector<Pixel> column(size_t(band), j % 2 ? RED : BLUE);
        for (int x = 0; x < width; ++x)
            picture->write(x, j * band, 1, int(Vel::C::rand() * float(band)), column);
        co_await engine::nextFrame();
    }
}
