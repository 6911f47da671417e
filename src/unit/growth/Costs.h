// What a step of growth costs, in the popups that ask for it.
#pragma once

#include "engine/Component.h"
#include "net/CResource.h"

struct CTMaterial;

// One material: its picture, how many the player has, red when they are too few, and how many are needed. Its
// object has the parts "item", "Num/hasNum" and "Num/needNum", and a button.
class CostSlot : public engine::Component {
public:
    // An item. A tap tells where it is found.
    void showItem(const std::string& itemId, int needed);
    // Anything else; what a tap does is up to the caller.
    void show(engine::SpritePtr picture, int held, int needed, engine::Callback<void()> tapped);
    void clear(); // nothing is needed here

    // What was shown last.
    bool isEnough() const { return held_ >= needed_; }
    int needed() const { return needed_; }
    int covered() const { return std::min(held_, needed_); }

    void Tap() { tapped_(); }
    REFLECT(CostSlot, Tap)

private:
    void setUsable(bool isUsable);

    int held_ = 0, needed_ = 0;
    engine::Callback<void()> tapped_;
};

using CostSlots = std::vector<engine::Ref<CostSlot>>;

// Fills the slots from the first on, and clears the others. True when the player has enough of everything.
bool showMaterials(const CostSlots& slots, const std::vector<CTMaterial>& materials);

// A price in a currency: what the player has, the price, and a bar of how much of it is there. Its object has
// the parts "Text/Num", "Text/need" and "Gauge/bar".
class PriceBar : public engine::Component {
public:
    static constexpr float MONEY_GAUGE_WIDTH = 216.8f;

    // True when it can be paid.
    bool show(int held, int price);
    REFLECT(PriceBar)
};
