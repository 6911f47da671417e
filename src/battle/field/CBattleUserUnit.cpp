/*
 * Builds a unit of the field from a card of the player or of a supporter. init() fetches the
 * character's data, lets the base class place the unit, then copies the traits, makes the skills
 * and the status blocks, and only then fills the hit points and makes the figure. Base, tile,
 * leader's skill and equipment have status blocks of their own, so that one can be replaced
 * without touching the others.
 */
#include "battle/field/CBattleUserUnit.h"

#include "battle/field/Figure.h"
#include "data/CData.h"
#include "data/Equip.h"
#include "state/CSave.h"
#include "toolkit/Maths.h"

void CBattleUserUnit::init(int index, const std::string& id, const std::string& tid, const std::string& rid,
    TilePos firstPos, engine::Vec2 tileSize) {
    // Set first: placing the unit on its tile needs these. A unit of the player's own counts with what it has
    // learned.
    m_characterData = m_bIsFriend ? CData::I()->getCharacterDataWithStatus(
                                        tid, m_cardData->level, m_cardData->additionalLuck)
                                  : CData::I()->getCharacterDataWithStatus(m_cardData.get());
    moveType = CData::I()->getMoveTypeData(m_characterData->move);
    CBattleUnitBase::init(index, id, tid, rid, firstPos, tileSize);

    userUnit = true;
    supportUnit = m_bIsFriend;
    const CTCharacter& unit = *m_characterData;
    cId = unit.cId2;
    unitName = unit.name;
    level = m_cardData->level;
    maxLevel = m_cardData->maxLevel;
    exp = m_cardData->exp;
    luck = unit.luck;
    tribe = unit.tribe;
    job = unit.job;
    realm = unit.realm;
    element = unit.element;
    attack_element = unit.attack_element;
    weapon = unit.weapon;
    rare = unit.Rarity2();
    AI = CData::I()->getAIType("100000");
    makeSkills();
    UpdateStatus();
    UpdateEquipStatus();
    // Comes after the base and equipment blocks are made, so that whatever maxhp() takes from them
    // is there.
    hp = maxhp();
    // The figure is chosen by equipTid too, so UpdateEquipStatus() must have run.
    placeFigure(*this, false);
    setMysteryCountImage(false, mysterySkills.empty() ? nullptr : &mysterySkills[0]);
}

// The mystery's charges shrink with its level: a skill with 5 charges at mysteryLevel 3 gets 5 - 3
// + 1 = 3, and at level 1 the full 5.
void CBattleUserUnit::makeSkills() {
    const auto add = [](std::vector<UnitSkill>& skills, const std::string& id) -> UnitSkill* {
        UnitSkill skill(id, 0, 0, 100);
        // A skill without data is dropped and gives null. The pointer is good only until the same
        // list grows again, so it is used at once.
        return skill.data ? &skills.emplace_back(std::move(skill)) : nullptr;
    };
    add(attackSkills, m_cardData->attackSkill);
    add(supportSkills, m_cardData->supportSkill);
    // Each level of the mystery saves a charge.
    if (UnitSkill* const mystery = add(mysterySkills, m_cardData->mystery))
        mystery->count = mystery->data->count - m_cardData->mysteryLevel + 1;
    if (UnitSkill* const all = add(allMysterySkills, m_characterData->all_mystery))
        all->count = all->data->count;
    for (const std::string& id : {m_cardData->passive1, m_cardData->passive2, m_cardData->passive3})
        add(passiveSkills, id);
}

void CBattleUserUnit::UpdateStatus() {
    baseStatus = Status(*m_characterData);
}

void CBattleUserUnit::UpdateTileEffectStatus() {
    tileStatus = Status(*m_characterData, tileEffect);
}

std::optional<Status> CBattleUserUnit::makeBufStatus(const CTBuf& buf) const {
    return Status(*m_characterData, buf);
}

// --- equipment ---

void CBattleUserUnit::UpdateEquipStatus() {
    if (m_bIsFriend) {
        // The cast is unchecked: whoever sets m_bIsFriend must also have put a CSaveSupportUnit
        // into m_cardData.
        const auto& supporter = static_cast<const CSaveSupportUnit&>(*m_cardData);
        equipTid = supporter.equipId;
        if (const CTEquip* const equip = CData::I()->getEquipData(equipTid))
            wear(*equip, supporter.equipLevel);
        return;
    }
    // The player's own equipment is looked up by the place in the active quest deck, not by the
    // card, so index must be the unit's place there.
    const auto piece =
        CSave::I()->getCardEquip(CSave::I()->GetActiveDeckIndex(DECK_TYPE::QUEST), DECK_TYPE::QUEST, index);
    if (!piece) return;
    equipTid = piece->tid;
    const int level = CData::I()->getEquipLevel(piece.get());
    if (const auto equip = CData::I()->getEquipDataWithStatus(equipTid, level)) wear(*equip, level);
}

// Appends and clears nothing: a second call would add another status block and the skill again.
void CBattleUserUnit::wear(const CTEquip& equip, int level) {
    equipLevel = level;
    equipStatus.emplace_back(equip);
    passiveSkills.emplace_back(equip.skill, 0, 0, 100);
}

// --- skills that change stats ---

void CBattleUserUnit::ApplyLeaderSkill(const CTSkillData* skill) {
    // No skill leaves the blocks of an earlier leader in place.
    if (!skill) return;
    leaderSKillStatus.clear();
    for (int slot = 0; slot < CTSkillData::BUF_NUM; ++slot)
        if (const CTBuf* const buf = CData::I()->getBuf(skill->buf(slot).id))
            leaderSKillStatus.emplace_back(*m_characterData, *buf);
}

void CBattleUserUnit::addStatusSkill(const CTSkillData& skill) {
    if (skill.type != SKILL_TYPE::STATUS) return;
    // Adds up the flat values and the percentages of the effects that carry the flag, then applies
    // them once to the stat as it was, rounded up: 250 with 10 and 5 percent gets 10 + 12.5, so 23
    // more.
    const auto raise = [&](int& stat, bool CTBuf::*flag) {
        int value = 0, percent = 0;
        for (int slot = 0; slot < CTSkillData::BUF_NUM; ++slot) {
            const CTBuf* const buf = CData::I()->getBuf(skill.buf(slot).id);
            if (!buf || !(buf->*flag)) continue;
            value += buf->value;
            percent += buf->valueP;
        }
        stat += Vel::C::ceil(float(value) + float(stat * percent) / 100);
    };
    raise(baseStatus.maxhp, &CTBuf::maxhp);
    // The unit starts again at the raised base maximum, whatever hp held before.
    hp = baseStatus.maxhp;
    raise(baseStatus.atk, &CTBuf::atk);
    raise(baseStatus.def, &CTBuf::def);
    raise(baseStatus.mdef, &CTBuf::mdef);
}
