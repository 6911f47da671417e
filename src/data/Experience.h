// The curves that turn experience into levels, for units, equipment, the player and mysteries.
//
// `cumlativeExp` is the experience from the curve's beginning to the end of the row, summed up at loading.
#pragma once

#include "engine/Reflect.h"

#include <string>

struct CTCharacterExp {
    int id = 0; // of the curve
    int level = 0;
    int exp = 0; // from the level before
    int cumlativeExp = 0;
    REFLECT(CTCharacterExp, id, level, exp, cumlativeExp)
};

struct CTEquipExp {
    int id = 0; // of the curve
    int level = 0;
    int exp = 0; // from the level before
    int cumlativeExp = 0;
    REFLECT(CTEquipExp, id, level, exp, cumlativeExp)
};

struct CTPlayerExp {
    int id = 0;  // the rank
    int exp = 0; // from the rank before
    int cumlativeExp = 0;
    REFLECT(CTPlayerExp, id, exp, cumlativeExp)
};

struct CTPlayerStatus {
    int id = 0; // the rank
    int maxStamina = 0, maxArenaStamina = 0, maxFriendNum = 0, maxDeckNum = 0;
    REFLECT(CTPlayerStatus, id, maxStamina, maxArenaStamina, maxFriendNum, maxDeckNum)
};

struct CTMysteryMastery {
    std::string id; // of the curve
    int level = 0;
    int exp = 0; // completes this level, unlike the other curves
    int cumlativeExp = 0;
    REFLECT(CTMysteryMastery, id, level, exp, cumlativeExp)
};

struct CTItem;

// What a fragment or a book adds to a mystery; 0 for no item.
int mysteryExperience(const CTItem* material);
