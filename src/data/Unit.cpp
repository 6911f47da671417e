/*
 * Works out a unit's stats at a level and finds the evolutions, skills and home voice lines that
 * belong to it. A stat starts from its table row, grows with the level and then gains the bonuses
 * of status effects, whose percentages count from the grown value. One list of growing stats and
 * one of raised stats drive both the full copy of a unit and the single-stat path, so the two
 * agree. A saved card supplies level, luck and learned skills. Choosing login lines also reads the
 * last login and may clear the played lines in the save.
 */
#include "data/Unit.h"

#include "data/Battle.h"
#include "data/CData.h"
#include "data/Growth.h"
#include "data/MasterTables.h"
#include "data/Skill.h"
#include "engine/Time.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"
#include "toolkit/DateTime.h"

#include <algorithm>
#include <ctime>

// --- stats at a level ---

namespace {

// Pairs a stat with its own growth factor through member pointers, so that one loop can serve them
// all.
struct GrowingStat {
    int CTCharacter::*stat;
    float CTCharacter::*growth;
};
// Stats not listed here, such as luck, hit and the resistances, stay the same at every level. A
// stat added here grows in the full copy and in statAt alike.
constexpr GrowingStat GROWING[] = {
    {&CTCharacter::hp, &CTCharacter::hp_growth},
    {&CTCharacter::atk, &CTCharacter::atk_growth},
    {&CTCharacter::def, &CTCharacter::def_growth},
    {&CTCharacter::mdef, &CTCharacter::mdef_growth},
    {&CTCharacter::speed, &CTCharacter::speed_growth},
    {&CTCharacter::physic_guard, &CTCharacter::physic_guard_growth},
    {&CTCharacter::physic_perforate, &CTCharacter::physic_perforate_growth},
    {&CTCharacter::magic_guard, &CTCharacter::magic_guard_growth},
    {&CTCharacter::magic_perforate, &CTCharacter::magic_perforate_growth},
    {&CTCharacter::critical, &CTCharacter::critical_growth},
};

// Ties the flag by which an effect says that it raises a stat to the stat itself.
struct RaisedStat {
    bool CTBuf::*flag;
    int CTCharacter::*stat;
    int CTCharacter::*added; // where the copy tells what was added, or none
};
// Each stat stands in one row only. A second row for it would count its percentages from a value
// that the first had already raised. Speed and luck have no row, so no effect changes them here.
constexpr RaisedStat RAISED[] = {
    {&CTBuf::maxhp, &CTCharacter::hp, &CTCharacter::hp_add},
    {&CTBuf::atk, &CTCharacter::atk, &CTCharacter::atk_add},
    {&CTBuf::def, &CTCharacter::def, &CTCharacter::def_add},
    {&CTBuf::mdef, &CTCharacter::mdef, &CTCharacter::mdef_add},
    {&CTBuf::physic_guard, &CTCharacter::physic_guard, nullptr},
    {&CTBuf::physic_perforate, &CTCharacter::physic_perforate, nullptr},
    {&CTBuf::physic_mitig, &CTCharacter::physic_mitig, nullptr},
    {&CTBuf::physic_avoid, &CTCharacter::physic_avoid, nullptr},
    {&CTBuf::magic_guard, &CTCharacter::magic_guard, nullptr},
    {&CTBuf::magic_perforate, &CTCharacter::magic_perforate, nullptr},
    {&CTBuf::magic_mitig, &CTCharacter::magic_mitig, nullptr},
    {&CTBuf::magic_avoid, &CTCharacter::magic_avoid, nullptr},
    {&CTBuf::critical, &CTCharacter::critical, nullptr},
    {&CTBuf::poison_resist, &CTCharacter::poison_resist, nullptr},
    {&CTBuf::sleep_resist, &CTCharacter::sleep_resist, nullptr},
    {&CTBuf::paralysis_resist, &CTCharacter::paralysis_resist, nullptr},
    {&CTBuf::silence_resist, &CTCharacter::silence_resist, nullptr},
};

// Sums the effects that carry the flag. Each percentage counts from the same plain value and is
// rounded up on its own: two effects of 5 percent on 250 give 13 + 13 = 26, not 25.
int bonusOf(const std::vector<const CTBuf*>& bufs, bool CTBuf::*flag, int plain) {
    int bonus = 0;
    for (const CTBuf* buf : bufs)
        if (buf->*flag) bonus += buf->value + Vel::C::ceil(float(buf->valueP * plain) / 100);
    return bonus;
}

} // namespace

