// Plays one action at a time: an Exchange with its pictures. The rules are worked out at once, then shown in
// one of three ways; the callback comes when all of it is over.
#pragma once

#include "battle/rules/Exchange.h"
#include "battle/view/attack/CBattlerData.h"
#include "battle/view/attack/CloseUp.h"
#include "toolkit/action/Action.h"

#include <optional>

class CBattleTeam;
class CBattleUnitBase;

class CBattleController : public Vel::Action, public Exchange {
public:
    using CBattlerData = ::CBattlerData;

    enum class PHASE {
        NONE,
        WAIT,
        WAIT_UNIT_ANIMATION,
        START,
        CALC_DAMAGE,
        IN_BG,
        ATTACK,
        ENDING,
        OUT_BG,
        SIMPLE_ATTACK,
        SIMPLE_ENDING,
        NO_EFFECT_START,
        NO_EFFECT_END,
        CHECK_LEVEL_UP
    };

    // The callback comes exactly once, and before this returns when the action is refused.
    void IntoSkillActionBattle(const CTSkillData* useSkill, Combatant& attack,
        std::vector<Combatant*> defence, TilePos targetTile, bool forceSimple,
        engine::Callback<void()> callback);
    void setTeam(CBattleTeam* attack, CBattleTeam* defence);

    bool isIdle() const { return m_ePhase == PHASE::NONE; }

    // The fighters as they are shown; none between actions.
    std::optional<CBattlerData> m_Attacker, m_Defencer;

    engine::Ref<CloseUp> closeUp; // the stage of this scene

    void frame() override;
    REFLECT(CBattleController, closeUp)

protected:
    void swapped() override;

private:
    std::vector<CBattleUnitBase*> unitsInvolved() const;

    void PhaseForWaitUnitAnimation();
    void PhaseForStart();
    void PhaseForCalcDamage();
    // Whether the player wants such skills to be shown as scenes.
    static bool isShown(SKILL_TYPE type);
    // On the status panel: what both would do to each other, and how their hit points run.
    void showForecast();
    void showHitPoints();

    // Runs the nodes, and then goes on with that phase.
    void playThen(std::vector<Vel::NodeRef> nodes, PHASE next);

    // The end of an attack in each presentation: another attack, or the end of the exchange.
    void endAttack(PHASE nextAttack, PHASE over);
    void PhaseForOutBG();
    void updateUnits(); // what the map shows of them
    void leave();
    void PhaseForCheckLevelUp();

    PHASE m_ePhase = PHASE::NONE;
    bool m_bSimpleBattle = false; // as a close-up, and not as a SimpleAttack, whatever the name says
    CBattleTeam *attackTeam = nullptr, *defenceTeam = nullptr;
    engine::Callback<void()> m_CallbackAction;
};
