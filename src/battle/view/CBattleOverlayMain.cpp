/*
 * Gives access to the arrows below this object, if there are some, and to the mystery button.
 */
#include "battle/view/CBattleOverlayMain.h"

#include "battle/field/CBattleOverlayScroll.h"
#include "engine/ui/Button.h"

CBattleOverlayScroll* CBattleOverlayMain::getScroll() const {
    const engine::Object* const arrows = object().find("Scroll");
    return arrows ? arrows->get<CBattleOverlayScroll>() : nullptr;
}

void CBattleOverlayMain::setMysteryButton(engine::Callback<void()> pressed) {
    auto& click = mystery->get<engine::Button>()->click;
    // Without this the former action would stay, and one press would run both.
    click.clear();
    click.add(this, [pressed = std::move(pressed)] { pressed(); });
}

void CBattleOverlayMain::enableMysteryButton(bool active) {
    mystery->setActive(active);
}
