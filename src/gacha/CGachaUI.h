// What the gacha screen shows: the list of gachas, with two pages about the law at its end.
#pragma once

#include "engine/Component.h"
#include "shell/overlay/Panel.h"

// It stays hidden until its list is filled.
inline constexpr Panel GetGachaPageUI{"gacha/screen", Panel::MAIN, Panel::INACTIVE, {0, 60}};

class CGachaUI : public engine::Component {
public:
    void ShowCommercial();
    void ShowSettlement();

    REFLECT(CGachaUI, ShowCommercial, ShowSettlement)
};
