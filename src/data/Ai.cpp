/*
 * Reads AI weights from table rows. CTAIMove turns a kind into a factor by taking the weight at
 * the kind's place in a list, while CTAIType keeps a row's columns by name and builds such names
 * from words. CData finds both sorts of row by id.
 */
#include "data/Ai.h"

#include "data/CData.h"
#include "data/MasterTables.h"
#include "engine/Numbers.h"
#include "toolkit/DataStore.h"

#include <span>

namespace {

using Weight = int CTAIMove::*;

// The weight of a kind, whose numbers begin at `first`, as a factor.
template <class Kind>
float factor(const CTAIMove& row, std::span<const Weight> weights, Kind kind, int first) {
    // With first = 1, kind 1 takes the first weight, and a weight of 150 gives 1.5. A kind outside
    // the list gives 1, which changes nothing in a product.
    const int at = int(kind) - first;
    return at >= 0 && size_t(at) < weights.size() ? row.*weights[at] / 100.0f : 1;
}

} // namespace

float CTAIMove::getElementParam(Element element) const {
    // The order has to follow the numbers of Element from 1 on; a swapped entry would silently
    // give another element's weight.
    static constexpr Weight weights[] = {
        &CTAIMove::fire, &CTAIMove::aqua, &CTAIMove::wood, &CTAIMove::light, &CTAIMove::dark};
    return factor(*this, weights, element, 1);
}
float CTAIMove::getEquipParam(EQUIP_TYPE weapon) const {
    static constexpr Weight weights[] = {&CTAIMove::sword, &CTAIMove::axe, &CTAIMove::spear, &CTAIMove::bow,
        &CTAIMove::hand, &CTAIMove::book, &CTAIMove::wand};
    return factor(*this, weights, weapon, 1);
}
float CTAIMove::getMoveParam(MOVE_TYPE move) const {
    static constexpr Weight weights[] = {&CTAIMove::walk, &CTAIMove::heavy, &CTAIMove::eque, &CTAIMove::fly};
    return factor(*this, weights, move, 1);
}
float CTAIMove::getAtkParam(AttackElement attack) const {
    static constexpr Weight weights[] = {&CTAIMove::physic, &CTAIMove::magic};
    return factor(*this, weights, attack, 1);
}
float CTAIMove::getRareParam(UNIT_RARITY rarity) const {
    static constexpr Weight weights[] = {
        &CTAIMove::normal, &CTAIMove::rare, &CTAIMove::srare, &CTAIMove::ssrare};
    // Counted from 0 here: rarity 0 reads normal.
    return factor(*this, weights, rarity, 0);
}
float CTAIMove::getTileParam(TILE_TYPE tile) const {
    static constexpr Weight weights[] = {
        &CTAIMove::plane, &CTAIMove::wall, &CTAIMove::forest, &CTAIMove::water, &CTAIMove::cliff};
    return factor(*this, weights, tile, 1);
}
float CTAIMove::getIndexParam(int position) const {
    // Positions 0 to 7 read no1 to no8; from 8 on the factor is 1.
    static constexpr Weight weights[] = {&CTAIMove::no1, &CTAIMove::no2, &CTAIMove::no3, &CTAIMove::no4,
        &CTAIMove::no5, &CTAIMove::no6, &CTAIMove::no7, &CTAIMove::no8};
    return factor(*this, weights, position, 0);
}

// A word's place is the number of its T, so words must not be moved. Some, such as move and
// attack, stand here twice and give the same text for two numbers.
const std::vector<std::string_view> CTAIType::TypeNames{"self", "target", "move", "distance", "attack",
    "support", "form", "damage", "hp", "atk", "def", "mdef", "move", "element", "high", "low", "last", "max",
    "near", "far", "attack", "union", "support", "walk", "heavy", "eque", "fly", "adv", "unf", "fire", "aqua",
    "wood", "dark", "light"};

CTAIType::CTAIType(const Vel::DataStore& row) : id(row.String("id")), name(row.String("name")) {
    // Columns other than id and name become weights; text that does not parse as a number counts
    // as 0.
    for (const auto& [key, value] : row)
        if (key != "id" && key != "name")
            types.set(key, engine::parseNumber<int16_t>(value.text()).value_or(0));
    // This has to follow the loop, since the members are read from the types filled there.
    engine::forEachMember<CTAIType>([&](const auto& weight) { this->*weight.pointer = _(weight.name); });
}

int CTAIType::_(std::initializer_list<T> words) const {
    std::string key;
    // Entries 1 and 2 give target_move. A number past the end of TypeNames makes at throw.
    for (const T word : words) {
        if (!key.empty()) key += '_';
        key += TypeNames.at(size_t(word));
    }
    return _(key);
}

int CTAIType::_(std::string_view key) const {
    const int16_t* weight = types.find(key);
    // A column that the row does not have weighs 0.
    return weight ? *weight : 0;
}

const CTAIMove* CData::getAIMove(std::string_view id) const {
    return id.empty() ? nullptr : tables_->m_AIMoveList.find(id);
}
const CTAIType* CData::getAIType(std::string_view id) const {
    return id.empty() ? nullptr : tables_->m_AIList.find(id);
}
