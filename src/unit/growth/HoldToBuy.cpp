/*
 * Runs the purchase of levels while a button is held. The button calls Step again and again; the
 * first call begins the hold, and later ones start a new filling only when the last one has
 * completed. A filling that can be paid ends in complete, which has the screen add the level and
 * then announces it. Finish tidies up and either has the screen send what was bought or writes the
 * true balance back. All figures are asked anew from the IHeldGrowth at each step, so none are
 * kept here but the level at the start.
 */
#include "unit/growth/HoldToBuy.h"

#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/Texture.h"
#include "engine/text/Lettering.h"
#include "shell/dialogs/Confirm.h"
#include "shell/effects/CEffectManager.h"
#include "toolkit/Format.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

#include <algorithm>

namespace {

constexpr float SLIDE_SECONDS = 0.3f;
constexpr float DIGIT_WIDTH = 78;
constexpr const char* PLACES[]{"ones", "tens", "hundreds"};

// In world units, in front of the screens.
constexpr engine::Vec3 FEED_PLACE{3.75f, 6.67f, 10}, BURST_PLACE{3.75f, 6.67f, 11};
constexpr int EFFECT_LAYER = 5, FEED_FROM = 15, FEED_TO = 40;

// Three levels take their time, three go faster, and all others race.
float stepSeconds(int boughtLevels) {
    // The division is between whole numbers: 0 to 2 levels bought give 0.4 s, 3 to 5 give 0.2 s,
    // and from 6 on the lower bound of 0.1 s holds.
    return std::max(0.1f, 0.4f - 0.2f * float(boughtLevels / 3));
}

} // namespace

// Remembers where both parts rest before anything slides, as Finish has to bring them back there.
void HoldToBuy::created() {
    statusPlace_ = status->position().x;
    picturePlace_ = picture->position().x;
}

void HoldToBuy::slide(float statusTo, float pictureTo) {
    for (const auto& [part, x] : {std::pair(status, statusTo), {picture, pictureTo}})
        runAction(Vel::MoveTo::create(part, {x, part->position().y}, SLIDE_SECONDS));
}

// --- while it is held ---

void HoldToBuy::Step() {
    const auto now = raised().growth();
    if (!now) return;
    // Tested before begin, so a press on something already at its maximum starts no ring and no
    // effect.
    if (now->level >= now->maxLevel) return stopAtMaximum(now->isUnsent);
    Mask->setActive(true);
    if (!isHeld_)
        begin(now->level);
    else if (!isStepDone_)
        return;
    // Reset before the filling starts; until complete sets it again, further calls of Step return
    // early. A filling that can't be paid has no complete, so it stays where it ended until the
    // release.
    isStepDone_ = false;
    fill(*now);
}

void HoldToBuy::begin(int level) {
    isHeld_ = true;
    startLevel_ = level;
    slide(-engine::Canvas::slideWay(), 0);
    CEffectManager& effects = *CEffectManager::I();
    effect_ = effects.showEffect("effect/lvup", "lvup", EFFECT_LAYER, FEED_PLACE, 0);
    effects.setFrameLoop(effect_, FEED_FROM, FEED_TO);
    // Asked for now, or each number would be missing in its first frame.
    for (const engine::SpritePtr& digit : LevelImages) digit->texture->onCard();
}

// What was bought up to here is sent at once, though the finger may still be down.
void HoldToBuy::stopAtMaximum(bool isUnsent) {
    button->abortContinousPress(isUnsent);
    // The notice is for a press that could buy nothing. When levels of this hold are still unsent,
    // reaching the maximum is no surprise and goes without it.
    if (!isUnsent) notice("Notice", "最大レベルです");
}

