// An item that the player keeps, and how many of it. A tap tells what it is.
#pragma once

#include "shell/lists/IListNode.h"
#include "toolkit/TimeLeft.h"

struct CSaveItem;

class CitemNode : public engine::Component, public IListNode {
public:
    void UpdateData(const ListItem& item) override;
    void showItemDetailPopup();
    REFLECT(CitemNode, showItemDetailPopup)

private:
    std::shared_ptr<CSaveItem> m_Data;
    engine::Ref<TimeLeft> timeLeftObject; // of one that can't be kept for ever
};
