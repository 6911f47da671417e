/*
 * Looks up items, the contents of packs and the places where items are found, and gives names to
 * things that are handed out or paid. The afterRead methods prepare the date and the ids made of
 * numbers. The two free functions go through CData::I(), which must exist before they are called.
 */
#include "data/Item.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "data/MasterTables.h"
#include "data/Parameter.h"
#include "data/Period.h"
#include "data/QuestId.h"
#include "data/Unit.h"

void CTItem::afterRead() {
    LimitedTime = dateOrNow(limitedTime);
}

void CTItemGet::afterRead() {
    // The same numbers, cut shorter each time, name the battle, its quest and its mid map;
    // difficulty enters none of them.
    battleId = questWorldId({world, midmap, quest, battle});
    questId = questWorldId({world, midmap, quest});
    midmapId = questWorldId({world, midmap});
}

const CTItem* CData::GetItemData(std::string_view id) const {
    return tables_->m_Item.find(id);
}
const Rows<CTItemPack>& CData::GetItemPackItems(std::string_view packId) const {
    return tables_->m_ItemPack.find(packId);
}
const Rows<CTItemGet>& CData::GetItemGet(std::string_view itemId) const {
    return tables_->m_itemGet.find(itemId);
}

Rows<CTItem> CData::GetItemListByType(ITEM_EFFECT_TYPE type) const {
    return tables_->m_Item.select([&](const CTItem& item) { return item.type == type; });
}

// A book's value1 is compared with the unit's rarity2 as text, and the first match is taken.
const CTItem* mysteryBookOf(const CTCharacter& unit) {
    for (const CTItem* book : CData::I()->GetItemListByType(ITEM_EFFECT_TYPE::BOOK))
        if (book->value1 == unit.rarity2) return book;
    return nullptr;
}

std::string nameOf(ITEM_TYPE type, std::string_view id) {
    const CData& data = *CData::I();
    const auto currency = [&](GAME_PARAM_IDS name) {
        return data.GetGameParameterString(name, GAME_PARAM_INDEX::VALUE1);
    };
    // Generic because items, equipment and units are different row types; a missing row gives an
    // empty name.
    const auto nameIn = [](const auto* row) { return row ? row->name : std::string(); };
    switch (type) {
    case ITEM_TYPE::STONE:
    case ITEM_TYPE::PAID_STONE: return currency(GAME_PARAM_IDS::CHARGED_ITEM_NAME);
    case ITEM_TYPE::MONEY: return currency(GAME_PARAM_IDS::MONEY_NAME);
    case ITEM_TYPE::OD: return currency(GAME_PARAM_IDS::OD_NAME);
    case ITEM_TYPE::ITEM: return nameIn(data.GetItemData(id));
    case ITEM_TYPE::EQUIPMENT: return nameIn(data.getEquipData(id));
    case ITEM_TYPE::UNIT: return nameIn(data.getCharacterData(id));
    // Named instead of caught by a default, so that a compiler can warn when a new type lacks a
    // case.
    case ITEM_TYPE::REAL_MONEY:
    case ITEM_TYPE::NONE: break;
    }
    return {};
}
