#include "battle/field/CBattleMapchipEffectLayer.h"

#include "battle/rules/ToCome.h"

void CBattleMapchipEffectLayer::init(engine::TexturePtr) {
    toCome();
}

void CBattleMapchipEffectLayer::frame() {
    toCome();
}
