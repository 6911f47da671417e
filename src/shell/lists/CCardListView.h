// The grids of units, equipment and other things that the player owns: five in a row. The owner brings them
// sorted and filtered.
#pragma once

#include "shell/lists/PooledList.h"

class CCardListView : public PooledList {
public:
    CCardListView()
        : PooledList(
              {.columns = 5, .firstColumn = -268, .columnStep = 135, .margin = 10, .returnsHome = false}) {}

    void UpdateContent() { m_bChangedTransform = true; }
    // The same over some frames, one for each node, and then a call. For a list that is hidden or filled anew
    // meanwhile it comes when all of that is shown.
    void UpdateContentAsync(engine::Callback<void()> endCallback) { build(std::move(endCallback)); }

    REFLECT(CCardListView)
};

// Scrolling leaves its nodes in place and hands them other items. No scene of the game uses it yet.
class CEquipListView : public PooledList {
public:
    CEquipListView()
        : PooledList({.columns = 5,
              .firstColumn = -275,
              .columnStep = 135,
              .margin = 10,
              .keepsItems = false,
              .returnsHome = false}) {}

    void UpdateContent() { m_bChangedTransform = true; }

    REFLECT(CEquipListView)
};
