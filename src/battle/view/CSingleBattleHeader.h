// Two fighters face to face, with what they would do to each other.
#pragma once

#include "battle/view/CBattlerData.h"
#include "toolkit/action/Action.h"

class CSingleBattleHeader : public Vel::Action {
public:
    void UpdateCharaStatus(CBattlerData* left, CBattlerData* right);
    void UpdateCharaStatusPredict(Combatant& left, Combatant& right, bool support);
    // Nodes in which the skill's name comes from its owner's side, and leaves by the other.
    Vel::NodeRef showSkillNameAnimation(const std::string& text, bool left);
    Vel::NodeRef hideSkillNameAnimation(const std::string& text, bool left);

    engine::Ref<engine::Object> RightCharaStatus, LeftCharaStatus, chara1Face, chara2Face, skillName;
    void frame() override;
    REFLECT(CSingleBattleHeader, RightCharaStatus, LeftCharaStatus, chara1Face, chara2Face, skillName)

private:
    CBattlerData *leftBattler = nullptr, *rightBattler = nullptr;
};
