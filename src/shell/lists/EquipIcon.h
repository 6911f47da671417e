// The icon of one equipment slot of a unit: the piece in it, or the sign of an empty slot. No scene of the
// game uses it yet.
#pragma once

#include "engine/Component.h"
#include "state/CSaveEquip.h"

class EquipIcon : public engine::Component {
public:
    enum EQUIP_DISPLAY_TYPE { STATUS, CHANGE };
    using onSelectEquipCallback = engine::Callback<void(EQUIPL_SLOT_TYPE)>;
    using Assignment = std::optional<CSaveCardEquip>;

    void SetEquipIcon(const Assignment& equip, EQUIPL_SLOT_TYPE slot, EQUIP_DISPLAY_TYPE type,
        onSelectEquipCallback callback, bool selected);
    // Another piece; nothing for another slot.
    void ResetEquipIcon(const Assignment& equip, EQUIPL_SLOT_TYPE slot);
    void SelectEquip() { m_callback(m_slot); }

    engine::Ref<engine::Object> isSelected;
    engine::Vec2 statusSize{50, 50}, equipSize{90, 90};
    REFLECT(EquipIcon, isSelected, statusSize, equipSize, SelectEquip)

private:
    void showIcon();

    EQUIPL_SLOT_TYPE m_slot = EQUIPL_SLOT_TYPE::WEAPON;
    Assignment m_equip;
    onSelectEquipCallback m_callback;
};
