#include "battle/view/CBattleOverlayMain.h"

#include "battle/rules/ToCome.h"

CBattleOverlayScroll* CBattleOverlayMain::getScroll() const {
    toCome();
    return {};
}

void CBattleOverlayMain::setMysteryButton(engine::Callback<void()>) {
    toCome();
}

void CBattleOverlayMain::enableMysteryButton(bool) {
    toCome();
}
