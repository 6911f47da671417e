// Gems bring the player's side back to life, after a loss or in the player's turn. The battle stands still
// from the offer until it is declined or paid.
#pragma once

class CBattleInnerManager;

class ContinueHeal {
public:
    explicit ContinueHeal(CBattleInnerManager& battle) : battle(battle) {}

    bool m_bLoseContinue = false; // the offer follows a loss

    void showContinueHealPopup();
    void doContinueHealButton();
    void cancelContinueHealButton(); // after a loss the battle ends
    int getContinueCount() const;
    // For a battle that is brought back: a heal was paid for, but the app was closed before it heard so. The
    // player gets it now, and begins a turn anew.
    void makeUpFor(int continues);

private:
    void answered(int result);
    void _doContinueHeal();
    void healAll();
    void healFailed();
    void offerShop();
    void showShopPopupTemplate();

    CBattleInnerManager& battle;
};
