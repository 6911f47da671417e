#include "deck/CDeckFrameNode.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "data/Unit.h"
#include "deck/UnitStats.h"
#include "net/CResource.h"
#include "shell/overlay/COverlayManager.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"

void CDeckFrameNode::UpdateFrame(
    std::shared_ptr<CSaveCard> card, std::shared_ptr<CSaveEquip> equipment, int slot) {
    cardData = std::move(card);
    equipData = std::move(equipment);
    m_index = slot;

    const auto unit = CData::I()->getCharacterDataWithStatus(cardData.get());
    for (const char* part : {"equip", "Lv", "HP", "ATK", "DEF", "MDEF"})
        parts::show(object(), part, unit.has_value());
    parts::show(object(), "empty", !unit);
    parts::show(object(), "sp_attack", unit && CSave::I()->IsSpAttackCard(cardData->tid));

    // Asked for also without a unit: the icon of the last one may still be on its way.
    CResource& resource = *CResource::I();
    auto& picture = *object().find("character")->get<engine::Image>();
    const engine::SpritePtr icon = resource.getCharaIconSpriteAsync(unit ? unit->id : "", &picture);
    picture.sprite = unit ? icon : UnitSelect;
    if (!unit) return;

    const auto worn = CData::I()->getEquipDataWithStatus(equipData.get());
    const CTEquip bonus = worn.value_or(CTEquip());
    parts::setPicture(object(), "equip",
        worn ? resource.getEquipIconSprite(worn->id, CResource::min)
             : resource.getEquipIconSpriteDefault(unit->weapon, CResource::min));
    parts::write(object(), "Lv", "Lv." + std::to_string(cardData->level));
    parts::write(object(), "HP", withBonus(unit->hp, bonus.hp));
    parts::write(object(), "ATK", withBonus(unit->atk, bonus.atk));
    parts::write(object(), "DEF", withBonus(unit->def, bonus.def));
    parts::write(object(), "MDEF", withBonus(unit->mdef, bonus.mdef));
}

// The editor takes these.
void CDeckFrameNode::selectCharacter() {
    object().sendUp("SelectUnitFrame", m_index);
}

void CDeckFrameNode::selectEquip() {
    object().sendUp("SelectEquipFrame", m_index);
}

void CDeckFrameNode::showCardDetail() {
    if (cardData) COverlayManager::I()->listOwner().ShowCardDetail(cardData);
}

void CDeckFrameNode::showEquipDetail() {
    if (equipData && CSave::I()->IsFunctionReleased(LIMITED_FUNCTION::EQUIP_REINFORCE))
        COverlayManager::I()->listOwner().ShowEquipDetail(equipData);
}
