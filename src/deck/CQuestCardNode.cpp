/*
 * Draws the row as CCardListNode does, then writes its status line from the unit's table data.
 */
#include "deck/CQuestCardNode.h"

#include "data/CData.h"
#include "toolkit/Parts.h"

void CQuestCardNode::UpdateData(const ListItem& item) {
    CCardListNode::UpdateData(item);
    if (const auto card = item.as<CSaveCard>())
        parts::write(object(), "status", statusLine(*card, CData::I()->getCharacterData(card->tid)));
}
