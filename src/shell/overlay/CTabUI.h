// A row of tab buttons over pages that lie side by side. Choosing a tab raises it and slides all pages.
// No scene of the game uses it yet.
#pragma once

#include "toolkit/action/Action.h"

class CTabUI : public Vel::Action {
public:
    void initializeTab(); // shows the first page
    void SwitchBookmark(int index);
    int getCurrentIndex() const { return current_; }

    float TabPositionOn = 0, TabPositionOff = 0;                // how high a tab button stands
    std::vector<engine::Ref<engine::Object>> TabList, MenuList; // the buttons and their pages
    float screenWidth = 1334;                                   // from one page to the next

    void start() override;

    REFLECT(CTabUI, TabPositionOn, TabPositionOff, TabList, MenuList, screenWidth, SwitchBookmark)

private:
    int current_ = 0;
};
