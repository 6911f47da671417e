/*
 * Prepares the skill tables as their rows are read, and answers look-ups in them. Areas come as
 * JSON inside a row and are parsed first; a skill then copies the areas that it names, so the
 * radius table has to be loaded before the skills. Condition texts are cut at their outermost
 * brackets, and _p calls itself on each group, so a parsed condition is a tree of lists. Effect
 * scripts are parsed once, while reading, and handed out as copies.
 */
#include "data/Skill.h"

#include "data/CData.h"
#include "data/MasterTables.h"
#include "toolkit/DataStore.h"
#include "toolkit/RecordMapper.h"

#include <algorithm>

// When the text cannot be read, the area keeps its defaults: no points, type NONE, not random.
void CTSkillRadius::afterRead() {
    if (auto read = Vel::readRecord<CTRadiusPoints>(json)) area = std::move(*read);
}

void CTSkillData::afterRead() {
    // Only the upper end is cut: 250 hits become 100, while smaller values stay as read.
    constexpr int MOST = 100; // each hit and each tile of the range takes its time
    attack_count = std::min(attack_count, MOST);
    range = std::min(range, MOST);

    const CData* const data = CData::I();
    // Copies one area into the fields given. An empty or unknown id leaves them at their defaults,
    // and since the points are copied, a later load of the radius table does not reach skills that
    // were already read.
    const auto take = [&](const std::string& id, std::vector<CTRadiusPoint>& points, RADIUS_TYPE& kind,
                          bool& atRandom) {
        const CTSkillRadius* found = data && !id.empty() ? data->getSkillRadiusData(id) : nullptr;
        if (!found) return;
        points = found->area.list;
        kind = found->area.type;
        atRandom = found->area.random;
    };
    take(radius_id, radius, radiusType, random);
    take(buf1_radius_id, buf1_radius, buf1_radiusType, buf1_random);
    take(buf2_radius_id, buf2_radius, buf2_radiusType, buf2_random);
    take(buf3_radius_id, buf3_radius, buf3_radiusType, buf3_random);
    take(buf4_radius_id, buf4_radius, buf4_radiusType, buf4_random);
    take(buf5_radius_id, buf5_radius, buf5_radiusType, buf5_random);
}

// Slot 2 gives the columns that start with buf3. Texts and points come back as references into
// this skill, so a Buf must not outlive it.
CTSkillData::Buf CTSkillData::buf(int slot) const {
    switch (slot) {
    case 0:
        return {buf1, buf1_condition, buf1_target, buf1_prob, buf1_radius_id, buf1_radius, buf1_radiusType,
            buf1_random};
    case 1:
        return {buf2, buf2_condition, buf2_target, buf2_prob, buf2_radius_id, buf2_radius, buf2_radiusType,
            buf2_random};
    case 2:
        return {buf3, buf3_condition, buf3_target, buf3_prob, buf3_radius_id, buf3_radius, buf3_radiusType,
            buf3_random};
    case 3:
        return {buf4, buf4_condition, buf4_target, buf4_prob, buf4_radius_id, buf4_radius, buf4_radiusType,
            buf4_random};
    case 4:
        return {buf5, buf5_condition, buf5_target, buf5_prob, buf5_radius_id, buf5_radius, buf5_radiusType,
            buf5_random};
    default: throw std::out_of_range("a skill has five effects");
    }
}

void CTSkillEffectData::afterRead() {
    effectData = Vel::DataStore::fromJson(std::move(json));
    // A string that was moved from has no fixed content, so it is emptied explicitly.
    json.clear();
}

// --- conditions ---

const ConditionWords<CTSkillCondition::C> CTSkillCondition::C_DICT{
    {"c_none", C::NONE},
    {"c_weapon", C::WEAPON},
    {"c_move", C::MOVE},
    {"c_element", C::ELEMENT},
    {"c_hp", C::HP},
    {"c_atk", C::ATK},
    {"c_def", C::DEF},
    {"c_mdef", C::MDEF},
    {"c_turn", C::TURN},
    {"c_phase", C::PHASE},
    {"c_alive", C::ALIVE},
    {"c_damage", C::DAMAGE},
    {"c_buf", C::BUF},
    {"c_attack_me", C::ATTACK_ME},
    {"c_attack_enemy", C::ATTACK_ENEMY},
    {"c_enable_counter", C::ENABLE_COUNTER},
    {"c_enable_chase", C::ENABLE_CHASE},
};
const ConditionWords<CTSkillCondition::T> CTSkillCondition::T_DICT{
    {"t_action", T::ACTION},
    {"t_self_start_phase", T::SELF_START_PHASE},
    {"t_opos_start_phase", T::OPOS_START_PHASE},
    {"t_self_end_phase", T::SELF_END_PHASE},
    {"t_opos_end_phase", T::OPOS_END_PHASE},
};
const ConditionWords<CTSkillCondition::B> CTSkillCondition::B_DICT{
    {"b_none", B::NONE},
    {"b_before", B::BEFORE},
    {"b_pre", B::PRE},
    {"b_post", B::POST},
    {"b_re_pre", B::RE_PRE},
    {"b_re_post", B::RE_POST},
    {"b_after", B::AFTER},
    {"b_mystery", B::MYSTERY},
};

