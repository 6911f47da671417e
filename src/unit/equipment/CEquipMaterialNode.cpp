/*
 * Draws one row of the material list and, when the row is chosen, sends its piece up to the list.
 * UpdateData() keeps the piece that SelectEquip() later checks, so a row without one does nothing.
 */
#include "unit/equipment/CEquipMaterialNode.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "net/CResource.h"
#include "shell/dialogs/Confirm.h"
#include "shell/lists/RarityStar.h"
#include "state/InUse.h"
#include "toolkit/Parts.h"

void CEquipMaterialNode::UpdateData(const ListItem& item) {
    m_equip = item.as<CSaveEquip>();
    const auto equip = CData::I()->getEquipDataWithStatus(m_equip.get());
    if (!equip) return;
    CResource& resource = *CResource::I();
    parts::setPicture(object(), "equipIcon", resource.getEquipIconSprite(equip->id, CResource::normal));
    parts::setPicture(object(), "Rare", resource.getRaritySprite(equip->Rarity2()));
    RarityStar::placeIn(*object().find("RareStar")).SetRarity(&*equip);
    parts::write(object(), "lv", "Lv." + std::to_string(CData::I()->getEquipLevel(m_equip.get())));
    parts::write(object(), "equipName", equip->name);
    // Each entry names the part, the label and the value: hp of 120 writes "HP 120" into
    // "Status/hp".
    for (const auto& [part, name, value] : {std::tuple("hp", "HP ", equip->hp), {"atk", "攻撃 ", equip->atk},
             {"def", "防御 ", equip->def}, {"mdef", "魔防 ", equip->mdef}, {"luck", "ラック ", equip->luck}})
        parts::write(object(), std::string("Status/") + part, name + std::to_string(value));
    parts::show(object(), "equipped", isInUse(*m_equip));
    parts::show(object(), "locked", m_equip->locked);
    parts::show(object(), "grayed", m_equip->grayed);
}

void CEquipMaterialNode::SelectEquip() {
    if (!m_equip) return;
    // A piece that is both in use and locked is refused for being in use. A grayed one passes
    // here; CEquipEvolutionPopup::pick() turns it down and names the stars it needs.
    const char* const reason = isInUse(*m_equip) ? "デッキ配備中の武器です"
                               : m_equip->locked ? "ロックされた武器です"
                                                 : nullptr;
    if (reason) return notice("エラー", reason);
    object().sendUp("SelectListNodeCallback", ListItem(m_equip));
}
