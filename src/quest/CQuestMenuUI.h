// The panel of the quest menu, which holds its lists.
#pragma once

#include "toolkit/action/Action.h"

class CQuestMenuUI : public Vel::Action {
public:
    // The parent of every list.
    engine::Object* getListContainer() const { return object().find("Menu/Main"); }
    void ShowQuestMenu(); // it slides in
    void HideQuestMenu();

    REFLECT(CQuestMenuUI)
};
