// How the computer player sees the units while it thinks: numbers that it may change without touching the
// battle.
#pragma once

#include "battle/rules/ai/ShortestPath.h"

#include <memory>
#include <string>

class CBattleTeam;
class Combatant;
struct CTAIMove;

struct EvalUnit {
    Combatant* unit = nullptr;
    int mhp = 0, hp = 0, atk = 0, def = 0, mdef = 0;
    TilePos pos;
    std::shared_ptr<const ShortestPath::Paths> shortestPath; // to each opponent, from the start of the turn

    EvalUnit() = default;
    explicit EvalUnit(Combatant& unit) : unit(&unit) { resetNowStatus(); }

    // Takes the unit's present numbers.
    void resetNowStatus();
    // The unit's present numbers once more, with the same paths.
    EvalUnit Copy() const;
    bool dead() const { return hp < 1; }
};
// By the unit itself: two enemies may share an id.
using EvalUnits = Vel::OrderedMap<const Combatant*, EvalUnit>;

class EvalTeam {
public:
    CBattleTeam* team = nullptr;
    EvalUnits units;    // in the order of the team
    EvalUnits objects;  // all map objects, for both sides
    std::string aiMove; // the weights that choose who acts next

    EvalTeam() = default;
    EvalTeam(CBattleTeam& team, const std::vector<Combatant*>& objects, std::string aiMove);

    // Takes the present numbers of all, also of units that have joined the team.
    void resetNowStatus();
    bool existAlive() const;
    // Measures the way from each of its living units to each living opponent.
    void findWays(ShortestPath& search, const EvalTeam& opponents);
    // Drawn by weight among those that can act; none when nobody can.
    Combatant* getNextActor() const;

private:
    // `place`: among those that can act.
    static float actorWeight(const CTAIMove& weights, const EvalUnit& view, int place);
};
