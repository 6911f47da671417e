#include "battle/field/CBattleTileBlink.h"

#include "battle/rules/ToCome.h"

void CBattleTileBlink::StartBlink() {
    toCome();
}

void CBattleTileBlink::StopBlink() {
    toCome();
}
