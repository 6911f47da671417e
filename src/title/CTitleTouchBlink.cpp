/*
 * Repeats a sequence of two equally long fades, down to nothing and back.
 */
#include "title/CTitleTouchBlink.h"

#include "toolkit/Paint.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Tweens.h"

void CTitleTouchBlink::start() {
    // Read before the first fade, so a picture of alpha 0.8 returns to 0.8.
    const float shown = Vel::Paint(&object(), {Vel::Paint::GRAPHIC}).color().a;
    runAction(Vel::Repeat::create(Vel::Sequence::create({
        Vel::FadeTo::create(&object(), 0, 2, Vel::Ease::QUART_OUT),
        Vel::FadeTo::create(&object(), shown, 2, Vel::Ease::QUART_IN),
    })));
}
