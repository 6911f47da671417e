// Two fighters face to face, with what they would do to each other, and the name of a skill that slides over
// them. Nothing shows it yet: the game has CCardStatusView for this.
#pragma once

#include "engine/draw/Image.h"
#include "toolkit/action/Action.h"

class Combatant;
struct CBattlerData;

class CSingleBattleHeader : public Vel::Action {
public:
    // Follows the fighters of an action, until it is given none.
    void UpdateCharaStatus(CBattlerData* left, CBattlerData* right);
    // The left one would strike the right one, or support it.
    void UpdateCharaStatusPredict(const Combatant& left, const Combatant& right, bool support);

    // Nodes in which the skill's name comes from its owner's side, and leaves by the other.
    Vel::NodeRef showSkillNameAnimation(const std::string& text, bool left);
    Vel::NodeRef hideSkillNameAnimation(const std::string& text, bool left);

    engine::Ref<engine::Object> RightCharaStatus, LeftCharaStatus, skillName;
    engine::Ref<engine::Image> chara1Face, chara2Face; // left and right

    void frame() override;
    REFLECT(CSingleBattleHeader, RightCharaStatus, LeftCharaStatus, skillName, chara1Face, chara2Face)

private:
    struct Side {
        engine::Object& view;
        engine::Image& face;
    };
    // Its hit points before and after.
    struct Change {
        int before, after;
    };

    Side left() const { return {*LeftCharaStatus, *chara1Face}; }
    Side right() const { return {*RightCharaStatus, *chara2Face}; }

    static void UpdateStatus(Side side, const CBattlerData* fighter);
    static Change predictSupport(
        const engine::Object& view, const Combatant& unit, const Combatant* supporter);
    static Change predictAttack(
        const engine::Object& view, const Combatant& unit, const Combatant& opponent, bool isAttacker);

    CBattlerData *leftBattler = nullptr, *rightBattler = nullptr;
};
