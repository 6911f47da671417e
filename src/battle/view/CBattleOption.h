// The in-battle menu.
#pragma once

#include "engine/text/Lettering.h"
#include "toolkit/action/Action.h"

#include <string>

// Its buttons call CBattleInnerManager directly, so it can only be used while a battle runs.
class CBattleOption : public Vel::Action {
public:
    void setMapData(const std::string& title, const std::string& info, const std::string& win_condition,
        const std::string& lose_condition, int turn);

    void closeButton();
    void giveupButton();
    void AutoButton();
    void DeckCheckButton();

    // setMapData() writes to all five, so they must be filled in before it is called.
    engine::Ref<engine::Lettering> Title, Info, Turn, Win, Lose;
    REFLECT(
        CBattleOption, Title, Info, Turn, Win, Lose, closeButton, giveupButton, AutoButton, DeckCheckButton)
};
