// A banner for the end of a battle, with a button to go on. Nothing shows it yet: BattleEnd plays an effect.
#pragma once

#include "engine/draw/Image.h"
#include "engine/ui/Button.h"
#include "toolkit/action/Action.h"

class CBattleWinLoseView : public Vel::Action {
public:
    // Before it starts.
    void win() { m_bWin = true; }
    void lose() { m_bWin = false; }

    void ToNextView();

    engine::Ref<engine::Image> bg, text;
    engine::Ref<engine::Button> button;
    engine::SpritePtr winBG, loseBG, winText, loseText;
    void start() override;
    REFLECT(CBattleWinLoseView, bg, text, button, winBG, loseBG, winText, loseText, ToNextView)

private:
    Vel::NodeRef winWord();
    Vel::NodeRef loseWord();

    bool m_bWin = false;
};
