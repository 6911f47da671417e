// One thing that a unit could do: a random walk, a skill from there, and what it would bring.
#pragma once

#include "battle/rules/ai/EvalTeam.h"

#include <array>
#include <optional>

class BattleState;
struct CTSkillData;

// A slot of the acting unit's skills.
struct SkillKey {
    enum class Kind { ATTACK, SUPPORT, MYSTERY };
    Kind kind{};
    int index = 0;
    // None when the unit has no such slot.
    const CTSkillData* of(const Combatant& unit) const;
};

class EvalAction {
public:
    const Combatant* actor = nullptr;
    TilePos move; // from where the actor stands
    std::optional<SkillKey> skill;
    TilePos targetTile = NO_TILE;
    std::vector<const Combatant*> targets; // repeats allowed
    EvalUnits units;                       // copies of all units and objects, moved and hurt as foreseen
    float sumValue = 0;

    void reset();
    void init(const Combatant& who, const EvalUnits& previous);
    void decideMoveTo(const EvalTeam& own, const EvalTeam& other, const BattleState& battle);
    void decideSkillTo(const EvalTeam& own, const EvalTeam& other);

private:
    // In the order in which they are tried; shuffled each time, and kept from one action to the next.
    std::array<int, 3> skillType{0, 1, 2};
};
