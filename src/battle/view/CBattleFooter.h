// The battle's own footer: its buttons, the time left, turn and treasures, and the gauge of the all-mystery.
#pragma once

#include "engine/Newest.h"
#include "engine/text/Lettering.h"
#include "engine/ui/Button.h"
#include "toolkit/action/Action.h"

class CBattleTeam;
struct CTSkillData;

class CBattleFooter : public Vel::Action {
public:
    // The running battle's; none outside of one.
    static CBattleFooter* I() { return engine::Newest<CBattleFooter>::get(); }

    void setUserTeam(CBattleTeam* team) { userTeam = team; }

    void EnableMenuButton(bool on);
    void EnableTurnEndButton(bool on);
    void enableAutoButton(bool on);
    void enableChangeFormationButton(bool on);
    void enableDangerAreaButton(bool on);
    void changeButtonAutoOn(bool isAuto); // hidden during auto play
    void setAllMysteryButtonEnable(bool enable);

    void setTurnCount(int count);
    void setTreasureCount(int count);
    void setTimer(float now, float max);
    void resetAllMysteryGauge();
    Vel::NodeRef changeAllmysteryCount(); // a node in which the gauge runs to where it belongs

    // --- its buttons ---

    void showOption();
    void showTurnEnd();
    void buttonUnitDetail();
    void buttonDangerArea();
    void buttonChengeFormation();
    void buttonAutoOn();
    void DoAllMystery();

    engine::Ref<engine::Object> buttonMenu, buttonTurnEnd, buttonDanger, buttonChangeUnit, buttonParty,
        buttonAuto;
    engine::Ref<engine::Object> timer;
    engine::Ref<engine::Lettering> timerText, turnCount, treasureCount;
    engine::Ref<engine::Object> allMysteryButton, disableAllMysteryButton;

    void created() override;
    REFLECT(CBattleFooter, buttonMenu, buttonTurnEnd, buttonDanger, buttonChangeUnit, buttonParty, buttonAuto,
        timer, timerText, turnCount, treasureCount, allMysteryButton, disableAllMysteryButton, showOption,
        showTurnEnd, buttonUnitDetail, buttonDangerArea, buttonChengeFormation, buttonAutoOn, DoAllMystery)

private:
    const CTSkillData* allMystery() const; // the leader's; none without one
    float allMysteryRate() const;          // how full its gauge is

    CBattleTeam* userTeam = nullptr;
};
