/*
 * The handlers of the option menu, the deck check and the recommend button, each passing straight
 * to toCome().
 */
#include "battle/BattleMenu.h"

#include "battle/rules/ToCome.h"

void BattleMenu::showOptionMenu() {
    toCome();
}

void BattleMenu::optionButtonClose() {
    toCome();
}

void BattleMenu::optionButtonGiveUp() {
    toCome();
}

void BattleMenu::showDeckCheck() {
    toCome();
}

void BattleMenu::hideDeckCheck() {
    toCome();
}

void BattleMenu::buttonRecommend() {
    toCome();
}
