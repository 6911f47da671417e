/*
 * The two buttons and start() all lead to toCome() and keep no state.
 */
#include "battle/view/CBattleDeckCheckController.h"

#include "battle/rules/ToCome.h"

void CBattleDeckCheckController::buttonHeal() {
    toCome();
}

void CBattleDeckCheckController::buttonClose() {
    toCome();
}

void CBattleDeckCheckController::start() {
    toCome();
}
