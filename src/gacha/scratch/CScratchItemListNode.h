// A row in the list of what a scratch card can bring: a prize, or the heading above those of a sheet.
#pragma once

#include "data/CData.h"
#include "data/Gacha.h"
#include "shell/lists/IListNode.h"

// "灯石 x 5個"
std::string prizeText(const CTScratchInfo& prize, const std::string& separator);

// The prizes of a card, sheet by sheet. Those of the last one are there for all later ones too.
ListItems rewardRows(const Rows<CTScratchInfo>& prizes);

class CScratchItemListNode : public engine::Component, public IListNode {
public:
    void UpdateData(const ListItem& item) override;
    REFLECT(CScratchItemListNode)
};
