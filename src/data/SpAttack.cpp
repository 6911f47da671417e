/*
 * Looks up a unit's bonuses by a single key made of unit, kind and target. Rows and look-ups both
 * build it with keyOf, so a bonus is found only if its target is written just as the look-up
 * writes it.
 */
#include "data/SpAttack.h"

#include "data/CData.h"
#include "data/Event.h"
#include "data/MasterTables.h"

#include <algorithm>

namespace {

template <class Enum>
std::string nameOrNumber(Enum value) {
    // A value without a name is written as its number.
    const std::string_view name = engine::enumName(value);
    return name.empty() ? std::to_string(int(value)) : std::string(name);
}

} // namespace

std::string CTSPAttack::keyOf(std::string_view unitId, E type, std::string_view target) {
    return std::string(unitId) + "|" + nameOrNumber(type) + "|" + std::string(target);
}

float CData::getSPAttack(std::string_view id, CTSPAttack::E kind, std::string_view target) const {
    const CTSPAttack* bonus = tables_->m_SPAttackData.find(CTSPAttack::keyOf(id, kind, target));
    // Percent becomes a fraction: 25 gives 0.25, and a missing bonus gives 0.
    return bonus ? bonus->value / 100.0f : 0;
}

float CData::getElementSPAttack(std::string_view id, Element target) const {
    return getSPAttack(id, CTSPAttack::E::ELEMENT, nameOrNumber(target));
}

float CData::getMoveSPAttack(std::string_view id, int target) const {
    return getSPAttack(id, CTSPAttack::E::MOVE, std::to_string(target));
}

// Tries the id of each event from GetOpenEvents as the target, and stops at the first bonus.
bool CData::getSPAttackCharaId(std::string_view id) const {
    return std::ranges::any_of(GetOpenEvents(false), [&](const CTEvent* event) {
        return tables_->m_SPAttackData.find(CTSPAttack::keyOf(id, CTSPAttack::E::EVENT, event->id)) !=
               nullptr;
    });
}
