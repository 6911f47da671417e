// The level and the stats of a unit or a piece of equipment, on the template unit/status.
#pragma once

#include "toolkit/Parts.h"

#include <algorithm>

struct Grown {
    int level, maxLevel;
    int missing;    // experience to the next level
    float progress; // on the way there
};

// The stats are those at that level.
template <class Row>
void showStatus(const engine::Object& status, const Grown& grown, const Row& stats, float gaugeWidth) {
    parts::write(status, "Lv/Text", std::to_string(grown.level) + "/" + std::to_string(grown.maxLevel));
    for (const auto& [part, value] :
        {std::pair("HP/Base", stats.hp), {"Attack/Base", stats.atk}, {"Defense/Base", stats.def},
            {"MagicDefense/Base", stats.mdef}, {"Luck/Base", stats.luck}, {"EXP/Title/Text", grown.missing}})
        parts::write(status, part, std::to_string(value));
    parts::setWidth(status, "EXP/Gauge/bar", std::min(1.f, grown.progress) * gaugeWidth);
}
