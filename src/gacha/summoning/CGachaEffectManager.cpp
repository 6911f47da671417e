/*
 * Leads a draw from the first prompt to the gacha screen as a chain of phases. frame() looks at
 * m_Phase and starts the step that is due; the step sets WAIT at once, so that it starts only
 * once, and a tap, a callback or the end of a routine sets the next phase. The covers are made
 * before the first prompt, then come the intro, the falling books and their opening one at a time,
 * guarded by isOpening. The ids of the running effects stay in fields, through which stopAll()
 * ends them, both when the intro is cut short and when the scene is left.
 */
#include "gacha/summoning/CGachaEffectManager.h"

#include "data/CData.h"
#include "engine/draw/CardCopy.h"
#include "engine/ui/Button.h"
#include "gacha/DrawnThing.h"
#include "net/CResource.h"
#include "shell/effects/CAudio.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CSceneManager.h"
#include "toolkit/Random.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"
#include "toolkit/touch/LInnerTouchManager.h"

using engine::Object;
using engine::Vec3;

namespace {

// Must not exceed the places in GACHA10: created() cuts the draw to this number, and placeOf()
// then indexes without a check.
constexpr size_t MOST = 10; // books that the sky has room for
constexpr int COVER_SIZE = 256;

// Seen from the lower left corner of the design, in units; nearer ones have a smaller z.
constexpr Vec3 GACHA1{3.75f, 6.67f, 4};
// Filled from the top in the order of the draw. The z falls with each row, so lower books stand
// nearer than the ones above.
constexpr Vec3 GACHA10[MOST]{{1.875f, 10.78f, 4}, {5.625f, 10.78f, 4}, {1.875f, 8.78f, 2}, {5.625f, 8.78f, 2},
    {3.75f, 6.78f, 0}, {1.875f, 4.78f, -2}, {5.625f, 4.78f, -2}, {1.875f, 2.78f, -4}, {5.625f, 2.78f, -4},
    {3.75f, 0.78f, -6}};
// Few of them move to the middle of the sky; many move up, where the last one isn't cut off.
constexpr Vec3 OF_FEW{0, -1.6f}, OF_MANY{0, 0.4f};

// The frames between which a book holds itself.
constexpr std::pair<int, int> CLOSED{35, 45}, SWELLING{75, 80}, OPEN{145, 148};

// The centre of the design at a chosen depth. The scene layers its effects by it: sky at 12,
// prompt at 11, the intro's sky at 10, the intro at 7, the choice at 5, and the books from 4 on.
Vec3 middle(float depth) {
    return {3.75f, 6.67f, depth};
}

CEffectManager& effects() {
    return *CEffectManager::I();
}

// Zeroes the caller's id while it hides the effect, so a later stopAll() can't end the same effect
// through that field again.
void endEffect(int& effect) {
    effects().hideEffect(std::exchange(effect, 0), false);
}

} // namespace

engine::Template CGachaEffectManager::animation(const char* name) {
    return CResource::I()->getInBuildAnimationObject("effect/home/gacha", name);
}

// --- before it begins ---

CGachaEffectManager::Look CGachaEffectManager::chooseLook(const std::vector<CTGachaResult>& gotList) {
    constexpr int servantRate[] = {1250, 3125, 5625}, flashRate[] = {714, 2143, 7143};
    // Both count how many of the weights take part, from the front. Without anything rare only the
    // first look is possible. Two SR units and an SSR piece of equipment make servants 4, cut to
    // 3, and flashes 2.
    size_t servants = 1, flashes = 1;
    for (const CTGachaResult& drawn : gotList) {
        const bool isUnit = drawn.type == DRAWN_UNIT;
        // A unit counts from SR on, anything else only from SSR.
        if (rarityOf(drawn) < (isUnit ? UNIT_RARITY::SR : UNIT_RARITY::SSR)) continue;
        ++servants;
        if (isUnit) flashes = 2;
    }
    return {Vel::C::weightedRand(std::span(servantRate).first(std::min<size_t>(servants, 3))),
        Vel::C::weightedRand(std::span(flashRate).first(flashes))};
}

