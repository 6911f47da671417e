/*
 * Fills the entry of one of the player's units, with a gauge 91 wide when full.
 */
#include "battle/view/deckcheck/CBattleDeckCheckUserUnit.h"

#include "data/CData.h"
#include "net/CResource.h"
#include "toolkit/Parts.h"

void CBattleDeckCheckUserUnit::setData(CBattleUnitBase* unit) {
    if (!unit) return;
    show(*unit, 91);
    CResource& resource = *CResource::I();
    // If there is no record for the equipment, the default icon of the unit's weapon stands in.
    parts::setPicture(object(), "equip",
        CData::I()->getEquipData(unit->equipTid)
            ? resource.getEquipIconSprite(unit->equipTid, CResource::min)
            : resource.getEquipIconSpriteDefault(unit->weapon, CResource::min));
}