// Blanks go before the parsing, because _p would otherwise keep them as part of the operands.
void CTSkillCondition::afterRead() {
    std::erase(code, ' ');
    condition = _p(code);
}

namespace {

// A part of a condition text: a group, without its brackets, or what stands between groups.
struct Piece {
    std::string_view text;
    bool isGroup;
};

// Notes where each outermost group opens and closes; deeper brackets only change the depth and
// stay in the group's text. "a&&(b||c)" has its borders at 3 and 8 and gives "a&&", the group
// "b||c" and an empty rest.
std::vector<Piece> cutGroups(std::string_view code) {
    std::vector<size_t> borders;
    int depth = 0;
    for (size_t i = 0; i < code.size(); ++i) {
        if (code[i] == '(' && depth++ == 0) borders.push_back(i);
        if (code[i] == ')' && --depth == 0) borders.push_back(i);
    }
    // A group that is not closed leaves an odd number of borders. Clearing them keeps the loop
    // below from reading past the end, and the brackets stay in the text.
    if (borders.size() % 2 != 0) borders.clear(); // not balanced: taken as one text

    std::vector<Piece> pieces;
    size_t from = 0;
    for (size_t i = 0; i < borders.size(); i += 2) {
        pieces.push_back({code.substr(from, borders[i] - from), false});
        pieces.push_back({code.substr(borders[i] + 1, borders[i + 1] - borders[i] - 1), true});
        from = borders[i + 1] + 1;
    }
    pieces.push_back({code.substr(from), false});
    return pieces;
}

// Adds the operands and operators of a text without groups.
void addOperands(ConditionList& list, std::string_view text) {
    while (!text.empty()) {
        // npos is the largest size_t, so the minimum is the nearer operator, and npos only when
        // neither is left.
        const size_t at = std::min(text.find("&&"), text.find("||"));
        // At 0 the text starts with an operator, as "&&b" does after a group, and no empty operand
        // is added. At npos the whole rest is the operand.
        if (at != 0) list.emplace_back(std::string(text.substr(0, at)));
        if (at == text.npos) return;
        list.emplace_back(std::string(text.substr(at, 2)));
        text.remove_prefix(at + 2);
    }
}

} // namespace

// Groups inside a group are found by the nested call, which sees them as outermost. The pieces
// come in the order of the text, so operators keep their place between operands.
ConditionList CTSkillCondition::_p(std::string_view code) {
    ConditionList list;
    for (const Piece& piece : cutGroups(code)) {
        if (piece.isGroup)
            list.emplace_back(_p(piece.text));
        else
            addOperands(list, piece.text);
    }
    return list;
}

// Each nested group gets a head that is one blank longer, which indents it below its list.
std::string CTSkillCondition::list_log(const ConditionList& list, const std::string& head) {
    std::string log = head + "[\n";
    for (const ConditionItem& item : list)
        log += item.group() ? list_log(*item.group(), head + " ") : head + " " + *item.text() + "\n";
    return log + head + "]\n";
}

// --- look-ups ---

const CTSkillData* CData::getSkillData(std::string_view id) const {
    return tables_->m_SkillData.find(id);
}
const Table<std::string, CTSkillData>* CData::getSkillList() const {
    return tables_->m_SkillData.get();
}
const CTSkillRadius* CData::getSkillRadiusData(std::string_view id) const {
    return tables_->m_SkillRadius.find(id);
}
const Table<std::string, CTSkillEffectData>* CData::getSkillEffectList() const {
    return tables_->m_SkillEffectData.get();
}
const CTSkillCondition* CData::getSkillCondition(std::string_view id) const {
    return tables_->m_SkillCondition.find(id);
}
const CTBuf* CData::getBuf(std::string_view id) const {
    return tables_->m_Buf.find(id);
}

// The result is not null: an unknown id or a script that was not parsed gives an empty store. Each
// call makes a new DataStore, so replacing entries in it leaves the one in the table as it is.
Vel::DataRef CData::getSkillEffectData(std::string_view id) const {
    const CTSkillEffectData* effect = tables_->m_SkillEffectData.find(id);
    return effect && effect->effectData ? std::make_shared<Vel::DataStore>(*effect->effectData)
                                        : std::make_shared<Vel::DataStore>();
}

// The factor is 1 when the attacker has no row or the defender is none of the five elements in it.
float CData::getElementAdvantage(Element attack, Element defence) const {
    const CTElementAdvantage* row = tables_->m_ElementAdvantage.find(attack);
    if (!row) return 1;
    const auto factor = row->values.find(defence);
    return factor == row->values.end() ? 1 : factor->second;
}
