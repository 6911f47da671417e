/*
 * Keeps a side's changeable view of its units and draws which of them acts next. The constructor
 * takes in units and map objects, and resetNowStatus refreshes their numbers. findWays belongs
 * after a refresh of both sides, because it reads from the views who is alive and where the
 * opponents are. getNextActor turns the traits of a unit into one weight and draws by it.
 */
#include "battle/rules/ai/EvalTeam.h"

#include "battle/rules/BattleState.h"
#include "battle/rules/Combatant.h"
#include "data/Ai.h"
#include "data/CData.h"
#include "toolkit/Random.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace {

// A weight of 0 leaves the stat out; one below 0 favours low stats.
float statFactor(int stat, int weight) {
    // A stat of 200 gives 100 at weight 50 and 0.0025 at weight -50. A stat of 0 with a weight
    // below 0 counts as 1, which avoids dividing by it.
    if (weight == 0) return 1;
    if (weight > 0) return float(stat) * float(weight) / 100;
    return stat == 0 ? 1 : 1 / float(stat) * (-float(weight) / 100);
}

TILE_TYPE groundUnder(const Combatant& unit) {
    const FieldTile* const tile = unit.battle->getBattleTile(unit.tilePosition);
    return tile && tile->data ? tile->data->type : TILE_TYPE::PLAIN;
}

} // namespace

void EvalUnit::resetNowStatus() {
    mhp = unit->maxhp();
    hp = unit->hp;
    atk = unit->atk();
    def = unit->def();
    mdef = unit->mdef();
    pos = unit->tilePosition;
}

EvalUnit EvalUnit::Copy() const {
    EvalUnit copy = *this;
    copy.resetNowStatus();
    return copy;
}

EvalTeam::EvalTeam(CBattleTeam& team, const std::vector<Combatant*>& objects, std::string aiMove)
    : team(&team), aiMove(std::move(aiMove)) {
    for (Combatant* object : objects) this->objects.add(object, EvalUnit(*object));
    resetNowStatus();
}

void EvalTeam::resetNowStatus() {
    for (Combatant* unit : team->units) units.add(unit, EvalUnit(*unit));
    for (auto* views : {&units, &objects})
        for (auto& [unit, view] : *views) view.resetNowStatus();
}

bool EvalTeam::existAlive() const {
    return std::ranges::any_of(units, [](const auto& entry) { return !entry.second.dead(); });
}

void EvalTeam::findWays(ShortestPath& search, const EvalTeam& opponents) {
    ShortestPath::Goals goals;
    for (const auto& [unit, view] : opponents.units)
        if (!view.dead()) goals.add(unit, view.pos);
    // Dead units and those without moveType keep whatever paths they had, which may be none. The
    // way starts at preDecideTilePosition, not at the view's pos.
    for (auto& [unit, view] : units)
        if (!view.dead() && unit->moveType)
            view.shortestPath = std::make_shared<ShortestPath::Paths>(
                search.bake(unit->preDecideTilePosition, *unit->moveType, goals));
}

Combatant* EvalTeam::getNextActor() const {
    const CTAIMove* const record = CData::I()->getAIMove(aiMove);
    std::vector<Combatant*> candidates;
    std::vector<float> weights;
    for (const auto& [key, view] : units) {
        if (!view.unit->canAct()) continue;
        // The weight is worked out before the unit joins candidates, so place counts from 0.
        weights.push_back(record ? actorWeight(*record, view, int(candidates.size())) : 1);
        candidates.push_back(view.unit);
    }
    if (candidates.size() <= 1) return candidates.empty() ? nullptr : candidates[0];

    float sum = std::accumulate(weights.begin(), weights.end(), 0.0f);
    // A sum of 0, or one that is not finite, would spoil the shares below, so all candidates get
    // the same chance instead.
    if (sum == 0 || !std::isfinite(sum)) {
        std::ranges::fill(weights, 1.0f);
        sum = float(weights.size());
    }
    // Weights 1 and 3 cover 0 to 250 and 250 to 1000, so a draw of 400 takes the second.
    const float draw = Vel::C::mt_randF(0, 1000);
    float reached = 0;
    for (size_t i = 0; i < candidates.size(); ++i)
        if (draw < (reached += weights[i] / sum * 1000)) return candidates[i];
    // The highest draw of all may lie above the sum.
    return candidates[size_t(std::ranges::max_element(weights) - weights.begin())];
}

// As the factors are multiplied, a single 0 keeps a unit from being drawn while others have
// weight.
float EvalTeam::actorWeight(const CTAIMove& weights, const EvalUnit& view, int place) {
    const Combatant& unit = *view.unit;
    return statFactor(view.mhp, weights.hp) * statFactor(unit.level, weights.lv) *
           statFactor(view.hp, weights.rhp) * statFactor(view.atk, weights.atk) *
           statFactor(view.def, weights.def) * statFactor(view.mdef, weights.mdef) *
           weights.getElementParam(unit.element) * weights.getEquipParam(unit.weapon) *
           (unit.moveType ? weights.getMoveParam(unit.moveType->moveType) : 1) *
           weights.getAtkParam(unit.attack_element) * weights.getRareParam(unit.rare) *
           weights.getTileParam(groundUnder(unit)) * weights.getIndexParam(place);
}
