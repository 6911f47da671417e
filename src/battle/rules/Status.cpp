/*
 * Builds a Status from one source at a time: a record's own stats, equipment, the effects of a
 * tile, or one buf; add sums two of them. The tile and buf versions hold just the change, with
 * percentages taken from the record's own value and not from a sum, so they do not compound.
 * Characters and enemies share templates, while map objects bring only hit points and move.
 */
#include "battle/rules/Status.h"

#include "data/CData.h"
#include "data/Enemy.h"
#include "data/Equip.h"
#include "data/Skill.h"
#include "data/Unit.h"
#include "toolkit/Maths.h"

namespace {

// A stat, the column of the unit's record that it comes from, and the flag by which an effect changes it.
template <class Record>
struct Column {
    int Status::*stat;
    int Record::*own;
    bool CTBuf::*flag;
};

// A row here makes a stat both copied by ownStats and open to bufs. maxhp and move have none, so
// bufs leave them alone.
template <class Record>
constexpr Column<Record> COLUMNS[] = {
    {&Status::atk, &Record::atk, &CTBuf::atk},
    {&Status::def, &Record::def, &CTBuf::def},
    {&Status::mdef, &Record::mdef, &CTBuf::mdef},
    {&Status::physic_guard, &Record::physic_guard, &CTBuf::physic_guard},
    {&Status::physic_perforate, &Record::physic_perforate, &CTBuf::physic_perforate},
    {&Status::physic_mitig, &Record::physic_mitig, &CTBuf::physic_mitig},
    {&Status::physic_avoid, &Record::physic_avoid, &CTBuf::physic_avoid},
    {&Status::magic_guard, &Record::magic_guard, &CTBuf::magic_guard},
    {&Status::magic_perforate, &Record::magic_perforate, &CTBuf::magic_perforate},
    {&Status::magic_mitig, &Record::magic_mitig, &CTBuf::magic_mitig},
    {&Status::magic_avoid, &Record::magic_avoid, &CTBuf::magic_avoid},
    {&Status::critical, &Record::critical, &CTBuf::critical},
    {&Status::poison_resist, &Record::poison_resist, &CTBuf::poison_resist},
    {&Status::sleep_resist, &Record::sleep_resist, &CTBuf::sleep_resist},
    {&Status::paralysis_resist, &Record::paralysis_resist, &CTBuf::paralysis_resist},
    {&Status::silence_resist, &Record::silence_resist, &CTBuf::silence_resist},
};

// A kind of movement without a record gives 0 points.
int movePoints(MOVE_TYPE move) {
    const CTMoveType* const type = CData::I()->getMoveTypeData(move);
    return type ? type->move : 0;
}

template <class Record>
Status ownStats(const Record& record) {
    Status status;
    status.maxhp = record.hp;
    for (const auto& column : COLUMNS<Record>) status.*column.stat = record.*column.own;
    status.move = movePoints(record.move);
    return status;
}

// The fraction is dropped: value 5 and valueP 10 on an own 128 give 5 + 12.8, so 17. A tile
// without the effect gives 0.
int tileValue(const TileEffects& tile, TILE_EFFECT effect, int own) {
    const auto* const found = tile.find(effect);
    return found ? (*found)->value + (*found)->valueP * own / 100 : 0;
}

Status tileMove(const TileEffects& tile) {
    Status status;
    // With an own value of 0 the percentage adds nothing, and only the flat value counts.
    status.move = tileValue(tile, TILE_EFFECT::MOVE, 0);
    return status;
}

template <class Record>
Status tileStats(const Record& record, const TileEffects& tile) {
    Status status = tileMove(tile);
    status.atk = tileValue(tile, TILE_EFFECT::ATK, record.atk);
    status.def = tileValue(tile, TILE_EFFECT::DEF, record.def);
    status.mdef = tileValue(tile, TILE_EFFECT::MDEF, record.mdef);
    return status;
}

template <class Record>
Status bufStats(const Record& record, const CTBuf& buf) {
    Status status;
    // Rounds the percentage up, unlike tiles: value 5 and valueP 10 on an own 128 give 5 + 13 =
    // 18. With valueP -10, -12.8 becomes -12.
    for (const auto& column : COLUMNS<Record>)
        if (buf.*column.flag)
            status.*column.stat = buf.value + Vel::C::ceil(float(buf.valueP * record.*column.own) / 100.0f);
    // This stat has no row in COLUMNS, so valueP plays no part.
    if (buf.element_intense) status.element_intense = buf.value;
    // Only the address is kept, so the buf must outlive each Status that points to it.
    status.buf = &buf;
    return status;
}

} // namespace

Status::Status(const CTCharacter& unit) : Status(ownStats(unit)) {}
Status::Status(const CTEnemyData& enemy) : Status(ownStats(enemy)) {}
Status::Status(const CTMapObject& object) : maxhp(object.hp), move(movePoints(object.move)) {}

// Equipment has its own list apart from COLUMNS, so a new stat must be added here too. Avoidance
// and move are not taken from it.
Status::Status(const CTEquip& equip)
    : maxhp(equip.hp), atk(equip.atk), def(equip.def), mdef(equip.mdef), physic_guard(equip.physic_guard),
      physic_perforate(equip.physic_perforate), physic_mitig(equip.physic_mitig),
      magic_guard(equip.magic_guard), magic_perforate(equip.magic_perforate), magic_mitig(equip.magic_mitig),
      critical(equip.critical), poison_resist(equip.poison_resist), sleep_resist(equip.sleep_resist),
      paralysis_resist(equip.paralysis_resist), silence_resist(equip.silence_resist) {}

Status::Status(const CTCharacter& unit, const TileEffects& tile) : Status(tileStats(unit, tile)) {}
Status::Status(const CTEnemyData& enemy, const TileEffects& tile) : Status(tileStats(enemy, tile)) {}
// The object's record is not read, since a tile changes nothing but its move.
Status::Status(const CTMapObject&, const TileEffects& tile) : Status(tileMove(tile)) {}

Status::Status(const CTCharacter& unit, const CTBuf& buf) : Status(bufStats(unit, buf)) {}
Status::Status(const CTEnemyData& enemy, const CTBuf& buf) : Status(bufStats(enemy, buf)) {}

// Changes a in place and returns it. Pointers cannot be added, so buf is no part of the sum and a
// keeps its own.
Status& Status::add(Status& a, const Status& b) {
    engine::forEachMember<Status>([&](const auto& stat) { a.*stat.pointer += b.*stat.pointer; });
    return a;
}
