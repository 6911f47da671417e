/*
 * Derives a card's levels from its experience, previews growth on the record, changes skill slots
 * and builds the card lists that screens show. CSaveCard::Update has to run once a record's fields
 * are filled, because the reverts and the sort by date read what it sets. Units are looked up by
 * tid in the master data; a card whose unit is unknown there passes checkFilter but is left out of
 * the lists by weapon or element. The lists share the card records, so a preview on one card shows
 * in each list that holds it.
 */
#include "state/CSaveCard.h"

#include "data/CData.h"
#include "data/Growth.h"
#include "data/Item.h"
#include "data/Period.h"
#include "data/Unit.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"
#include "state/SortAndFilter.h"
#include "toolkit/DataStore.h"

#include <set>

void CSaveCard::Update() {
    maxLevel = CData::I()->getCharacterMaxLevel(tid);
    // The limit has to be known first: with a limit of 40, experience worth level 43 gives level
    // 40.
    level = std::min(CData::I()->getLevel(this), maxLevel);
    mysteryLevel = CData::I()->GetMysteryLevel(this);
    mysteryMaxLevel = CData::I()->GetMaxMysteryLevel(this);
    // Taken after the levels are derived, so that a revert can put experience and level back
    // together without another lookup.
    startExp = exp;
    startLevel = level;
    startMysteryExp = mysteryExp;
    startMysteryLevel = mysteryLevel;
    isSkillChanged = false;
    isReleased = true;
    GetTime = dateOrNow(getTime);
}

// Raises the experience first, since the level is worked out from the record itself. Gains add up
// and the start values stay: from 200, gains of 100 and 50 leave 350, and revert goes straight
// back to 200.
bool CSaveCard::addExp(int gain) {
    exp += gain;
    const int before = level;
    level = CData::I()->getLevel(this);
    return level != before;
}

void CSaveCard::revert() {
    exp = startExp;
    level = startLevel;
}

bool CSaveCard::addMysteryExp(int gain) {
    mysteryExp += gain;
    const int before = mysteryLevel;
    mysteryLevel = CData::I()->GetMysteryLevel(this);
    return mysteryLevel != before;
}

void CSaveCard::revertMysteryExp() {
    mysteryExp = startMysteryExp;
    mysteryLevel = startMysteryLevel;
}

std::shared_ptr<CSaveCard> CSaveCard::GetDummy(const CTCharacter* unit, int exp) {
    if (!unit) return nullptr;
    const auto card = std::make_shared<CSaveCard>();
    card->id = "dummy_" + unit->id;
    card->tid = unit->id;
    card->exp = exp;
    card->attackSkill = unit->attack;
    card->supportSkill = unit->support;
    card->mystery = unit->mystery;
    card->passive1 = card->passive2 = card->passive3 = "0";
    // Needs tid and exp in place. It also marks the card as released, so that mark can only be
    // cleared afterwards.
    card->Update();
    card->isReleased = false;
    return card;
}

bool CSaveCard::filter() const {
    return passesFilter(CData::CARD_FILTER, CSave::I()->m_localSave->GetCardFilter(),
        [this](CARD_FILTER_TYPE bit) { return checkFilter(bit); });
}

// Tells whether the card matches one filter bit. The bits lie in groups, tested from the highest
// group down, so the first comparison that holds names the group. A card of an unknown unit
// matches whatever the bit.
bool CSaveCard::checkFilter(CARD_FILTER_TYPE bit) const {
    using enum CARD_FILTER_TYPE;
    const CTCharacter* unit = CData::I()->getCharacterData(tid);
    if (!unit) return true;
    const auto is = [bit](CARD_FILTER_TYPE first, auto value) {
        return int(value) == placeInGroup(bit, first);
    };
    if (bit >= SWORD) return is(SWORD, int(unit->weapon) - int(EQUIP_TYPE::SWORD));
    if (bit >= WALK) return is(WALK, int(unit->move) - int(MOVE_TYPE::WALK));
    if (bit >= FIRE) return is(FIRE, int(unit->element) - int(Element::FIRE));
    // Stars start at 2 in this group: rarity 2 is place 0, and rarity 4 is place 2.
    if (bit >= STAR2) return is(STAR2, unit->rarity - 2);
    return is(N, unit->Rarity2());
}

// The keys are slot numbers and skip 3; the mystery skill is not among them.
Vel::DataRef CSaveCard::GetSkillIds() const {
    return Vel::C::makeDict("1", attackSkill, "2", supportSkill, "4", passive1, "5", passive2, "6", passive3);
}

// Clears the mark of the list; the mark on a card is cleared by the card's own Update.
void CSaveCardList::Update() {
    IndexedRecords::Update();
    isSkillChanged = false;
}

