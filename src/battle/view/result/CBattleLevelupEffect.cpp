/*
 * Moves its object up by 50 while fading it out over 0.3 s, and destroys it only after both have
 * ended.
 */
#include "battle/view/result/CBattleLevelupEffect.h"

#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

void CBattleLevelupEffect::start() {
    runAction(Vel::Sequence::create({
        Vel::Spawn::create(
            {Vel::MoveBy::create(&object(), {0, 50, 0}, 0.3f), Vel::FadeTo::create(&object(), 0, 0.3f)}),
        Vel::Callback::create(this, [this] { object().destroy(); }),
    }));
}
