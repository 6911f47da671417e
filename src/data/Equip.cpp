/*
 * Equipment rows hold values for level 1 and growth factors. A request for a piece at a level
 * finds its row by id and grows a copy, so the row in the table stays unchanged for other readers.
 * The slot check uses the same lookup.
 */
#include "data/Equip.h"

#include "data/CData.h"
#include "data/Growth.h"
#include "data/MasterTables.h"

CTEquip CTEquip::getDataWithStatus(int level) const {
    struct Growing {
        int CTEquip::*value;
        float CTEquip::*growth;
    };
    // Values not paired here, such as luck and the resistances, are the same at every level.
    static constexpr Growing growing[] = {
        {&CTEquip::hp, &CTEquip::hp_growth},
        {&CTEquip::atk, &CTEquip::atk_growth},
        {&CTEquip::def, &CTEquip::def_growth},
        {&CTEquip::mdef, &CTEquip::mdef_growth},
        {&CTEquip::physic_guard, &CTEquip::physic_guard_growth},
        {&CTEquip::physic_perforate, &CTEquip::physic_perforate_growth},
        {&CTEquip::physic_mitig, &CTEquip::physic_mitig_growth},
        {&CTEquip::magic_guard, &CTEquip::magic_guard_growth},
        {&CTEquip::magic_perforate, &CTEquip::magic_perforate_growth},
        {&CTEquip::magic_mitig, &CTEquip::magic_mitig_growth},
        {&CTEquip::critical, &CTEquip::critical_growth},
    };
    CTEquip copy = *this;
    for (const auto& [value, growth] : growing) copy.*value = grownTo(level, this->*value, this->*growth);
    return copy;
}

const CTEquip* CData::getEquipData(std::string_view id) const {
    // An empty id gives null without a search, which the two callers below turn into nullopt or
    // false.
    return id.empty() ? nullptr : tables_->m_EquipList.find(id);
}
const Table<std::string, CTEquip>* CData::getEquipList() const {
    return tables_->m_EquipList.get();
}
const Table<int, CTEquipSale>& CData::GetEquipSaleInfo(std::string_view saleId) const {
    return tables_->m_EquipSaleList.find(saleId);
}
const CTEquipEvolution* CData::GetEquipEvolution(std::string_view id) const {
    return tables_->m_EquipEvolutionList.find(id);
}

std::optional<CTEquip> CData::getEquipDataWithStatus(std::string_view id, int level) const {
    const CTEquip* equip = getEquipData(id);
    if (!equip) return std::nullopt;
    return equip->getDataWithStatus(level);
}

bool CData::isValidFrame(std::string_view id, EQUIPL_SLOT_TYPE slot) const {
    const CTEquip* equip = getEquipData(id);
    if (!equip) return false;
    // Slots 3 to 5 all take the one accessory frame, 3. Weapon and armor are 1 and 2 in both
    // enums, so the cast comparison holds only while those numbers agree.
    const bool accessory = slot >= EQUIPL_SLOT_TYPE::ACCESSARY1;
    return accessory ? equip->frame == EQUIP_FRAME::ACCESSARY : int(slot) == int(equip->frame);
}