// Call it on a table row, not on a copy already at a level: the stats it reads are taken as those
// of level 1, and a levelled copy would grow a second time.
CTCharacter CTCharacter::getDataForPicturebook(int level, int luck) const {
    CTCharacter copy = *this;
    for (const GrowingStat& each : GROWING)
        copy.*each.stat = grownTo(level, this->*each.stat, this->*each.growth);
    copy.luck = luck;
    return copy;
}

// Here the additional luck goes on top of the unit's own, while the picture book call replaces it.
CTCharacter CTCharacter::getDataWithStatus(int level, int additionalLuck) const {
    return getDataForPicturebook(level, luck + additionalLuck);
}

CTCharacter CTCharacter::getDataWithStatus(
    int level, int additionalLuck, const std::vector<const CTBuf*>& bufs) const {
    // Growth has to come first, since the bonuses below take their percentages from the levelled
    // stats.
    CTCharacter copy = getDataWithStatus(level, additionalLuck);
    if (bufs.empty()) return copy;
    for (const auto& [flag, stat, added] : RAISED) {
        // The stat is read before it is raised, so the bonus rests on the plain value. With 200
        // atk at the level and one effect of +10 and 15 percent, the bonus is 10 + 30 = 40; atk
        // becomes 240 and atk_add 40.
        const int bonus = bonusOf(bufs, flag, copy.*stat);
        copy.*stat += bonus;
        if (added) copy.*added = bonus;
    }
    return copy;
}

// Gives one stat as the full copy would hold it, without copying the unit. The steps must keep the
// order of getDataWithStatus: additional luck, growth, then bonuses. The *_add fields are not
// worked out here.
int statAt(const CTCharacter& unit, int CTCharacter::*stat, int level, int additionalLuck,
    const std::vector<const CTBuf*>& bufs) {
    int value = unit.*stat + (stat == &CTCharacter::luck ? additionalLuck : 0);
    for (const GrowingStat& each : GROWING)
        if (each.stat == stat) value = grownTo(level, value, unit.*each.growth);
    // At most one row matches, so the value passed in is still the one without bonuses.
    for (const RaisedStat& each : RAISED)
        if (each.stat == stat) value += bonusOf(bufs, each.flag, value);
    return value;
}

// The columns hold whole percents; dividing by 100.0f keeps the fraction, so 150 becomes 1.5 and
// 25 becomes 0.25.
float CTCharacter::getSPMoveType(MOVE_TYPE move) const {
    switch (move) {
    case MOVE_TYPE::WALK: return spatk_walk / 100.0f;
    case MOVE_TYPE::HEAVY: return spatk_heavy / 100.0f;
    case MOVE_TYPE::EQUE: return spatk_eque / 100.0f;
    case MOVE_TYPE::FLY: return spatk_fly / 100.0f;
    default: return 0;
    }
}

float CTCharacter::getSPElementType(Element element) const {
    switch (element) {
    case Element::FIRE: return spatk_fire / 100.0f;
    case Element::AQUA: return spatk_aqua / 100.0f;
    case Element::WOOD: return spatk_wood / 100.0f;
    case Element::LIGHT: return spatk_light / 100.0f;
    case Element::DARK: return spatk_dark / 100.0f;
    default: return 0;
    }
}

float CTCharacter::getSPWeaponType(EQUIP_TYPE weapon) const {
    switch (weapon) {
    case EQUIP_TYPE::SWORD: return spatk_sword / 100.0f;
    case EQUIP_TYPE::AXE: return spatk_axe / 100.0f;
    case EQUIP_TYPE::SPEAR: return spatk_spear / 100.0f;
    // The column for bows is called spatk_arch.
    case EQUIP_TYPE::BOW: return spatk_arch / 100.0f;
    case EQUIP_TYPE::HAND: return spatk_hand / 100.0f;
    case EQUIP_TYPE::BOOK: return spatk_book / 100.0f;
    case EQUIP_TYPE::WAND: return spatk_wand / 100.0f;
    default: return 0;
    }
}

