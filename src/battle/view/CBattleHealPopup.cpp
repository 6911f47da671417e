#include "battle/view/CBattleHealPopup.h"

#include "battle/rules/ToCome.h"

void CBattleHealPopup::buttonYes() {
    toCome();
}

void CBattleHealPopup::buttonNo() {
    toCome();
}

void CBattleHealPopup::start() {
    toCome();
}
