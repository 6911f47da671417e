// The panel of the quest menu, which holds its lists.
#pragma once

#include "shell/overlay/Panel.h"
#include "toolkit/action/Action.h"

inline constexpr Panel GetQuestMenu{"quest/menu"};

class CQuestMenuUI : public Vel::Action {
public:
    // The parent of every list.
    engine::Object* getListContainer() const { return object().find("Menu/Main"); }
    void ShowQuestMenu(); // it slides in
    void HideQuestMenu();
    // Binds the two fixed buttons that a menu may have: to the quest map, and to the arena's rivals.
    void setCallbackToMenu();

    REFLECT(CQuestMenuUI, setCallbackToMenu)
};
