/*
 * Holds a copy of a fighter's values and lets the hit points run towards a new value over time.
 * UpdateStatusTo() queues a change, and UpdateStatus() advances all of them by a frame.
 */
#include "battle/view/attack/CBattlerData.h"

#include "battle/rules/Combatant.h"
#include "engine/Time.h"
#include "toolkit/Maths.h"

CBattlerData::CBattlerData(Combatant& unit)
    : characterId(unit.characterId), resourceId(unit.resourceId), unitName(unit.unitName),
      maxhp(unit.maxhp()), hp(unit.hp), atk(unit.atk()), def(unit.def()), mdef(unit.mdef()),
      level(unit.level), element(unit.element), weapon(unit.weapon), unitData(&unit) {}

// Starts from the value shown now, which may be in the middle of another run. The seconds must be
// above 0, as UpdateStatus() passes over a change whose time has reached T.
void CBattlerData::UpdateStatusTo(std::string_view name, int to, float seconds) {
    statusChangeList.push_back({std::string(name), getParam(name), to, 0, seconds});
}

int CBattlerData::getParam(std::string_view name) const {
    return name == "hp" ? hp : 0;
}

void CBattlerData::changeParam(std::string_view name, int to) {
    if (name == "hp") hp = to;
}

void CBattlerData::UpdateStatus() {
    for (CStatusChange& change : statusChangeList) {
        if (change.time >= change.T) continue;
        const float way = float(change.to - change.from);
        // Rounds up, so a run down to 0 does not show 0 before its last step. From 10 to 5 in 0.5
        // seconds, 0.25 seconds give 7.5, shown as 8.
        changeParam(change.name, Vel::C::ceil(float(change.from) + change.time * way / change.T));
        change.time += engine::Time::frameStep();
        // The last step sets the exact target, however the frames fell.
        if (change.time >= change.T) changeParam(change.name, change.to);
    }
}
