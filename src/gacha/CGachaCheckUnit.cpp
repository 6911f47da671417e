/*
 * Keeps a unit and its level until a tap hands both to a details popup; a missing unit or popup
 * ends the tap quietly.
 */
#include "gacha/CGachaCheckUnit.h"

#include "shell/dialogs/CUnitDetail.h"
#include "shell/overlay/COverlayManager.h"

void CGachaCheckUnit::setData(const CTCharacter* unit, int level) {
    m_unit = unit;
    level_ = level;
}

void CGachaCheckUnit::Select() {
    if (!m_unit) return;
    engine::Object* const popup =
        COverlayManager::I()->showTemplateInModal(UnitDetailTemplate, {}, true, true);
    if (popup) popup->get<CUnitDetail>()->setStatusAll(*m_unit, level_);
}