void CGachaEffectManager::created() {
    CResource::I()->startReserveUnloadAsset();
    COverlayManager::I()->hideBars(false);
    if (auto* touch = LInnerTouchManager::I()) touch->ResetInnerCamera();

    params_ = CSceneManager::I()->getSceneParams();
    if (const auto* drawn = params_->get<std::vector<CTGachaResult>>("gotList")) gotList = *drawn;
    // Comes before the new things and the look are worked out, so that both rest only on books
    // that will be shown.
    if (gotList.size() > MOST) gotList.resize(MOST);
    // A set, so a thing that is marked as new twice is kept once; openBook() takes it out with the
    // first copy that is opened.
    for (const CTGachaResult& drawn : gotList)
        if (drawn.isNew) newContents_.emplace(drawn.type, drawn.contentId);
    look_ = chooseLook(gotList);
    TaptoSkipImage->setActive(false);
    // An empty draw goes straight to END, and the next frame() leaves the scene. Otherwise WAIT
    // holds frame() back until prepare() is through.
    m_Phase = gotList.empty() ? Phase::END : Phase::WAIT;
}

void CGachaEffectManager::start() {
    if (!gotList.empty()) run(prepare());
}

// Makes the covers of the books, one after another, under the sky that the scene opens with.
engine::Routine CGachaEffectManager::prepare() {
    bgId = effects().showEffect(animation("00_gacha_bg"), 0, middle(12), 0);
    COverlayManager::I()->showMiniLoading();
    for (const CTGachaResult& drawn : gotList) {
        const engine::TexturePtr picture = coverOf(drawn);
        // A thing without a picture still gets an entry, a null one, since covers_ and gotList
        // share their index.
        if (picture) {
            engine::Routine waiting = engine::CardCopy::untilReady(picture);
            co_await waiting;
        }
        covers_.push_back(picture ? engine::CardCopy::shrunk(picture, COVER_SIZE, COVER_SIZE) : nullptr);
        // Spreads the work, so that no two covers are made in the same frame.
        co_await engine::nextFrame();
    }
    COverlayManager::I()->hideMiniLoading();
    // Only now can the player go on, so placeBook() finds a cover entry for each book.
    m_Phase = Phase::TOUCH;
}

// --- the course ---

void CGachaEffectManager::frame() {
    Action::frame();
    switch (m_Phase) {
    case Phase::START:
    case Phase::WAIT: return;
    case Phase::TOUCH: return showPrompt();
    case Phase::INTRO: return makeIntro();
    case Phase::BOOK: return run(makeBook());
    // The phase stays until the tap, so the handler is set again in each frame. endOpening() has
    // taken the touch away just before.
    case Phase::WAIT_END:
        return effects().setOnTouch(then([this] {
            effects().setOffTouch();
            m_Phase = Phase::END;
        }));
    case Phase::END: return leave();
    }
}

// The look drawn in created() is used here for the first time; its other half, the flash, follows
// in makeIntro().
void CGachaEffectManager::showPrompt() {
    m_Phase = Phase::WAIT;
    touchId = effects().showEffect(animation("01_gacha_touch"), 0, middle(11), look_.servant);
    effects().setOnTouch(then([this] {
        TaptoSkipImage->setActive(true);
        playSE(Audio::SE::MENU, 0);
        m_Phase = Phase::INTRO;
    }));
}

// The prompt stays until the intro's sky covers it. Without it the screen would be black until that sky's pictures
// are there.
void CGachaEffectManager::makeIntro() {
    m_Phase = Phase::WAIT;
    const auto showNightSky = [this](int) {
        endEffect(touchId);
        endEffect(bgId);
        bgId = effects().showEffect(animation("00_gacha_bg"), middle(10), 2);
    };
    backId = effects().shotEffect(animation("00_gacha_bg"), middle(10), {1, 1, 1}, 1, then(showNightSky), 0);
    // When the intro calls back, the choice effect starts to loop between frames 5 and 57 behind
    // the books, and the phase BOOK lets them come.
    introId = effects().shotEffect(animation("02_gacha_intro"), middle(7), {1, 1, 1}, look_.flash,
        then([this](int) {
            choiceId = effects().showEffect(animation("04_gacha_choice"), middle(5), 0);
            effects().setFrameLoop(choiceId, 5, 57);
            m_Phase = Phase::BOOK;
        }),
        0);
    playSE(Audio::SE::GACHAOPEN, 0.6f);
    playSE(Audio::SE::KOUKAHIKARI, 2);
    effects().setOnTouch(then([this] { skipIntro(); }));
}

