/*
 * Turns experience into levels, missing experience and progress for units, equipment, the player's
 * rank and mysteries. Units and equipment share Curve, which curveOf sets up anew for each
 * question from the master row's curve id. Ranks and mysteries read their own tables, and a
 * mystery row ends its level where the other rows begin theirs. The overloads for saved units and
 * equipment find the master row first and then use the same calculations.
 */
#include "data/Experience.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "data/Item.h"
#include "data/MasterTables.h"
#include "data/Unit.h"
#include "engine/Numbers.h"
#include "state/CSave.h"
#include "toolkit/Maths.h"

#include <algorithm>

namespace {

// A curve of the units or the equipment. Its rows stand in the order of the levels, from level 1.
template <class Row>
class Curve {
public:
    // The curve keeps a reference to the rows and no copy, so they must outlive it; a temporary
    // list would leave it dangling. The percentage becomes a factor, 150 giving 1.5, and a higher
    // one makes levels dearer.
    explicit Curve(const Rows<Row>& rows, int ratePercent = 100) : rows_(rows), rate_(ratePercent / 100.0) {}

    // The experience from the first level to this one; 0 for a level that the curve does not have.
    int total(int level) const { return has(level) ? total(*rows_[size_t(level - 1)]) : 0; }

    // The number of rows is the highest level because the levels run from 1 without a gap.
    int highest() const { return int(rows_.size()); }

    // 0 without a curve.
    int levelAt(int exp) const {
        if (rows_.empty()) return 0;
        // The first row above exp is the level not yet reached, so the one before it holds. With
        // totals 0, 100 and 300, an exp of 100 stops at the third row and gives level 2; an exp of
        // 300 finds no such row, and the last one gives level 3.
        const auto next = std::ranges::find_if(rows_, [&](const Row* row) { return total(*row) > exp; });
        // When even the first row is above exp there is no row before it to step back to, so the
        // level is 1.
        return next == rows_.begin() ? 1 : std::max(1, (*std::prev(next))->level);
    }

    // The experience that is missing for the next level; 0 from the highest level on.
    int need(int level, int exp, int maxLevel) const {
        // Both levels have to exist: total gives 0 for a missing one, and the difference would
        // then be minus exp.
        return level < maxLevel && has(level) && has(level + 1) ? total(level + 1) - exp : 0;
    }

    // The sum of done and left is the width of the level. With totals 100 and 300 and an exp of
    // 150, done is 50 and left 150, which gives 0.25. At the highest level left is 0 and so is the
    // progress, so a full bar there is up to the caller. The second test avoids a division by 0
    // when two levels have the same total.
    float progress(int level, int exp, int maxLevel) const {
        const int left = need(level, exp, maxLevel);
        const int done = exp - total(level);
        return left == 0 || done + left == 0 ? 0 : float(done) / float(done + left);
    }

private:
    bool has(int level) const { return level >= 1 && size_t(level) <= rows_.size(); }
    // The rate is applied to the sum and rounded down once, so the roundings of single levels
    // don't add up: 101 at 150 percent is 151.5 and becomes 151.
    int total(const Row& row) const { return Vel::C::floor(rate_ * row.cumlativeExp); }

    const Rows<Row>& rows_;
    double rate_;
};

} // namespace

// --- units ---

namespace {

// The empty list is static because the returned curve still refers to it after this function ends.
// On that curve levels, totals and missing experience all come out as 0.
Curve<CTCharacterExp> curveOf(const Held<Groups<int, CTCharacterExp>>& curves, const CTCharacter* unit) {
    static const Rows<CTCharacterExp> none;
    return unit ? Curve(curves.find(unit->exp_table_id), unit->exp_rate) : Curve(none);
}

// Equipment has no rate of its own, so the totals are those of the table.
Curve<CTEquipExp> curveOf(const Held<Groups<int, CTEquipExp>>& curves, const CTEquip* equip) {
    static const Rows<CTEquipExp> none;
    return equip ? Curve(curves.find(equip->exp_table_id)) : Curve(none);
}

} // namespace

const Table<int, CTMysteryMastery>& CData::GetMysteryMastery(std::string_view curve) const {
    return tables_->m_MysteryMastery.find(curve);
}

// Works the level out from the experience and does not read card->level. The end of the curve is
// the limit here, not the unit's max_level.
int CData::getLevel(const CSaveCard* card) const {
    return card ? getLevel(card->exp, getCharacterData(card->tid)) : 0;
}

int CData::getLevel(int exp, const CTCharacter* unit) const {
    return curveOf(tables_->m_CharacterExpTable, unit).levelAt(exp);
}

