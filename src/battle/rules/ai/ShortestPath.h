// The cheapest ways over the ground from one tile to several others, for one way of moving. Who stands in the
// way does not matter.
#pragma once

#include "battle/rules/TilePos.h"
#include "toolkit/OrderedMap.h"

#include <vector>

class BattleState;
class Combatant;
struct CTMoveType;

// From the first step to the goal, which is the last entry. Empty when the goal is the start or out of reach.
struct SPath : std::vector<TilePos> {
    // The entry on the tile or right beside it, the nearest and of those the last; -1 for none.
    int PathPosition(TilePos pos) const;
};

class ShortestPath {
public:
    using Goals = Vel::OrderedMap<const Combatant*, TilePos>;
    using Paths = Vel::OrderedMap<const Combatant*, SPath>;

    // Once, when the battle has its tiles.
    void init(const BattleState& battle);
    Paths bake(TilePos start, const CTMoveType& moveType, const Goals& goals);

private:
    struct Node {
        int myCost = 0;       // of entering
        int cost = -1;        // of the cheapest way found; -1: none yet
        Node* prev = nullptr; // on that way
        TilePos id;
    };
    Node* at(TilePos tile); // none outside of the map
    void search(Node& start);
    SPath wayTo(const Node* goal) const;

    const BattleState* battle_ = nullptr;
    int w_ = 0, h_ = 0;
    std::vector<Node> nodes; // row by row
};