// Null for an id without a unit; the methods below test for that before they use the result.
const CTCharacter* CData::getCharacterData(std::string_view id) const {
    return tables_->m_CharacterList.find(id);
}
const Table<std::string, CTCharacter>* CData::getCharacterList() const {
    return tables_->m_CharacterList.get();
}
const CTCharacterImage* CData::getCharacterImageData(std::string_view resourceId) const {
    return tables_->m_CharacterImageList.find(resourceId);
}
const Rows<CTCharacterEvolution>& CData::getEvolutioinList(std::string_view familyId) const {
    return tables_->m_characterEvolution.find(familyId);
}
const Rows<CTCharacterSkill>& CData::getCharacterSkill(std::string_view familyId) const {
    return tables_->m_characterSkill.find(familyId);
}

// Without skills: only growth and additional luck count. An unknown id gives no value rather than
// a unit of zeros.
std::optional<CTCharacter> CData::getCharacterDataWithStatus(
    std::string_view id, int level, int additionalLuck) const {
    const CTCharacter* unit = getCharacterData(id);
    if (!unit) return std::nullopt;
    return unit->getDataWithStatus(level, additionalLuck);
}

namespace {

// What the status skills among them add.
Rows<CTBuf> statusBufs(const Rows<CTSkillData>& skills) {
    Rows<CTBuf> bufs;
    for (const CTSkillData* skill : skills) {
        // Skills of other types add nothing to the stats shown for a unit, even if their slots
        // name effects.
        if (skill->type != SKILL_TYPE::STATUS) continue;
        // Slots whose id finds no effect are passed over. Nothing removes duplicates, so an effect
        // named by two skills counts twice.
        for (int slot = 0; slot < CTSkillData::BUF_NUM; ++slot)
            if (const CTBuf* buf = CData::I()->getBuf(skill->buf(slot).id)) bufs.push_back(buf);
    }
    return bufs;
}

// Skills are looked up by the card's own id, not by its unit id `tid`, so two cards of one unit
// can differ. Without a save the list is empty, and learned ids without skill data are left out.
Rows<CTSkillData> learnedSkills(const CSaveCard& card) {
    Rows<CTSkillData> skills;
    if (const CSave* save = CSave::I())
        for (const auto& [id, learned] : save->GetCardSkilList(card.id))
            if (const CTSkillData* skill = CData::I()->getSkillData(learned->skillId))
                skills.push_back(skill);
    return skills;
}

} // namespace

std::optional<CTCharacter> CData::getCharacterDataWithStatus(
    std::string_view id, int level, int additionalLuck, const Rows<CTSkillData>& skills) const {
    const CTCharacter* unit = getCharacterData(id);
    if (!unit) return std::nullopt;
    return unit->getDataWithStatus(level, additionalLuck, statusBufs(skills));
}

// The whole path for a card in the save: its unit, level and luck, and the effects of the status
// skills it has learned. A null card gives no value.
std::optional<CTCharacter> CData::getCharacterDataWithStatus(const CSaveCard* card) const {
    if (!card) return std::nullopt;
    return getCharacterDataWithStatus(card->tid, card->level, card->additionalLuck, learnedSkills(*card));
}

// The same number as that field in the card's full copy, but 0 when the card's unit is unknown.
int statOf(const CSaveCard& card, int CTCharacter::*stat) {
    const CTCharacter* unit = CData::I()->getCharacterData(card.tid);
    if (!unit) return 0;
    return statAt(*unit, stat, card.level, card.additionalLuck, statusBufs(learnedSkills(card)));
}

std::optional<CTCharacter> CData::getCharacterDataForPicturebook(
    std::string_view id, int level, int luck) const {
    const CTCharacter* unit = getCharacterData(id);
    if (!unit) return std::nullopt;
    return unit->getDataForPicturebook(level, luck);
}

// --- families ---

const CTCharacterEvolution* CData::getCharacterEvolution(std::string_view familyId, int rarity) const {
    return firstOf(getEvolutioinList(familyId), [&](const auto& step) { return step.rarity == rarity; });
}

