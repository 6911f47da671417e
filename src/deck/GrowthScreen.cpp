/*
 * Picks the screen, the title and the way of appearing for a unit or a piece, together with a
 * build step that runs later. That step loads the evolution tables through CData, and only then
 * fills the screen and hands `built` on to it.
 */
#include "deck/GrowthScreen.h"

#include "data/CData.h"
#include "state/CSave.h"
#include "unit/CUnitModel.h"
#include "unit/equipment/CEquipModel.h"

namespace {

using Built = engine::Callback<void()>;

std::function<void(Built)> buildAfter(void (CData::*load)(Built), std::function<void(const Built&)> fill) {
    return [load, fill](Built built) {
        (CData::I()->*load)({engine::nobody, [fill, built] { fill(built); }});
    };
}

} // namespace

GrowthScreen growthOf(const std::shared_ptr<CSaveCard>& card) {
    const engine::Ref<engine::Object> screen = GetUnitObject();
    // Keeps the id and not the record, which is looked up again once the tables are there. If the
    // screen is gone by then, `built` is not called from here.
    const auto fill = [screen, id = card->id](const Built& built) {
        if (screen) screen->get<CUnitModel>()->SetUnit(CSave::I()->getCardData(id), false, built);
    };
    return {screen, CGlobalNavigation::enhance, true, buildAfter(&CData::LoadCharacterEvolution, fill)};
}

GrowthScreen growthOf(const std::shared_ptr<CSaveEquip>& piece) {
    const engine::Ref<engine::Object> screen = GetEquipObject();
    const auto fill = [screen, id = piece->id](const Built& built) {
        if (screen) screen->get<CEquipModel>()->SetEquip(CSave::I()->getEquipData(id), false, built);
    };
    return {screen, CGlobalNavigation::equip_enhance, false, buildAfter(&CData::LoadEquipEvolution, fill)};
}
