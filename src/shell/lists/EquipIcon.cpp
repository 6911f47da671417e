/*
 * Shows the piece assigned to one equipment slot. SetEquipIcon stores the slot, piece and callback
 * and has to come before a tap is reported; ResetEquipIcon swaps just the piece, and both redraw
 * through showIcon.
 */
#include "shell/lists/EquipIcon.h"

#include "engine/draw/Image.h"
#include "net/CResource.h"
#include "state/CSave.h"

void EquipIcon::SetEquipIcon(const Assignment& equip, EQUIPL_SLOT_TYPE slot, EQUIP_DISPLAY_TYPE type,
    onSelectEquipCallback callback, bool selected) {
    m_slot = slot;
    m_equip = equip;
    m_callback = std::move(callback);
    object().setSize(type == CHANGE ? equipSize : statusSize);
    showIcon();
    isSelected->setActive(selected);
}

void EquipIcon::ResetEquipIcon(const Assignment& equip, EQUIPL_SLOT_TYPE slot) {
    if (slot != m_slot) return;
    m_equip = equip;
    showIcon();
}

void EquipIcon::showIcon() {
    // An empty slot and an id without a piece in the save both end at the fallback icon.
    const auto piece = m_equip ? CSave::I()->getEquipData(m_equip->equipId) : nullptr;
    object().get<engine::Image>()->sprite =
        CResource::I()->getEquipIconSprite(piece ? piece->tid : "0000000", CResource::normal);
}
