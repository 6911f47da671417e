/*
 * Both methods hand over to toCome(), start() after the base class's start().
 */
#include "battle/view/CBattleWinLoseView.h"

#include "battle/rules/ToCome.h"

void CBattleWinLoseView::ToNextView() {
    toCome();
}

void CBattleWinLoseView::start() {
    Action::start();
    toCome();
}