// For callers that have a curve and a rate but no unit row.
int CData::getLevel(int exp, int curve, int ratePercent) const {
    return Curve(tables_->m_CharacterExpTable.find(curve), ratePercent).levelAt(exp);
}

int CData::getExp(int level, const CTCharacter* unit) const {
    const auto curve = curveOf(tables_->m_CharacterExpTable, unit);
    // A level past the end of the curve is cut to the last one, since total would give 0 for it.
    return curve.total(std::min(level, curve.highest()));
}

int CData::getCharacterMaxLevel(std::string_view id) const {
    const CTCharacter* unit = getCharacterData(id);
    return unit ? unit->max_level : 1;
}

// Relies on the stored level, which has to agree with the stored experience; getLevel would work
// it out afresh.
int CData::getNeedExpNextLevel(const CSaveCard* card) const {
    return card ? curveOf(tables_->m_CharacterExpTable, getCharacterData(card->tid))
                      .need(card->level, card->exp, card->maxLevel)
                : 0;
}

// In battle the level and experience come from the caller, and the limit from the master row
// instead of the saved unit.
int CData::getNeedExpNextLevelinBattle(std::string_view id, int level, int exp) const {
    return curveOf(tables_->m_CharacterExpTable, getCharacterData(id))
        .need(level, exp, getCharacterMaxLevel(id));
}

// Counts from the beginning of the curve, not from the present experience: for level 4 it is the
// whole total of level 5, and 0 if the curve has no such level.
int CData::getNeedExpNextLevelFull(int level, std::string_view id) const {
    return curveOf(tables_->m_CharacterExpTable, getCharacterData(id)).total(level + 1);
}

float CData::getCharacterExpProgress(const CSaveCard* card) const {
    return card ? curveOf(tables_->m_CharacterExpTable, getCharacterData(card->tid))
                      .progress(card->level, card->exp, card->maxLevel)
                : 0;
}

float CData::getCharacterExpProgressInBattle(std::string_view id, int level, int exp) const {
    return curveOf(tables_->m_CharacterExpTable, getCharacterData(id))
        .progress(level, exp, getCharacterMaxLevel(id));
}

// --- equipment ---

int CData::getEquipLevel(int exp, int curve) const {
    return Curve(tables_->m_EquipExpTable.find(curve)).levelAt(exp);
}

int CData::getEquipLevel(int exp, const CTEquip* equip) const {
    return curveOf(tables_->m_EquipExpTable, equip).levelAt(exp);
}

int CData::getEquipLevel(const CSaveEquip* piece) const {
    return piece ? getEquipLevel(piece->exp, getEquipData(piece->tid)) : 0;
}

int CData::getEquipMaxLevel(std::string_view id) const {
    const CTEquip* equip = getEquipData(id);
    return equip ? equip->max_level : 1;
}

int CData::getEquipMaxLevel(const CSaveEquip* piece) const {
    return piece ? getEquipMaxLevel(piece->tid) : 1;
}

// The level is worked out from the experience here, while the version for units takes the stored
// one.
int CData::getEquipNeedExpNextLevel(const CSaveEquip* piece) const {
    return piece ? curveOf(tables_->m_EquipExpTable, getEquipData(piece->tid))
                       .need(getEquipLevel(piece), piece->exp, getEquipMaxLevel(piece))
                 : 0;
}

// Despite the shared name this is the whole total of the next level, not what is missing from it.
int CData::getEquipNeedExpNextLevel(const CTEquip* equip, int level) const {
    return curveOf(tables_->m_EquipExpTable, equip).total(level + 1);
}

float CData::getEquipExpProgress(const CSaveEquip* piece) const {
    return piece ? curveOf(tables_->m_EquipExpTable, getEquipData(piece->tid))
                       .progress(getEquipLevel(piece), piece->exp, getEquipMaxLevel(piece))
                 : 0;
}

std::optional<CTEquip> CData::getEquipDataWithStatus(const CSaveEquip* piece) const {
    if (!piece) return std::nullopt;
    return getEquipDataWithStatus(piece->tid, getEquipLevel(piece));
}

// --- the player's rank ---

int CData::getNeedExpNextRank(int exp) const {
    // Without a save, the first rank is taken as the next one. After the last rank there is no
    // row, and nothing is missing.
    const CTPlayerExp* next = tables_->m_PlayerExpTable.find(CSave::I() ? CSave::I()->getRank() + 1 : 1);
    return next ? next->cumlativeExp - exp : 0;
}

int CData::getNeedExpNextRankFull(int rank) const {
    const CTPlayerExp* next = tables_->m_PlayerExpTable.find(rank + 1);
    return next ? next->cumlativeExp : 0;
}

float CData::getExpProgress(int exp) const {
    return CSave::I() ? getExpProgress(CSave::I()->getRank(), exp) : 0;
}

