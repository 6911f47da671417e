// One thing that a unit could do: a random walk, a skill from there, and what it would bring.
#pragma once

#include "battle/rules/ai/EvalTeam.h"

#include <array>
#include <optional>

struct CTSkillData;
struct UnitSkill;

// A slot of the acting unit's skills.
struct SkillKey {
    enum class Kind { ATTACK, SUPPORT, MYSTERY };
    Kind kind{};
    int index = 0;

    static const std::vector<UnitSkill>& slots(const Combatant& unit, Kind kind);
    // None when the unit has no such slot.
    const CTSkillData* of(const Combatant& unit) const;
};

class EvalAction {
public:
    Combatant* actor = nullptr;
    TilePos move; // from where the actor stands
    std::optional<SkillKey> skill;
    TilePos targetTile = NO_TILE;
    std::vector<Combatant*> targets; // repeats allowed
    EvalUnits units;                 // copies of all units and objects, moved and hurt as foreseen
    float sumValue = 0;

    // Begins anew, with nothing decided.
    void init(Combatant& who, const EvalUnits& previous);
    // Walks at random, and ends on a free tile.
    void decideMoveTo(const EvalTeam& own, const EvalTeam& other);
    // Takes the first kind of skill, in a random order, that finds a target from there.
    void decideSkillTo(const EvalTeam& own, const EvalTeam& other);

private:
    // What one skill would hit.
    struct Aim {
        TilePos tile;
        std::vector<Combatant*> targets; // none when its area misses
    };

    TilePos walk(const EvalTeam& own, const EvalTeam& other) const; // returns how far it got
    bool isTaken(TilePos tile, const EvalUnits& by) const;          // by another one, as foreseen
    std::optional<Aim> aim(const CTSkillData& skill, const EvalTeam& own, const EvalTeam& other) const;
    std::optional<Aim> aimAtObject(const CTSkillData& skill, const EvalTeam& other) const;
    void foresee();

    // In the order in which they are tried; shuffled each time, and kept from one action to the next.
    std::array<SkillKey::Kind, 3> skillType{
        SkillKey::Kind::ATTACK, SkillKey::Kind::SUPPORT, SkillKey::Kind::MYSTERY};
};

// A thing in the way that gives nothing, so that it may be struck.
bool isObstacle(const Combatant& object);
