// The buttons of the footer and of the in-battle menu that do more than open a view of their own.
#pragma once

class CBattleInnerManager;

class BattleMenu {
public:
    explicit BattleMenu(CBattleInnerManager& battle) : battle(battle) {}

    void showOptionMenu();
    void optionButtonClose();
    void optionButtonGiveUp(); // ends the battle, whatever is running

    void showDeckCheck();
    void hideDeckCheck();

    // Auto play on or off. It begins when the player's turn is idle.
    void buttonRecommend();

private:
    CBattleInnerManager& battle;
};