// If several steps are marked as default, the first in the list counts.
const CTCharacterEvolution* CData::getCharacterEvolutionByDefault(std::string_view familyId) const {
    return firstOf(getEvolutioinList(familyId), [](const auto& step) { return step.defaultFlg; });
}

// One unit for each family, at the rarity of its default step. Families without such a step, or
// without a unit of that rarity, are left out.
Rows<CTCharacter> CData::getDefaultCharacterList() const {
    Rows<CTCharacter> units;
    // The index is dereferenced below, so a table that is not there has to end the search here.
    if (!tables_->m_characterEvolution) return units;
    for (const auto& [familyId, steps] : *tables_->m_characterEvolution.index) {
        const CTCharacterEvolution* step = getCharacterEvolutionByDefault(familyId);
        if (!step) continue;
        const CTCharacter* unit = tables_->m_CharacterList.first(
            [&](const CTCharacter& each) { return each.cId2 == step->id && each.rarity == step->rarity; });
        if (unit) units.push_back(unit);
    }
    return units;
}

// Steps count from 1 in the order of the unit table. The countdown runs only on units of the
// family, because && stops at the others: for step 2 the first match leaves 1 and the second
// reaches 0 and is returned. A step of 0 or less finds none.
const CTCharacter* CData::GetCharacterByCID2AndEvoStep(std::string_view familyId, int step) const {
    return tables_->m_CharacterList.first(
        [&](const CTCharacter& unit) { return unit.cId2 == familyId && --step == 0; });
}

std::optional<std::string> CData::GetCid2ByCharacterTid(std::string_view id) const {
    const CTCharacter* unit = getCharacterData(id);
    if (!unit) return std::nullopt;
    return unit->cId2;
}

// The result includes the unit that was asked for.
Rows<CTCharacter> CData::getIdenticalCharacter(std::string_view id) const {
    const CTCharacter* unit = getCharacterData(id);
    // An empty family id would otherwise gather all units that have none, as if they were one
    // character.
    if (!unit || unit->cId2.empty()) return {};
    return tables_->m_CharacterList.select([&](const CTCharacter& each) { return each.cId2 == unit->cId2; });
}

// --- skills ---

const CTCharacterSkill* CData::getCharacterSkill(std::string_view familyId, std::string_view skillId) const {
    return firstOf(getCharacterSkill(familyId), [&](const auto& row) { return row.skillId == skillId; });
}

// Needs the skill's own data as well as the family's row; a row that names an unknown skill is
// never released.
bool CData::IsSkillReleased(
    std::string_view familyId, std::string_view skillId, int rarity, int level, int grade) const {
    const CTCharacterSkill* row = getCharacterSkill(familyId, skillId);
    return getSkillData(skillId) && row && row->isReleasedAt(rarity, level, grade);
}

std::string CData::getSkillDescription(
    std::string_view familyId, std::string_view skillId, int rarity, int level, int grade) const {
    const CTSkillData* skill = getSkillData(skillId);
    // Tested before the family's row is looked up: mystery skills show their description without a
    // row and whatever the unit has reached.
    if (skill && skill->type == SKILL_TYPE::MYSTERY) return skill->desc;
    const CTCharacterSkill* row = getCharacterSkill(familyId, skillId);
    if (!skill || !row) return CMSG::T("UNEQUIPABLE_SKILL");
    if (row->isReleasedAt(rarity, level, grade)) return skill->desc;

    std::string needs; // all of them, met or not
    // A requirement below 1 is no requirement and gets no text. Rarity 3, level 0 and grade 2 give
    // the rarity and grade texts only.
    if (row->rarity >= 1) needs += CMSG::T("NEED_RARITY", row->rarity);
    if (row->lv >= 1) needs += CMSG::T("NEED_LEVEL", row->lv);
    if (row->grade >= 1) needs += CMSG::T("NEED_GRADE", row->grade);
    return needs;
}

// --- home voices ---

