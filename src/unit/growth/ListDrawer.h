// The list on a screen of growth: it waits below with its handle in sight, and comes up when that is tapped.
// Stands beside the PickListPanel.
#pragma once

#include "toolkit/action/Action.h"

class ListDrawer : public Vel::Action {
public:
    void buttonList(); // up, or down, which ends the search

    float way = 0; // from up to down

    void created() override;
    REFLECT(ListDrawer, way, buttonList)

private:
    engine::Object& panel() const;

    float up_ = 0;
    bool isUp_ = false;
};
