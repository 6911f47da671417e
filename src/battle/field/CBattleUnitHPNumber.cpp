/*
 * Spreads a number over digit sprites, ones first, and keeps it in m_NowNum, from which
 * AnimationTo() starts its count.
 */
#include "battle/field/CBattleUnitHPNumber.h"

#include "toolkit/action/Tweens.h"

#include <algorithm>

void CBattleUnitHPNumber::setNumber(int number) {
    m_NowNum = number = std::max(number, 0); // there are no digits for less
    float x = 0;
    const float onesWidth = num[size_t(number % 10)]->pixels().x;
    for (size_t place = 0; place < NumSpr.size(); ++place, number /= 10) {
        // The ones place shows even a 0, higher places only while something is left: 70 in three
        // places gives 0, 7 and an empty one.
        const bool isShown = place == 0 || number > 0;
        const engine::SpritePtr digit = isShown ? num[size_t(number % 10)] : nullptr;
        NumSpr[place]->sprite = digit;
        if (!digit || place == 0) continue;
        x -= (digit->pixels().x + onesWidth) / 2 / 100;
        engine::Object& object = NumSpr[place]->object();
        object.setPosition({x, object.position().y, object.position().z});
    }
}

Vel::NodeRef CBattleUnitHPNumber::AnimationTo(int number, float seconds) {
    return Vel::NumberToUnitHP::create(&object(), m_NowNum, number, seconds);
}
