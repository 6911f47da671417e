// The screen where a unit or a piece of equipment grows, as a deck opens it: for this one alone, without the
// list of all.
#pragma once

#include "shell/scenes/CGlobalNavigation.h"

#include <functional>
#include <memory>

struct CSaveCard;
struct CSaveEquip;

struct GrowthScreen {
    engine::Ref<engine::Object> screen; // not in view yet
    CGlobalNavigation::TITLE title{};
    bool slidesIn = false; // or is there at once
    // Loads the tables that it needs, and fills it with the record as it is by then.
    std::function<void(engine::Callback<void()> built)> build;
};

GrowthScreen growthOf(const std::shared_ptr<CSaveCard>& card);
GrowthScreen growthOf(const std::shared_ptr<CSaveEquip>& piece);
