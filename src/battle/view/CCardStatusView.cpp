#include "battle/view/CCardStatusView.h"

#include "battle/rules/ToCome.h"

void CCardStatusView::ChangeStatusSingle(CBattleTeam*, Combatant*) {
    toCome();
}

void CCardStatusView::ChangeStatusDouble(
    CBattleTeam*, Combatant*, Combatant*, bool, bool, const CTSkillData*, const CTSkillData*) {
    toCome();
}

void CCardStatusView::UpdateCharaStatus(CBattlerData*, CBattlerData*) {
    toCome();
}

void CCardStatusView::calcUpdateSkillEffect() {
    toCome();
}

void CCardStatusView::ResetStatus() {
    toCome();
}

void CCardStatusView::FirstQuestInfo() {
    toCome();
}

void CCardStatusView::ChangeStatus(const CSaveCard*) {
    toCome();
}

void CCardStatusView::ChangeStatus(const CSaveEquip*) {
    toCome();
}

void CCardStatusView::forgetBattle() {
    toCome();
}

void CCardStatusView::showSkillInfo(const CTSkillData*) {
    toCome();
}

void CCardStatusView::hideSkillInfo() {
    toCome();
}

void CCardStatusView::buttonMystery() {
    toCome();
}

void CCardStatusView::shown() {
    Action::shown();
    toCome();
}

void CCardStatusView::frame() {
    Action::frame();
    toCome();
}
