#include "data/Item.h"

#include "data/CData.h"
#include "data/Period.h"
#include "data/QuestId.h"

void CTItem::afterRead() {
    LimitedTime = dateOrNow(limitedTime);
}

void CTItemGet::afterRead() {
    battleId = questWorldId({world, midmap, quest, battle});
    questId = questWorldId({world, midmap, quest});
    midmapId = questWorldId({world, midmap});
}

Rows<CTItem> CData::GetItemListByType(ITEM_EFFECT_TYPE type) const {
    return m_Item.select([&](const CTItem& item) { return item.type == type; });
}
