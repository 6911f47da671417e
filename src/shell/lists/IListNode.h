// What a list asks of the nodes that it shows its items on. A node reports its choice upwards:
//
//     object().sendUp("SelectListNodeCallback", m_Data);
#pragma once

#include "shell/lists/ListItem.h"

class IListNode {
public:
    virtual ~IListNode() = default;

    // Once, when the node has been made: the time to find its parts and to listen to its button.
    virtual void setChildren() {}
    // Shows the item. Each move of the list comes here, mostly with the item that the node shows already.
    virtual void UpdateData(const ListItem& item) = 0;
};
