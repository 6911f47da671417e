// Where the player's units can grow: the badges of the unit screens, and the tests behind them.
#include "data/CData.h"
#include "data/Experience.h"
#include "data/Item.h"
#include "data/Parameter.h"
#include "data/Unit.h"
#include "engine/Time.h"
#include "state/CSave.h"

#include <algorithm>

namespace {

const CTCharacter* unitOf(const CSaveCard* card) {
    return card ? CData::I()->getCharacterData(card->tid) : nullptr;
}

// Added to the time worked so far, this gives the moment at which UpdateCardUpgradeStatusAll waits
// for the next frame.
constexpr double SHARE_OF_A_FRAME = 0.002; // seconds of work

} // namespace

bool CSave::CanEquipSkill(std::string_view cardId, std::string_view skillId) const {
    return m_save.cardSkillList.find(cardId, skillId) != nullptr;
}

void CSave::ChangeSkill(
    const CSaveCard* card, const std::string& skillId, SKILL_TYPE type, int passiveIndex) {
    if (card) m_save.cardList.ChangeSkill(card->id, skillId, type, passiveIndex);
}

CSave::Cards CSave::GetSkillChangedCardList() const {
    return m_save.cardList.select([](const CSaveCard& card) { return card.isSkillChanged; });
}

// Compares with the whole stock and sets nothing aside, so two materials of the same item would
// each be tested against the full count.
bool CSave::holds(const CTMaterial& material) const {
    return GetHasItemNum(material.itemId) >= material.num;
}

bool CSave::CanMasterSkill(const CSaveCard* card) const {
    const CTCharacter* unit = unitOf(card);
    if (!unit || !IsFunctionReleased(LIMITED_FUNCTION::SKILL)) return false;
    // One affordable skill is enough. Each skill is judged alone against the full money and stock,
    // and a skill without materials needs the money only.
    return std::ranges::any_of(CData::I()->getCharacterSkill(unit->cId2), [&](const CTCharacterSkill* skill) {
        return !CanEquipSkill(card->id, skill->skillId) && getOd() >= skill->money &&
               std::ranges::all_of(skill->material, [this](const CTMaterial& each) { return holds(each); });
    });
}

bool CSave::CanLevelUpMystery(const CSaveCard* card) const {
    const CTCharacter* unit = unitOf(card);
    if (!unit || !IsFunctionReleased(LIMITED_FUNCTION::MYSTERY)) return false;
    // At the highest level, or without a mastery row for the present level, no amount of material
    // helps.
    if (card->mysteryLevel >= unit->max_mystery_level) return false;
    if (!CData::I()->GetMysteryMastery(unit->mystery_exp_table_id, card->mysteryLevel)) return false;

    // Adds up what all held fragments and books would give. If 3 fragments are worth 10 each and 2
    // books 50 each, that is 130, enough for a need of 120. A material without a master row adds
    // nothing, and a need of 0 means that there is no level to gain.
    int experience = 0;
    for (const CTItem* material : {CData::I()->GetItemData(unit->fragmentId), mysteryBookOf(*unit)})
        if (material) experience += GetHasItemNum(material->id) * mysteryExperience(material);
    const int needed = CData::I()->GetNeedExpNextMysteryLevel(unit, card->mysteryExp);
    return needed != 0 && experience >= needed;
}

bool CSave::CanEvolutionOrLuck(const CSaveCard* card) const {
    const CTCharacter* unit = unitOf(card);
    if (!unit || !IsFunctionReleased(LIMITED_FUNCTION::EVOLUTION)) return false;
    const int fragments = GetHasItemNum(unit->fragmentId);

    // At its highest rarity a unit can gain luck instead of evolving. With max_luck 99 and luck 10
    // the additional luck must be below 89. At least one fragment must be held, even if the price
    // were 0.
    if (unit->rarity == unit->max_rarity) {
        const auto price = luckPrice(unit->max_rarity);
        return card->additionalLuck < unit->max_luck - unit->luck && price && fragments > 0 &&
               fragments >= *price;
    }
    const CTCharacterEvolution* evolution = CData::I()->getCharacterEvolution(unit->cId2, unit->rarity);
    // Materials of a type other than 1 are passed over here, so a lack of them does not hide the
    // badge.
    return evolution && fragments >= evolution->num &&
           std::ranges::all_of(
               evolution->material, [this](const CTMaterial& each) { return each.type != 1 || holds(each); });
}

