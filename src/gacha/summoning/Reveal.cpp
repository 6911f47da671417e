// What is new steps out of its book, as large as the screen.
#include "data/Unit.h"
#include "engine/draw/CardCopy.h"
#include "gacha/DrawnThing.h"
#include "gacha/summoning/CGachaEffectManager.h"
#include "net/CResource.h"
#include "shell/effects/CAudio.h"
#include "toolkit/Log.h"

using engine::Texture;
using engine::Vec3;

namespace {

// Nearer than everything else: the nearest book has z -6 and its mark -7.
constexpr Vec3 REVEAL{3.75f, 6.67f, -8};

} // namespace

engine::Routine CGachaEffectManager::showNew(int index) {
    // Takes away the tap that openBook() set. Otherwise it could end the opening while the picture
    // is still being composed. The touch comes back once the reveal shows.
    CEffectManager::I()->setOffTouch();
    const CTGachaResult& drawn = gotList[size_t(index)];
    if (const CTCharacter* unit = unitIn(drawn))
        voiceId_ = playLater(1, [family = unit->cId2] { CAudio::I()->playVoice(family, "101"); });

    const engine::TexturePtr picture = pictureOf(drawn);
    // A missing picture is only logged; the reveal still runs, so the opening comes to its end.
    if (!picture) Vel::C::LOG("texture null:" + std::to_string(drawn.type) + "," + drawn.contentId);
    engine::Routine composing = composeReveal(picture);
    co_await composing;

    // Made before the books are hidden, so the mark is hidden with them and comes back with them.
    showNewMark(index);
    showBooks(false);
    CEffectManager& effects = *CEffectManager::I();
    revealId_ = effects.showEffect(animation("05_gacha_emission"), REVEAL, revealOf(drawn));
    effects.setSwapImage(revealId_, {{1, mainTexture}});
    effects.setFrameLoop(revealId_, 130, 190);
    effects.setOnTouch(then([this, index] { closeReveal(index); }));
}

// The words below, the picture above.
engine::Routine CGachaEffectManager::composeReveal(engine::TexturePtr picture) {
    constexpr int size = 2048;
    mainTexture = Texture::createTarget(size, size);
    if (!picture) co_return;
    const engine::TexturePtr words = CResource::I()->GetGachaMainTexture();
    // Each part starts at its own height in the 2048 square: the words at 0, the picture at 1024.
    // A part that is missing leaves its half unwritten.
    for (const auto& [part, y] : {std::pair(words, 0), std::pair(picture, size / 2)}) {
        if (!part) continue;
        engine::Routine waiting = engine::CardCopy::untilReady(part);
        co_await waiting;
        mainTexture->write(0, y, *part);
    }
}

void CGachaEffectManager::closeReveal(int index) {
    // Calls off a voice that is still waiting; stopVoice() ends one that already speaks.
    stopAction(voiceId_);
    CAudio::I()->stopVoice(false);
    CEffectManager::I()->hideEffect(revealId_, false);
    mainTexture = nullptr;
    showBooks(true);
    holdOpen(index);
    // Comes last, because it frees the next book to open, and a running skip() may then go on.
    endOpening();
}

void CGachaEffectManager::showNewMark(int index) {
    const Vec3 place = placeOf(index) + Vec3{isSingle() ? 0.1f : 0.3f, 0, -1}; // before the book
    newIds[index] = CEffectManager::I()->showEffect(animation("06_new"), 0, place, 0);
    enlargeSingle(newIds[index]);
}

void CGachaEffectManager::showBooks(bool isShown) {
    for (const auto* effects : {&bookIds, &newIds})
        for (const auto& [index, effect] : *effects)
            if (engine::Object* shown = CEffectManager::I()->getEffectObject(effect))
                shown->setActive(isShown);
}
