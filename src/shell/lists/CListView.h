// A list of rows, one below the other.
#pragma once

#include "shell/lists/PooledList.h"

class CListView : public PooledList {
public:
    CListView() : PooledList({.margin = 1, .leastMove = 5}) {}

    // Back at the top, or where it is.
    void UpdateContent(bool resetPosition);
    // To the item, as far as the list goes; animated, it takes a second.
    void ScrollToNode(const ListItem& item, bool animation);

    REFLECT(CListView)
};

// One beside the other. No scene of the game uses it yet.
class CListViewHorizontal : public PooledList {
public:
    CListViewHorizontal() : PooledList({.horizontal = true, .margin = 10, .end = 40, .keepsItems = false}) {}

    void UpdateContent() { m_bChangedTransform = true; }

    REFLECT(CListViewHorizontal)
};
