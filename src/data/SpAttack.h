// Bonuses that a unit has against some targets, or during an event.
#pragma once

#include "engine/Reflect.h"

#include <cstdint>
#include <string>

struct CTSPAttack {
    enum class E {
        JOB = 1,
        TRIBE,
        REALM,
        ELEMENT,
        MOVE,
        CHARA,
        ENEMY = 10,
        WORLD = 20,
        QUEST = 21,
        BATTLE = 23,
        EVENT = 30
    };
    REFLECT_NESTED_ENUM(E, JOB, TRIBE, REALM, ELEMENT, MOVE, CHARA, ENEMY, WORLD, QUEST, BATTLE, EVENT)
    enum class P { HP = 1, ATK, DEF, MDEF, DROP = 10 };

    std::string id; // the unit's
    E type{};
    std::string target; // as the look-up of the kind writes it
    P param_type{};
    int16_t value = 0; // percent

    std::string key; // of all that names the bonus
    static std::string keyOf(std::string_view unitId, E type, std::string_view target);

    void afterRead() { key = keyOf(id, type, target); }
    REFLECT(CTSPAttack, id, type, target, param_type, value)
};
