/*
 * Builds a row of stars by copying the child named "star" once for each star that can be reached,
 * up to nine, and gives the first ones the lit picture. placeIn sets up the row; one of the
 * setters then fills it.
 */
#include "shell/lists/RarityStar.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "data/Unit.h"
#include "engine/draw/Image.h"
#include "engine/scene/Template.h"
#include "shell/overlay/COverlayManager.h"

#include <algorithm>

RarityStar& RarityStar::placeIn(engine::Object& place) {
    place.destroyChildren();
    engine::Object& row = *GetRarityStar();
    row.setParent(&place);
    row.setPosition({});
    row.setActive(true);
    return *row.get<RarityStar>();
}

void RarityStar::SetRarity(const std::string& unitId) {
    int current = 1, maximum = 1;
    // The highest rarity among the identical units is the length of the row: a unit of rarity 3
    // whose highest is 5 gets three lit stars and two unlit ones.
    for (const CTCharacter* each : CData::I()->getIdenticalCharacter(unitId)) {
        if (each->id == unitId) current = each->rarity;
        maximum = std::max(maximum, each->rarity);
    }
    setRarity(current, maximum);
}

void RarityStar::SetRarity(const CTEquip* equip) {
    setRarity(equip ? equip->rarity : 1, equip ? equip->max_rarity : 1);
}

void RarityStar::setRarity(int current, int maximum) {
    const engine::Object& star = *object().find("star");
    for (int i = 0; i < std::min(maximum, 9); ++i) {
        engine::Object& made = *engine::copy(star, &object());
        made.setPosition({float(interval * i), 0});
        made.get<engine::Image>()->sprite = i < current ? activeStar : inActiveStar;
        made.setActive(true);
    }
}