// A tap during the intro goes straight to the books. The sky has to be shown after stopAll(),
// which would end it along with the rest; TaptoSkip then lets the books appear in place without a
// fall.
void CGachaEffectManager::skipIntro() {
    TaptoSkip = true;
    stopAllAction(); // its sounds
    stopAll();
    bgId = effects().showEffect(animation("00_gacha_bg"), middle(10), 2);
    effects().setOffTouch();
    m_Phase = Phase::BOOK;
}

// --- the books ---

engine::Routine CGachaEffectManager::makeBook() {
    // Set before the first wait, or frame() would start a second routine while this one is
    // suspended.
    m_Phase = Phase::WAIT;
    effects().setOffTouch();
    TaptoSkipImage->setActive(false);
    for (int index = 0; index < count(); ++index) {
        placeBook(index);
        // A new book starts every 0.2 seconds and falls for 0.35, so neighbours overlap in the
        // air. Ten books take about 2 seconds, or ten frames after a skipped intro.
        if (TaptoSkip)
            co_await engine::nextFrame();
        else
            co_await engine::seconds(0.2f);
    }
    letOpen();
}

// The shift depends on the whole draw, not on the index. Of five books the last stands at y 6.78 -
// 1.6 = 5.18; of six, the same place lies at 6.78 + 0.4 = 7.18. The buttons and the marks take
// their places from here too, so they stay with the books.
Vec3 CGachaEffectManager::placeOf(int index) const {
    if (isSingle()) return GACHA1;
    return GACHA10[index] + (count() <= int(MOST) / 2 ? OF_FEW : OF_MANY);
}

void CGachaEffectManager::placeBook(int index) {
    const Vec3 target = placeOf(index);
    CAudio::I()->playSE(Audio::SE::WINDOW);
    // The id is kept under the index of the draw; openBook() refuses an index that has none yet.
    // Unless the intro was skipped, the book starts 5 units above its place.
    const int book = bookIds[index] = effects().showEffect(animation("03_gacha_book"), 0,
        TaptoSkip ? target : target + Vec3{0, 5}, bookOf(gotList[size_t(index)]));
    enlargeSingle(book);
    effects().setSwapImage(book, {{0, covers_[size_t(index)]}});
    effects().setFrameLoop(book, CLOSED.first, CLOSED.second);
    if (!TaptoSkip)
        runAction(Vel::MoveTo::create(effects().getEffectObject(book), target, 0.35f, Vel::Ease::CUBE_IN));
}

// One that stands alone in the sky is larger.
void CGachaEffectManager::enlargeSingle(int effect) {
    // Multiplies the scale that the effect already has. The new mark goes through here as well, so
    // it grows with its book.
    constexpr float times = 1.9f;
    Object* const shown = isSingle() ? effects().getEffectObject(effect) : nullptr;
    if (shown) shown->setScale(shown->scale() * times);
}

void CGachaEffectManager::letOpen() {
    hint->setActive(true);
    // One book needs no buttons: a tap anywhere opens it. openButtons and skipButton then stay
    // empty, which is why other methods test them.
    if (isSingle())
        return effects().setOnTouch(then([this] {
            effects().setOffTouch();
            openBook(0);
        }));

    openButtons = COverlayManager::I()->showTemplateInModal(GachaOpener, {}, true, true);
    for (int index = 0; index < count(); ++index) {
        // The template has to hold a child for each index, named "0", "1" and so on; those beyond
        // the draw are left as they are.
        Object* const button = openButtons->find(std::to_string(index));
        button->setActive(true);
        // From units seen from the corner to pixels seen from the centre. The first of ten books
        // lies at (1.875, 11.18), so its button goes to (-1.875, 4.51) times PIXEL_PER_UNIT.
        button->setPosition((placeOf(index) - middle(0)) * CData::PIXEL_PER_UNIT);
        button->get<engine::Button>()->click.add(this, [this, index] { openBook(index); });
    }
    // A tap on the panel itself opens the unopened book with the lowest index.
    openButtons->get<engine::Button>()->click.add(this, [this] { openNextBook(); });
    skipButton = openButtons->find("skip");
    skipButton->get<engine::Button>()->click.add(this, [this] { run(skip()); });
}

void CGachaEffectManager::openNextBook() {
    for (int index = 0; index < count(); ++index)
        if (!opened.contains(index)) return openBook(index);
}

