// What the next draw of one kind costs. The page, the confirmation and the button that draws once more all
// ask here, so that the player pays what was shown.
#pragma once

#include "data/Gacha.h"
#include "engine/draw/Sprite.h"

#include <optional>

struct GachaOffer {
    const CTGachaData* draw = nullptr; // the step that is due
    int price = 0;                     // 0 for a first draw that is free
    std::string step;                  // " ステップ1" in a gacha whose steps differ

    std::string currency() const;           // its name
    engine::SpritePtr currencyIcon() const; // none for friend points
    int balance() const;
};

// None when the gacha has no such draw.
std::optional<GachaOffer> offerOf(const std::string& gachaId, GACHA_TYPE type);

// Names a draw for CGachaManager::LogGacha: the gacha's id, "_" and the number of its kind.
std::string redrawKey(const std::string& gachaId, GACHA_TYPE type);
