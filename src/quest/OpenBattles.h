// Which battles of a quest the player sees: those cleared from the first on, and the next one to clear.
#pragma once

#include "data/Battle.h"
#include "data/Table.h"

#include <optional>
#include <string>
#include <vector>

struct OpenBattles {
    Rows<CTBattleData> battles;
    const CTBattleData* focus = nullptr; // the battle that was asked for, when it is among them
};

// Of the battles in the order given. Stories are left out above the normal difficulty, and so are ids without
// a battle.
OpenBattles openBattles(
    const std::vector<std::string>& battleIds, int difficulty, std::string_view focusId = "0");

// How often the quest can still be played today; none when it has no limit.
std::optional<int> playsLeft(const std::string& questId);
