/*
 * Finds the cheapest way from one tile to each of several goals, by Dijkstra's method over a grid
 * of nodes. init() sizes the grid and must come first; bake() then refills the nodes, lets
 * search() spread costs out from the start, and has wayTo() read one way for each goal backwards
 * along the prev links. The nodes are working memory shared by all bakes, so the ways are copied
 * out as tiles.
 */
#include "battle/rules/ai/ShortestPath.h"

#include "battle/rules/BattleState.h"

#include <algorithm>

namespace {

// The order settles ties: of two equally cheap ways to a tile, the one tried first is kept.
constexpr TilePos NEIGHBOURS[] = {{-1, 0}, {0, -1}, {1, 0}, {0, 1}};

} // namespace

int SPath::PathPosition(TilePos pos) const {
    int nearest = -1, steps = 1;
    for (int i = 0; i < int(size()); ++i) {
        const int away = distance(pos, (*this)[size_t(i)]);
        // An equal distance passes, so a later entry replaces an earlier one. With distances 1, 0,
        // 1 the result is index 1, as steps has shrunk to 0 by then.
        if (away > steps) continue;
        steps = away;
        nearest = i;
    }
    return nearest;
}

void ShortestPath::init(const BattleState& battle) {
    battle_ = &battle;
    w_ = int(battle.m_MapTiles.size());
    h_ = w_ ? int(battle.m_MapTiles[0].size()) : 0;
    nodes.resize(size_t(w_ * h_));
}

ShortestPath::Node* ShortestPath::at(TilePos tile) {
    const bool isOnMap = tile.x >= 0 && tile.y >= 0 && tile.x < w_ && tile.y < h_;
    return isOnMap ? &nodes[size_t(tile.x + tile.y * w_)] : nullptr;
}

ShortestPath::Paths ShortestPath::bake(TilePos start, const CTMoveType& moveType, const Goals& goals) {
    for (int i = 0; i < int(nodes.size()); ++i) {
        const TilePos id{i % w_, i / w_};
        const FieldTile* const tile = battle_->getBattleTile(id);
        // A tile without data gets -1, which search() takes as closed. Assigning a whole node also
        // puts cost back to -1 and prev to null, which clears the last bake.
        nodes[size_t(i)] = {.myCost = tile && tile->data ? moveType.getCost(tile->data->type) : -1, .id = id};
    }
    if (Node* const first = at(start)) search(*first);

    Paths paths;
    for (const auto& [unit, tile] : goals) paths.add(unit, wayTo(at(tile)));
    return paths;
}

// Of equal costs the one that was found first goes on, so that the same map always gives the same ways.
void ShortestPath::search(Node& start) {
    start.cost = 0;
    std::vector<Node*> open{&start}; // a node that is found again on a cheaper way stands here twice
    while (!open.empty()) {
        const auto next = std::ranges::min_element(open, {}, &Node::cost);
        Node* const from = *next;
        open.erase(next);
        for (const TilePos step : NEIGHBOURS) {
            Node* const to = at(from->id + step);
            if (!to || to->myCost < 0 || to->myCost >= CTMoveType::NO_COST) continue;
            const int cost = from->cost + to->myCost;
            // Costs are not negative here, so nothing beats the start's 0 and its prev stays null.
            // That is where wayTo() ends.
            if (to->cost >= 0 && cost >= to->cost) continue;
            to->cost = cost;
            to->prev = from;
            open.push_back(to);
        }
    }
}

SPath ShortestPath::wayTo(const Node* goal) const {
    SPath way;
    for (; goal && goal->prev; goal = goal->prev) way.push_back(goal->id);
    std::ranges::reverse(way);
    return way;
}
