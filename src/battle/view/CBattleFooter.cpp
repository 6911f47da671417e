#include "battle/view/CBattleFooter.h"

#include "battle/rules/ToCome.h"

namespace {
engine::Ref<CBattleFooter> runningFooter;
}

CBattleFooter* CBattleFooter::I() {
    return runningFooter.get();
}

void CBattleFooter::created() {
    runningFooter = this;
}

void CBattleFooter::EnableMenuButton(bool) {
    toCome();
}

void CBattleFooter::EnableTurnEndButton(bool) {
    toCome();
}

void CBattleFooter::enableAutoButton(bool) {
    toCome();
}

void CBattleFooter::enableChangeFormationButton(bool) {
    toCome();
}

void CBattleFooter::enableDangerAreaButton(bool) {
    toCome();
}

void CBattleFooter::changeButtonAutoOn(bool) {
    toCome();
}

void CBattleFooter::setAllMysteryButtonEnable(bool) {
    toCome();
}

void CBattleFooter::setTurnCount(int) {
    toCome();
}

void CBattleFooter::setTreasureCount(int) {
    toCome();
}

void CBattleFooter::setTimer(float, float) {
    toCome();
}

void CBattleFooter::resetAllMysteryGauge() {
    toCome();
}

Vel::NodeRef CBattleFooter::changeAllmysteryCount() {
    toCome();
    return {};
}

void CBattleFooter::showOption() {
    toCome();
}

void CBattleFooter::showTurnEnd() {
    toCome();
}

void CBattleFooter::buttonUnitDetail() {
    toCome();
}

void CBattleFooter::buttonDangerArea() {
    toCome();
}

void CBattleFooter::buttonChengeFormation() {
    toCome();
}

void CBattleFooter::buttonAutoOn() {
    toCome();
}

void CBattleFooter::DoAllMystery() {
    toCome();
}