namespace {

// Whether m/d lies from one date to the other; a span may go over the end of the year.
bool isInDates(const CTCharacterHomeVoice& line, int m, int d) {
    // These two look only at the first and last month of the span; the months between are added
    // below.
    const bool afterStart = m == line.startMonth && d >= line.startDay;
    const bool beforeEnd = m == line.endMonth && d <= line.endDay;
    if (line.startMonth == line.endMonth) return afterStart && beforeEnd;
    if (line.startMonth < line.endMonth)
        return afterStart || beforeEnd || (line.startMonth < m && m < line.endMonth);
    // The span goes over the new year. For 12/20 to 1/5, 12/25 passes by its start, 1/3 by its
    // end, and 11/30 fails all four tests.
    return afterStart || beforeEnd || m > line.startMonth || m < line.endMonth;
}

// By the device's own clock and time zone.
Vel::DateTime localNow() {
    // The clock counts milliseconds, while localtime_r takes seconds.
    const std::time_t seconds = engine::Time::now() / 1000;
    std::tm parts{};
    localtime_r(&seconds, &parts);
    // Adding the zone's offset makes rounding down to days give the local date. At nine hours
    // ahead, 20:00 UTC becomes 05:00 of the next day.
    return Vel::DateTime(std::chrono::seconds(seconds + parts.tm_gmtoff));
}

bool isInHours(const CTCharacterHomeVoice& line, int hour) {
    const auto covers = [&](int h) { return line.startTime <= h && h <= line.endTime; };
    // The second test reaches spans past midnight: for 22 to 26, one o'clock fails as 1 but passes
    // as 25. The end hour counts in full, so that span lasts until 2:59.
    return covers(hour) || covers(hour + 24);
}

} // namespace

// Gives all lines that fit now, in table order; the choice among them is the caller's. Asking for
// LOGIN lines can change the save, asking for others does not.
Rows<CTCharacterHomeVoice> CData::getCharacterHomeVoiceData(std::string_view resourceId, HV_FIRE fire) const {
    using namespace std::chrono;
    Rows<CTCharacterHomeVoice> lines;
    if (!tables_->m_CharacterHomeVoiceList) return lines;

    const Vel::DateTime now = localNow();
    const local_days today = floor<days>(now);
    const year_month_day date(today);
    const int hour = int(floor<hours>(now - today).count());

    CSave* const save = CSave::I();
    const auto lastLogin = save ? save->GetLastloginDate() : std::nullopt;
    // Compares today's midnight with the last login: yesterday 23:50 clears the list, today 08:00
    // keeps it. This must come before the lines are filtered, or yesterday's lines would still
    // count as played. It happens on each LOGIN call until the last login date moves to today.
    if (fire == HV_FIRE::LOGIN && lastLogin && today > *lastLogin) save->resetPlayedHomeVoiceList();
    // Lines are recognised by idx, since many share one resource id. Without a save none counts as
    // played.
    const auto wasPlayed = [&](const CTCharacterHomeVoice& line) {
        return save &&
               std::ranges::count(save->getPlayedHomeVoiceList(), line.idx, &CTCharacterHomeVoice::idx) > 0;
    };
    // Holidays are compared by date alone, whatever their time of day. Without a holiday table no
    // day is one.
    const auto isHoliday = [&] {
        return tables_->m_HolidayList &&
               std::ranges::any_of(*tables_->m_HolidayList.index,
                   [&](const CTHoliday* holiday) { return floor<days>(holiday->datetime) == today; });
    };
    const auto greetsNow = [&](const CTCharacterHomeVoice& line) {
        switch (line.login_type) {
        // Without a known last login nobody has come back. With a login_param of 72, the line
        // needs at least three full days away.
        case HV_LOGIN_TYPE::COME_BACK: return lastLogin && now - *lastLogin >= hours(line.login_param);
        case HV_LOGIN_TYPE::DAY_COUNT: return false;
        case HV_LOGIN_TYPE::HOLIDAY: return isHoliday();
        default: return true;
        }
    };

    for (const CTCharacterHomeVoice* line : *tables_->m_CharacterHomeVoiceList.index) {
        if (line->id != resourceId || line->fire != fire) continue;
        // Only login lines are held back once played or tied to a login type; for other occasions
        // both are ignored.
        if (fire == HV_FIRE::LOGIN && (wasPlayed(*line) || !greetsNow(*line))) continue;
        // Date and hour both come from the one reading of the clock above, so they cannot fall on
        // different sides of midnight.
        if (isInDates(*line, int(unsigned(date.month())), int(unsigned(date.day()))) &&
            isInHours(*line, hour))
            lines.push_back(line);
    }
    return lines;
}