void HoldToBuy::fill(const IHeldGrowth::Growth& now) {
    const bool isPaid = now.balance >= now.price;
    const float missing = 1 - now.progress;
    // When the balance is too small, the ring stops at the share it could pay for. With progress
    // 0.5, price 200 and balance 50 it ends at 0.5 + 0.5 * 50 / 200 = 0.625.
    const float end = isPaid ? 1 : now.progress + missing * float(now.balance) / float(now.price);
    const float seconds = stepSeconds(now.level - startLevel_);

    stopAction(step_);
    ring->setActive(true);
    step_ = runAction(
        Vel::Sequence::create({Vel::FillTo::create(ReinforceEffectImage, now.progress, end, seconds),
            isPaid ? Vel::Callback::create(this, [this, price = now.price] { complete(price); }) : nullptr}));
    // Only the text counts down here; the balance itself changes in buyLevel, once the ring is
    // full.
    countBalance(now.balance, isPaid ? now.balance - now.price : 0, seconds);
}

void HoldToBuy::complete(int price) {
    // Has to come before announce, which reads the level from growth and would otherwise show the
    // old one.
    raised().buyLevel(price);
    isStepDone_ = true;
    if (!burst_) // the fastest levels share one, or all would flicker
        burst_ = CEffectManager::I()->shotEffect("effect/lvup", "lvup2", BURST_PLACE, {1, 1, 1}, 0,
            then([this](int) { burst_ = 0; }), EFFECT_LAYER);
    announce(raised().growth()->level);
}

// The number drops in, and goes.
void HoldToBuy::announce(int level) {
    // Made inactive, so that the digits can be set and placed unseen; it is switched on after the
    // short wait below.
    engine::Object* const number = LevelUpTemplate.make(&object(), {}, false);
    const int digits = int(std::to_string(level).size());
    // Goes from the last digit to the first, dividing by ten each time: 120 gives 0 for "ones", 2
    // for "tens" and 1 for "hundreds". Places that the number doesn't need are left as the
    // template has them.
    for (int place = 0; place < digits && place < int(std::size(PLACES)); ++place, level /= 10) {
        engine::Object& digit = *number->find(PLACES[place]);
        digit.get<engine::Image>()->sprite = LevelImages[size_t(level % 10)];
        // Centres the digits that are there: two stand at 39 and -39, three at 78, 0 and -78, the
        // ones on the right.
        digit.setPosition({DIGIT_WIDTH * (float(digits - 1) / 2 - float(place)), digit.position().y});
        digit.setActive(true);
    }
    const engine::Ref<engine::Object> shown = number;
    runAction(Vel::Sequence::create({Vel::Wait::create(0.2f),
        Vel::Callback::create(this,
            [this, shown] {
                // A number lives for about 0.66 s, but the fastest levels take 0.1 s, so the one
                // before may still be there and has to make way.
                if (number_) number_->destroy();
                number_ = shown;
                raised().playLevelSound();
                shown->setActive(true);
            }),
        Vel::MoveTo::create(shown, {0, 50}, 0.3f, Vel::Ease::BOUNCE_OUT), Vel::Wait::create(0.16f),
        Vel::Callback::create(this, [shown] {
            // A later number may have destroyed this one already.
            if (shown) shown->destroy();
        })}));
}

// --- its end ---

void HoldToBuy::Finish() {
    // Stops the filling first, so that a level only partly filled at the release is not bought any
    // more.
    clear();
    slide(statusPlace_, picturePlace_);
    const auto now = raised().growth();
    if (now && now->isUnsent)
        raised().sendGrowth();
    else
        showBalance();
}

void HoldToBuy::clear() {
    // Also runs while things are being torn down, when the effect manager or the ring may be gone
    // already.
    if (CEffectManager* const effects = CEffectManager::I()) effects->hideEffect(effect_, false);
    isHeld_ = isStepDone_ = false;
    stopAction(step_);
    if (!ring) return; // the screen goes as a whole
    ReinforceEffectImage->get<engine::Image>()->amount = 0;
    ring->setActive(false);
    Mask->setActive(false);
}

void HoldToBuy::hidden() {
    if (isHeld_) clear();
}

// --- the balance ---

void HoldToBuy::showBalance() {
    stopAction(count_);
    if (const auto now = raised().growth())
        amount->get<engine::Lettering>()->text = Vel::grouped(now->balance);
}

void HoldToBuy::countBalance(int before, int after, float seconds) {
    stopAction(count_);
    count_ = runAction(Vel::NumberTo::create(amount, before, after, seconds, "#,0"));
}
