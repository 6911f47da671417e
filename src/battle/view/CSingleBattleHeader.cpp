#include "battle/view/CSingleBattleHeader.h"

#include "battle/rules/ToCome.h"

void CSingleBattleHeader::UpdateCharaStatus(CBattlerData*, CBattlerData*) {
    toCome();
}

void CSingleBattleHeader::UpdateCharaStatusPredict(Combatant&, Combatant&, bool) {
    toCome();
}

Vel::NodeRef CSingleBattleHeader::showSkillNameAnimation(const std::string&, bool) {
    toCome();
    return {};
}

Vel::NodeRef CSingleBattleHeader::hideSkillNameAnimation(const std::string&, bool) {
    toCome();
    return {};
}

void CSingleBattleHeader::frame() {
    Action::frame();
    toCome();
}
