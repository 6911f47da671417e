// Fades its picture out and in, without end.
#pragma once

#include "toolkit/action/Action.h"

class CTitleTouchBlink : public Vel::Action {
public:
    void start() override;
    REFLECT(CTitleTouchBlink)
};
