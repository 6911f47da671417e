// The first page of the deck screen: which decks to edit.
#pragma once

#include "engine/Component.h"
#include "shell/overlay/Panel.h"

#include <string>

inline constexpr Panel GetDeckMenuObject{"deck/menu"};

class CDeckMenuUI : public engine::Component {
public:
    void ShowDeckMenu(); // it slides in
    void SelectDeckMenu(const std::string& name);

    REFLECT(CDeckMenuUI, SelectDeckMenu)
};