void CSaveCardList::ChangeSkill(
    const std::string& cardId, const std::string& skillId, SKILL_TYPE type, int passiveIndex) {
    const auto card = find(cardId);
    if (!card) return;
    // Both marks are set together, so the list can answer IsSkillChanged without walking its
    // cards. Setting the skill that is already there counts as a change too.
    isSkillChanged = card->isSkillChanged = true;
    if (type == SKILL_TYPE::ATTACK) card->attackSkill = skillId;
    if (type == SKILL_TYPE::SUPPORT) card->supportSkill = skillId;
    if (type != SKILL_TYPE::PASSIVE) return;
    if (passiveIndex == 1) card->passive1 = skillId;
    if (passiveIndex == 2) card->passive2 = skillId;
    if (passiveIndex == 3) card->passive3 = skillId;
}

// --- the lists of the screens ---

namespace {

// Makes the value that a card is sorted by, together with its unit's display order. An unknown
// unit gets an empty key, without the true that the other keys begin with.
SortKey sortKey(const CSaveCard& card, CARD_SORT_TYPE type) {
    using enum CARD_SORT_TYPE;
    const CTCharacter* unit = CData::I()->getCharacterData(card.tid);
    if (!unit) return {};
    const auto key = [&](int64_t value) { return SortKey{true, value, unit->displayOrder, {}}; };
    switch (type) {
    case OBTAIN: return key(card.GetTime.time_since_epoch().count());
    case LEVEL: return key(card.level);
    case ELEMENT: return key(int(unit->element));
    case RARITY: return key(int(unit->Rarity2()));
    case RARITY_STAR: return key(unit->rarity);
    case HP: return key(statOf(card, &CTCharacter::hp));
    case ATK: return key(statOf(card, &CTCharacter::atk));
    case DEF: return key(statOf(card, &CTCharacter::def));
    case MDEF: return key(statOf(card, &CTCharacter::mdef));
    case LUCK: return key(statOf(card, &CTCharacter::luck));
    default: return key(unit->displayOrder);
    }
}

} // namespace

void sortCards(std::vector<std::shared_ptr<CSaveCard>>& cards) {
    const CSaveCardSort& sort = CSave::I()->m_localSave->GetCardSort();
    sortRows(cards, sort.order, [&](const CSaveCard& card) { return sortKey(card, sort.sortType); });
}

std::shared_ptr<CSaveCard> CSave::getDummyCardData(std::string_view id) const {
    const auto* guest = m_save.cardList.dummies.find(id);
    return guest ? *guest : nullptr;
}

int CSave::getMaxLevel(std::string_view unitId) const {
    return CData::I()->getCharacterMaxLevel(unitId);
}

// Reorders the player's own list in place, then returns a copy of it that shares the cards.
CSave::Cards CSave::getSortedCardList() {
    sortCards(m_save.cardList.list);
    return m_save.cardList.list;
}

CSave::Cards CSave::getFilterdCardList() {
    Cards cards = getSortedCardList();
    // Erases from the copy only; the player's list keeps its cards.
    std::erase_if(cards, [](const auto& card) { return !card->filter(); });
    return cards;
}

CSave::Cards CSave::getCardList(Element element) const {
    return m_save.cardList.select([element](const CSaveCard& card) {
        const CTCharacter* unit = CData::I()->getCharacterData(card.tid);
        // Element::ALL takes each card whose unit is known.
        return unit && (element == Element::ALL || unit->element == element);
    });
}

CSave::Cards CSave::getCardList(EQUIP_TYPE weapon) const {
    return m_save.cardList.select([weapon](const CSaveCard& card) {
        const CTCharacter* unit = CData::I()->getCharacterData(card.tid);
        return unit && unit->weapon == weapon;
    });
}

CSave::Cards CSave::getCardList(EQUIP_TYPE weapon, Element element) const {
    return m_save.cardList.select([weapon, element](const CSaveCard& card) {
        const CTCharacter* unit = CData::I()->getCharacterData(card.tid);
        return unit && unit->weapon == weapon && unit->element == element;
    });
}

CSave::Cards CSave::GetUnreleasedCardList(bool useFilter) const {
    std::set<std::string_view> owned; // families
    for (const auto& card : m_save.cardList.list)
        if (const CTCharacter* unit = CData::I()->getCharacterData(card->tid)) owned.insert(unit->cId2);

    Cards cards;
    for (const auto& fragment : GetItemListByType(ITEM_EFFECT_TYPE::FRAGMENT)) {
        const std::string& family = fragment->itemId; // a fragment has the id of its family
        if (owned.contains(family)) continue;
        // Shown as the family's first evolution step without experience. A family that has no such
        // unit gives no card and is skipped.
        const auto card = CSaveCard::GetDummy(CData::I()->GetCharacterByCID2AndEvoStep(family, 1), 0);
        if (card && (!useFilter || card->filter())) cards.push_back(card);
    }
    return cards;
}

// Puts the units with the most fragments first; the family id serves as the item id for the count.
// Equal counts keep their order: 30, 50, 30 becomes 50 and then the two 30s as they stood.
CSave::Cards CSave::GetUnreleasedCardSortList(bool useFilter) const {
    Cards cards = GetUnreleasedCardList(useFilter);
    std::ranges::stable_sort(cards, std::greater(),
        [this](const auto& card) { return GetHasItemNum(CData::I()->getCharacterData(card->tid)->cId2); });
    return cards;
}
