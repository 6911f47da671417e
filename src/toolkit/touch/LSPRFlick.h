// An object of the world that can be flicked, with one quick stroke: only the movement within a tick counts.
#pragma once

#include "toolkit/touch/Flick.h"
#include "toolkit/touch/LSPREventer.h"
#include "toolkit/touch/TickWay.h"

class LSPRFlick : public LSPREventer {
public:
    using FLICK = ::FLICK;

    bool IsActive = true;
    engine::Event<FLICK> onFlick;

    void onSPRDown(engine::Vec2) override { m_bFlickCheck = true; }
    void onSPRUp(engine::Vec2) override { m_bFlickCheck = false; }
    void onSPRMove(engine::Vec2 position, engine::Vec2 move) override;

    REFLECT(LSPRFlick, IsActive, onFlick)

private:
    bool m_bFlickCheck = false; // one flick for each press
    TickWay way_;
};
