#include "title/CTitleTouchBlink.h"

#include "toolkit/action/Sequence.h"
#include "toolkit/action/Tweens.h"

void CTitleTouchBlink::start() {
    runAction(Vel::Repeat::create(Vel::Sequence::create({
        Vel::FadeTo::create(&object(), 0, 2, Vel::Ease::QUART_OUT),
        Vel::FadeTo::create(&object(), 1, 2, Vel::Ease::QUART_IN),
    })));
}
