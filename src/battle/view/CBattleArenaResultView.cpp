/*
 * The four methods hand over to toCome() without reading their arguments; start() runs the base
 * class's start() first.
 */
#include "battle/view/CBattleArenaResultView.h"

#include "battle/rules/ToCome.h"

void CBattleArenaResultView::storeOldData(const std::string&) {
    toCome();
}

void CBattleArenaResultView::setData(Vel::DataRef, const std::vector<Combatant*>&) {
    toCome();
}

void CBattleArenaResultView::EndBattleResult() {
    toCome();
}

void CBattleArenaResultView::start() {
    Action::start();
    toCome();
}