void CGachaEffectManager::openBook(int index) {
    // The order matters: the insertion comes last, so a tap that is refused during another opening
    // doesn't mark the book as opened.
    if (isOpening || !bookIds.contains(index) || !opened.insert(index).second) return;
    isOpening = true;
    hint->setActive(false);
    if (skipButton) skipButton->setActive(false);

    const CTGachaResult& drawn = gotList[size_t(index)];
    // Of two copies of a new thing, whichever is opened first finds the entry and removes it; the
    // second then opens as a known one.
    const bool isNew = newContents_.erase({drawn.type, drawn.contentId}) > 0;
    const bool isRare = drawn.type != DRAWN_ITEM && rarityOf(drawn) == UNIT_RARITY::SSR;
    CAudio::I()->stopAllSE();
    CAudio::I()->playSE(isNew ? Audio::SE::NEWGACHAOPEN : Audio::SE::KOUKAHIKARI);
    effects().setFrame(bookIds[index], CLOSED.second); // from there it answers at once

    // The short way to the end: the book stands open at once, and a new thing gets its mark
    // without the reveal. Used for a tap during the opening and for skipping.
    const auto finish = [this, index, isNew] {
        holdOpen(index);
        if (isNew) showNewMark(index);
        endOpening();
    };
    // Has to come before the branches, since finish() may run right below and its endOpening()
    // takes the touch away again.
    effects().setOnTouch(then(finish));
    // Three ways: a new thing is revealed, though during a skip only an SSR that is no item;
    // anything else in a skip opens at once; the rest plays until it is open. What gets to the
    // last way is never new, so it needs no mark.
    if (isNew && (isRare || !isSkip))
        effects().setFrameLoop(bookIds[index], SWELLING.first, SWELLING.second,
            then([this, index](int) { run(showNew(index)); }));
    else if (isSkip)
        finish();
    else
        effects().setFrameLoop(bookIds[index], OPEN.first, OPEN.second, then([this](int) { endOpening(); }));
}

// Also jumps to the first open frame, so a book that was cut short doesn't have to play up to it.
void CGachaEffectManager::holdOpen(int index) {
    effects().setFrameLoop(bookIds[index], OPEN.first, OPEN.second);
    effects().setFrame(bookIds[index], OPEN.first);
}

// Each way of opening ends here. Clearing isOpening lets the next book open and lets skip() go on.
// Because books open one at a time, a full set means that the last one is done too.
void CGachaEffectManager::endOpening() {
    effects().setOffTouch();
    isOpening = false;
    const bool isAllOpen = int(opened.size()) == count();
    m_Phase = isAllOpen ? Phase::WAIT_END : Phase::WAIT;
    if (skipButton) skipButton->setActive(!isSkip && !isAllOpen);
}

engine::Routine CGachaEffectManager::skip() {
    isSkip = true;
    skipButton->setActive(false);
    for (int index = 0; index < count(); ++index) {
        // Waits at least once, then for as long as a book is opening. During a reveal isOpening
        // stays true until the player closes it, so the skip stops there by itself.
        do co_await engine::seconds(0.1f);
        while (isOpening);
        // Looked up after the wait, in which this book may have been opened by the player.
        if (opened.contains(index)) continue;
        openBook(index);
        co_await engine::seconds(0.1f);
    }
}

// --- the end ---

void CGachaEffectManager::stopAll() {
    for (int* effect : {&touchId, &introId, &choiceId, &bgId, &backId}) endEffect(*effect);
    for (auto* shown : {&bookIds, &newIds}) {
        for (auto& [index, effect] : *shown) endEffect(effect);
        shown->clear();
    }
    // There are no buttons for a single book, nor when the intro is skipped.
    if (openButtons) openButtons->destroy();
    CResource::I()->endReserveUnloadAsset();
}

void CGachaEffectManager::leave() {
    // Keeps frame() from leaving a second time while the scene changes.
    m_Phase = Phase::WAIT;
    stopAll();
    params_->set("startActiveName", std::string("gacha"));
    params_->set("fromResult", std::string("1"));
    CSceneManager::I()->showScene("main_inner", params_);
}

// --- sounds ---

int CGachaEffectManager::playLater(float delay, std::function<void()> sound) {
    return runAction(
        Vel::Sequence::create({Vel::Wait::create(delay), Vel::Callback::create(this, std::move(sound))}));
}

// Runs as an action even without a delay, so stopAllAction() in skipIntro() also catches the
// intro's sounds that haven't begun.
void CGachaEffectManager::playSE(Audio::SE sound, float delay) {
    playLater(delay, [sound] { CAudio::I()->playSE(sound); });
}
