// Gems bring the player's side back to life, after a loss or in the player's turn.
#pragma once

class CBattleInnerManager;

class ContinueHeal {
public:
    explicit ContinueHeal(CBattleInnerManager& battle) : battle(battle) {}

    bool m_bLoseContinue = false; // the offer that follows a loss is open

    void showContinueHealPopup();
    void doContinueHealButton();
    void cancelContinueHealButton(); // after a loss the battle ends
    int getContinueCount() const;

private:
    void _doContinueHeal();
    void showShopPopupTemplate();

    CBattleInnerManager& battle;
};
