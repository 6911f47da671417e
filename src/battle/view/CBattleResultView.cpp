/*
 * Each step of the result, from the old player data to the end, goes straight to toCome(). No
 * argument is read or stored here.
 */
#include "battle/view/CBattleResultView.h"

#include "battle/rules/ToCome.h"

void CBattleResultView::setOldPlayerData() {
    toCome();
}

void CBattleResultView::setData(CBattleResultData, std::vector<Combatant*>) {
    toCome();
}

void CBattleResultView::ShowResult(const std::string&, const std::string&, bool, bool, bool, int) {
    toCome();
}

void CBattleResultView::startAnim(engine::Callback<void()>) {
    toCome();
}

void CBattleResultView::EndBattleResult() {
    toCome();
}