bool CSave::CanReleaseUnit(const CSaveCard* card) const {
    const CTCharacter* unit = unitOf(card);
    const CTCharacterEvolution* first =
        unit ? CData::I()->getCharacterEvolutionByDefault(unit->cId2) : nullptr;
    // There must be an item record for the fragments: without one the answer is false whatever
    // releaseNum says.
    const auto fragments = first ? GetItem(first->fragmentId) : nullptr;
    return fragments && fragments->num >= first->releaseNum;
}

bool CSave::CanLevelUp(const CSaveCard* card) const {
    if (!card || !IsFunctionReleased(LIMITED_FUNCTION::REINFORCE)) return false;
    // The missing experience is compared directly with the player's od, so a need of 500 asks for
    // 500 od. A need of 0 means no further level.
    const int needed = CData::I()->getNeedExpNextLevel(card);
    return needed != 0 && getOd() >= needed;
}

// --- the badges ---

engine::Routine CSave::UpdateCardUpgradeStatusAll(engine::Callback<void()> callback) {
    using enum LIMITED_FUNCTION;
    // The old badges go first, so until the callback runs the marks may cover just a part of the
    // units. The callback also runs when none of the four functions is released.
    m_save.growthStatus.clear();
    m_save.releaseStatus.clear();
    if (IsFunctionReleased(REINFORCE) || IsFunctionReleased(EVOLUTION) || IsFunctionReleased(SKILL) ||
        IsFunctionReleased(MYSTERY)) {
        // A copy, because the card list may be replaced while this routine waits for a frame. The
        // shared pointers keep the cards alive until the loop ends.
        const Cards cards = m_save.cardList.list;
        double pause = 0;
        for (const auto& card : cards) {
            // The limit starts at 0 so that the routine gives way before the first card. After
            // each wait it is set anew: from 1.500 seconds worked, cards are tested until 1.502.
            // The test comes before a card, so a slow card can overrun the share.
            if (engine::Time::worked() >= pause) {
                co_await engine::nextFrame();
                pause = engine::Time::worked() + SHARE_OF_A_FRAME;
            }
            engine::guarded("growth", [&] { markGrowth(*card); });
        }
        engine::guarded("release", [&] {
            // Runs in one go without waiting, unlike the loop above.
            for (const auto& card : GetUnreleasedCardList(false)) markRelease(*card);
        });
    }
    callback();
}

// Sets a mark but does not take one away, so callers clear the old marks first. A possible
// level-up alone gives no badge, since CanLevelUp is not asked.
void CSave::markGrowth(const CSaveCard& card) {
    if (CanMasterSkill(&card) || CanLevelUpMystery(&card) || CanEvolutionOrLuck(&card))
        m_save.growthStatus.set(card.id, 1);
}

void CSave::markRelease(const CSaveCard& card) {
    if (CanReleaseUnit(&card)) m_save.releaseStatus.set(card.id, 1);
}

void CSave::UpdateCardUpgradeStatusSingle(const CSaveCard* card) {
    if (!card) return;
    // Both marks go before the new test, because a card may have moved from one kind to the other
    // or may no longer qualify.
    m_save.growthStatus.remove(card->id);
    m_save.releaseStatus.remove(card->id);
    // It may just have been released: that mark has the id of the family's first unit.
    if (const CTCharacter* unit = unitOf(card))
        if (const CTCharacter* first = CData::I()->GetCharacterByCID2AndEvoStep(unit->cId2, 1))
            m_save.releaseStatus.remove("dummy_" + first->id);
    if (card->isReleased)
        markGrowth(*card);
    else
        markRelease(*card);
}

// True if any unit has a mark, as the last update left them; nothing is tested again here.
bool CSave::canUpgradeUnit() const {
    return !m_save.growthStatus.empty() || !m_save.releaseStatus.empty();
}

bool CSave::canUpgradeUnit(std::string_view id) const {
    return m_save.growthStatus.contains(id) || m_save.releaseStatus.contains(id);
}
