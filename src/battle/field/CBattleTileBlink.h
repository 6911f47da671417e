#pragma once

#include "toolkit/action/Action.h"

// Lets an object blink. No scene of the game uses it yet.
class CBattleTileBlink : public Vel::Action {
public:
    void StartBlink();
    void StopBlink(); // it stays as faint as it is

    bool blinking = false;
    REFLECT(CBattleTileBlink)
};
