/*
 * Fades the object out and in again, half a second each way, in a repeated sequence. The flag
 * keeps a second StartBlink from adding another sequence.
 */
#include "battle/field/CBattleTileBlink.h"

#include "toolkit/action/Sequence.h"
#include "toolkit/action/Tweens.h"

void CBattleTileBlink::StartBlink() {
    if (std::exchange(blinking, true)) return;
    runAction(Vel::Repeat::create(Vel::Sequence::create({
        Vel::FadeTo::create(&object(), 0, 0.5f),
        Vel::FadeTo::create(&object(), 1, 0.5f),
    })));
}

void CBattleTileBlink::StopBlink() {
    stopAllAction();
    blinking = false;
}
