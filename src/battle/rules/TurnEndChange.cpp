/*
 * Works out how much a unit's tile and the effects upon it change its hit points, and returns the
 * change without touching the unit. Tile amounts are added with the sign that their data gives
 * them, while the sign of an effect comes from its kind, so poison is turned negative here.
 */
#include "battle/rules/TurnEndChange.h"

#include "battle/rules/Combatant.h"
#include "data/CData.h"
#include "toolkit/Maths.h"

namespace {

constexpr std::pair<TILE_EFFECT, Element> DAMAGES[] = {
    {TILE_EFFECT::DAMAGE_EMPTY, Element::NONE},
    {TILE_EFFECT::DAMAGE_FIRE, Element::FIRE},
    {TILE_EFFECT::DAMAGE_AQUA, Element::AQUA},
    {TILE_EFFECT::DAMAGE_WOOD, Element::WOOD},
    {TILE_EFFECT::DAMAGE_LIGHT, Element::LIGHT},
    {TILE_EFFECT::DAMAGE_DARK, Element::DARK},
};

float shareOfLife(const Combatant& unit, int percent) {
    return float(unit.maxhp()) * float(percent) / 100;
}

// A tile takes a share of life only when it has no fixed value.
float amount(const Combatant& unit, const CTTileType& tile) {
    // With value 0, valueP 10 and a maxhp of 250 this gives 25.
    return tile.value != 0 ? float(tile.value) : shareOfLife(unit, tile.valueP);
}

} // namespace

int turnEndTileChange(const Combatant& unit) {
    int change = 0;
    // Each effect is rounded by itself before it is added.
    for (const auto& [effect, element] : DAMAGES)
        if (const auto* const tile = unit.tileEffect.find(effect))
            change +=
                Vel::C::floor(CData::I()->getElementAdvantage(element, unit.element) * amount(unit, **tile));
    if (const auto* const tile = unit.tileEffect.find(TILE_EFFECT::HEAL))
        change += Vel::C::floor(amount(unit, **tile));
    return change;
}

int turnEndBufChange(const Combatant& unit) {
    int change = 0;
    for (const auto& [key, status] : unit.bufStatus) {
        const CTBuf* const buf = status.buf;
        if (!buf || (buf->effect != CTBuf::Effect::POISON && buf->effect != CTBuf::Effect::REGENE)) continue;
        // Unlike a tile, an effect adds its fixed value and its share: 5 and 10 percent of 200
        // make 25.
        const int amount = Vel::C::floor(float(buf->value) + shareOfLife(unit, buf->valueP));
        change = buf->effect == CTBuf::Effect::POISON ? -amount : amount;
    }
    return change;
}
