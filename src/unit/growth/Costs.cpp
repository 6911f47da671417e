/*
 * Fills the cost displays of the growth popups: slots for materials and a bar for a price.
 * showMaterials hands the list to the slots in order, and each slot keeps the last numbers it was
 * given, from which isEnough answers later. Both displays write what is held through writeHeld, so
 * that the colour follows the same test as the result that the caller gets.
 */
#include "unit/growth/Costs.h"

#include "data/Material.h"
#include "engine/ui/Selectable.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/Format.h"
#include "toolkit/Parts.h"
#include "toolkit/text/LText.h"

#include <algorithm>

namespace {

void writeHeld(const engine::Object& place, const char* path, const std::string& held, bool isEnough) {
    parts::write(place, path, held);
    if (auto* look = place.find(path)->get<LText>())
        look->SetFontColor(isEnough ? LText::WHITE_e7d6bc : LText::RED_ba2f4a);
}

} // namespace

// --- a material ---

void CostSlot::showItem(const std::string& itemId, int needed) {
    show(CResource::I()->getItemIcon(itemId, CResource::normal), CSave::I()->GetHasItemNum(itemId), needed,
        {engine::nobody, [itemId] { CSceneManager::I()->showItemDropDialog(itemId); }});
}

void CostSlot::show(engine::SpritePtr picture, int held, int needed, engine::Callback<void()> tapped) {
    held_ = held;
    needed_ = needed;
    tapped_ = std::move(tapped);
    parts::setPicture(object(), "item", std::move(picture));
    writeHeld(object(), "Num/hasNum", std::to_string(held), isEnough());
    parts::write(object(), "Num/needNum", std::to_string(needed));
    setUsable(true);
}

// With both numbers at 0 the slot counts as enough (0 >= 0), so an unused slot never keeps
// showMaterials from returning true.
void CostSlot::clear() {
    held_ = needed_ = 0;
    tapped_ = {};
    parts::show(object(), "item", false);
    setUsable(false);
}

void CostSlot::setUsable(bool isUsable) {
    parts::show(object(), "Num", isUsable);
    if (auto* button = object().get<engine::Selectable>()) button->setInteractable(isUsable);
}

bool showMaterials(const CostSlots& slots, const std::vector<CTMaterial>& materials) {
    for (size_t i = 0; i < slots.size(); ++i)
        if (i < materials.size())
            slots[i]->showItem(materials[i].itemId, materials[i].num);
        else
            slots[i]->clear();
    return std::ranges::all_of(slots, [](const auto& slot) { return slot->isEnough(); });
}

// --- a price ---

bool PriceBar::show(int held, int price) {
    const bool isEnough = held >= price;
    writeHeld(object(), "Text/Num", Vel::grouped(held), isEnough);
    parts::write(object(), "Text/need", "/" + Vel::grouped(price));
    // Divides only when too little is held, so a price of 0 doesn't get there. Holding 300 of 1200
    // gives 0.25, a bar 54.2 wide.
    const float share = isEnough ? 1 : float(held) / float(price);
    parts::setWidth(object(), "Gauge/bar", share * MONEY_GAUGE_WIDTH);
    return isEnough;
}
