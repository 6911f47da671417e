// The row of a unit's or a piece's stars: as many as it can ever reach, lit up to where it stands. It is set
// once.
#pragma once

#include "engine/draw/Sprite.h"
#include "shell/overlay/Panel.h"

struct CTEquip;

inline constexpr Panel GetRarityStar{"lists/rarity_star"};

class RarityStar : public engine::Component {
public:
    // Makes a row in the place, instead of what stands there.
    static RarityStar& placeIn(engine::Object& place);

    // An unknown unit, or no equipment, has one star of one.
    void SetRarity(const std::string& unitId);
    void SetRarity(const CTEquip* equip);

    // At most nine are drawn.
    void setRarity(int current, int maximum);

    engine::SpritePtr activeStar, inActiveStar;
    int interval = 43;
    REFLECT(RarityStar, activeStar, inActiveStar, interval)
};