float CData::getExpProgress(int rank, int exp) const {
    const CTPlayerExp* now = tables_->m_PlayerExpTable.find(rank);
    const CTPlayerExp* next = tables_->m_PlayerExpTable.find(rank + 1);
    // The exp of the next row is the width of the present rank. If this rank begins at 100 and the
    // next row has an exp of 50, then 120 gives 20 / 50 = 0.4. The rank passed in must be that of
    // exp, or the result leaves the range from 0 to 1.
    return now && next && next->exp != 0 ? float(exp - now->cumlativeExp) / float(next->exp) : 0;
}

int CData::calculateRank(int exp) const {
    // The last line reads the last row, so there must be one.
    if (!tables_->m_PlayerExpTable || tables_->m_PlayerExpTable.index->empty()) return 0;
    // Needs rows in rising order and ranks without gaps, since the rank is the id of the first row
    // above exp, less one. If rank 2 begins at 100 and rank 3 at 250, an exp of 100 stops at rank
    // 3 and gives 2.
    const CTPlayerExp* next =
        tables_->m_PlayerExpTable.first([&](const CTPlayerExp& rank) { return rank.cumlativeExp > exp; });
    return next ? next->id - 1 : tables_->m_PlayerExpTable.index->last()->id;
}

// --- mysteries ---

const CTMysteryMastery* CData::GetMysteryMastery(std::string_view curve, int level) const {
    return GetMysteryMastery(curve).find(level);
}

int CData::GetMaxMysteryLevel(const CTCharacter* unit) const {
    return unit ? std::min(unit->max_mystery_level, int(GetMysteryMastery(unit->mystery_exp_table_id).size()))
                : 0;
}

// The level is the lowest one that exp has not completed. With rows ending at 100 and 300, an exp
// of 99 is level 1 and 100 is level 2. Taking the minimum makes the order of the rows irrelevant.
int CData::GetMysteryLevel(const CTCharacter* unit, int exp) const {
    if (!unit) return 0;
    const auto& curve = GetMysteryMastery(unit->mystery_exp_table_id);
    std::optional<int> lowest;
    for (const auto& [level, row] : curve)
        if (exp < row->cumlativeExp) lowest = std::min(level, lowest.value_or(level));
    return lowest.value_or(GetMaxMysteryLevel(unit)); // the highest level counts only after the whole curve
}

int CData::GetNeedExpNextMysteryLevel(const CTCharacter* unit, int exp) const {
    if (!unit) return 0;
    // The row of the present level is the right one, not that of the next, because its total is
    // where the level ends.
    const CTMysteryMastery* row = GetMysteryMastery(unit->mystery_exp_table_id, GetMysteryLevel(unit, exp));
    return row ? row->cumlativeExp - exp : 0;
}

int CData::GetMaxMysteryLevel(const CSaveCard* card) const {
    return card ? GetMaxMysteryLevel(getCharacterData(card->tid)) : 0;
}

int CData::GetMysteryLevel(const CSaveCard* card) const {
    return card ? GetMysteryLevel(getCharacterData(card->tid), card->mysteryExp) : 0;
}

int CData::GetNeedExpNextMysteryLevel(const CSaveCard* card) const {
    return card ? GetNeedExpNextMysteryLevel(getCharacterData(card->tid), card->mysteryExp) : 0;
}

int mysteryExperience(const CTItem* material) {
    if (!material) return 0;
    // A book keeps its rarity text in value1, so its experience stands in value2. Text that is not
    // a number counts as 0.
    const bool isBook = material->type == ITEM_EFFECT_TYPE::BOOK;
    return engine::parseNumber<int>(isBook ? material->value2 : material->value1).value_or(0);
}

// The whole part counts completed levels and the fraction is the share of the current one. With
// levels of 100 and 200 and an experience of 150, the first row adds 1 and the second gives (200 +
// 150 - 300) / 200, so 1.25 in all. The rows must come in rising order, as the first one above the
// experience ends the loop. The offset is added to the fraction without choosing another row.
float CData::GetMysteryExpProgress(const CSaveCard* card, int offset) const {
    const CTCharacter* unit = card ? getCharacterData(card->tid) : nullptr;
    if (!unit) return 0;
    float progress = 0;
    for (const auto& [level, row] : GetMysteryMastery(unit->mystery_exp_table_id)) {
        if (row->cumlativeExp > card->mysteryExp) {
            // A level of no width would divide by 0.
            if (row->exp == 0) return progress;
            return progress +
                   float(offset + row->exp + card->mysteryExp - row->cumlativeExp) / float(row->exp);
        }
        ++progress;
    }
    return progress;
}
