#include "battle/field/CBattleUnitBase.h"

#include "battle/rules/ToCome.h"

void CBattleUnitBase::init(
    int, const std::string&, const std::string&, const std::string&, TilePos, engine::Vec2) {
    toCome();
}

void CBattleUnitBase::animateToTilePos(TilePos) {
    toCome();
}

void CBattleUnitBase::MoveToAimTappedTile(TilePos) {
    toCome();
}

void CBattleUnitBase::MoveToOptimumForAttackTile(TilePos) {
    toCome();
}

void CBattleUnitBase::MoveToOptimumForSupportTile(TilePos) {
    toCome();
}

void CBattleUnitBase::animateToNearTile() {
    toCome();
}

void CBattleUnitBase::returnToPreMoveTile() {
    toCome();
}

void CBattleUnitBase::returnToPreDecideTile() {
    toCome();
}

void CBattleUnitBase::returnToTile() {
    toCome();
}

void CBattleUnitBase::ActiveTurnStart(bool) {
    toCome();
}

void CBattleUnitBase::ActiveTurnEnd(bool) {
    toCome();
}

void CBattleUnitBase::ifMovedEndTurn(bool) {
    toCome();
}

void CBattleUnitBase::ChangeIdleAnimation() {
    toCome();
}

Vel::NodeRef CBattleUnitBase::getIdleAnimation() {
    toCome();
    return {};
}

void CBattleUnitBase::ApplyReactBuf() {
    toCome();
}

void CBattleUnitBase::changeHPByBuf(int) {
    toCome();
}

void CBattleUnitBase::ContinueHeal() {
    toCome();
}

void CBattleUnitBase::UpdateUnitStatusHUD() {
    toCome();
}

Vel::NodeRef CBattleUnitBase::makeHPAnimation() {
    toCome();
    return {};
}

void CBattleUnitBase::showBaloon(int) {
    toCome();
}

void CBattleUnitBase::hideBaloon() {
    toCome();
}

void CBattleUnitBase::setMysteryCountImage(bool, const UnitSkill*) {
    toCome();
}

void CBattleUnitBase::hideMysteryCountImage() {
    toCome();
}

void CBattleUnitBase::playAnimation(UNIT_ANIMATION) {
    toCome();
}

void CBattleUnitBase::UpdateIsInDisplay() {
    toCome();
}

void CBattleUnitBase::expandColliderSize() {
    toCome();
}

void CBattleUnitBase::resetColliderSize() {
    toCome();
}

void CBattleUnitBase::hideCollider() {
    toCome();
}

void CBattleUnitBase::onSPRTap(engine::Vec2) {
    toCome();
}

void CBattleUnitBase::created() {
    LSPREventer::created();
    toCome();
}

void CBattleUnitBase::start() {
    toCome();
}

void CBattleUnitBase::frame() {
    LSPREventer::frame();
    toCome();
}

void CBattleUnitBase::deadAction() {
    toCome();
}

void CBattleUnitBase::placeOnTile(TilePos) {
    toCome();
}
