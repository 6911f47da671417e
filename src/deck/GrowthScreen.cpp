#include "deck/GrowthScreen.h"

#include "data/CData.h"
#include "shell/overlay/UnderLoading.h"
#include "unit/CUnitModel.h"
#include "unit/equipment/CEquipModel.h"

GrowthScreen growthOf(const std::shared_ptr<CSaveCard>& card) {
    const engine::Ref<engine::Object> screen = GetUnitObject();
    const auto build = [screen, card](engine::Callback<void()> built) {
        const auto fill = [screen, card, built] {
            if (screen) screen->get<CUnitModel>()->SetUnit(card, false, built);
        };
        CData::I()->LoadCharacterEvolution(underLoading(engine::Callback<void()>(engine::nobody, fill)));
    };
    return {screen, CGlobalNavigation::enhance, true, build};
}

GrowthScreen growthOf(const std::shared_ptr<CSaveEquip>& piece) {
    const engine::Ref<engine::Object> screen = GetEquipObject();
    const auto build = [screen, piece](engine::Callback<void()> built) {
        const auto fill = [screen, piece, built] {
            if (screen) screen->get<CEquipModel>()->SetEquip(piece, false, built);
        };
        CData::I()->LoadEquipEvolution(underLoading(engine::Callback<void()>(engine::nobody, fill)));
    };
    return {screen, CGlobalNavigation::equip_enhance, false, build};
}
