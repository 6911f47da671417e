/*
 * Keeps the units that the player lends, in one slot for an element and one for all, and prepares
 * the units that others offer for a battle. Update turns the arrived slots into a dictionary and
 * has to run first, because the edits and lookups find their slots there. Edits change a slot in
 * place and raise isDeckChanged, and ToServerData makes request values of the slots. Borrowable
 * units take another path: the Update of their list refreshes each unit, marks friends, sorts, and
 * then groups the same shared units by element and by weapon for the screens.
 */
#include "state/CSaveSupport.h"

#include "data/CData.h"
#include "data/Enemy.h"
#include "data/Equip.h"
#include "data/Unit.h"
#include "state/CSave.h"
#include "toolkit/DataStore.h"
#include "toolkit/RecordMapper.h"

#include <algorithm>

using enum Element;

// --- the units that the player lends ---

void CSavePlayerSupportDeck::Update() {
    isDeckChanged = false;
    dict.clear();
    // An element that did not arrive gets a new slot with both ids "0"; if one arrived twice, the
    // first entry wins. The dictionary shares its slots with the list, so an edit shows in the
    // arrived entry too.
    for (const Element element : {FIRE, AQUA, WOOD, LIGHT, DARK, ALL}) {
        const auto sent = std::ranges::find(list, element, [](const auto& slot) { return slot->element; });
        dict.add(element, sent != list.end() ? *sent : std::make_shared<CSavePlayerSupport>());
        dict[element]->element = element;
    }
}

// Null before the first Update, so callers test it. The pointer is borrowed: Update clears the
// dictionary, so it must not be kept across one.
CSavePlayerSupport* CSavePlayerSupportDeck::slot(Element element) const {
    const auto* found = dict.find(element);
    return found ? found->get() : nullptr;
}

void CSavePlayerSupportDeck::SetCard(Element element, const CSaveCard* card) {
    CSavePlayerSupport* const place = slot(element);
    if (!place || !card) return;
    // The equipment leaves with the unit, since SetEquip refuses a slot that has no unit.
    if (card->id == "remove" && place->cardId != "0") {
        place->cardId = place->equipId = "0";
        isDeckChanged = true;
        return;
    }
    const CTCharacter* unit = CData::I()->getCharacterData(card->tid);
    // The slot ALL takes a unit of any element. Choosing the unit that is already there ends here,
    // so the deck does not count as changed.
    if (!unit || (element != ALL && element != unit->element) || place->cardId == card->id) return;
    place->cardId = card->id;
    isDeckChanged = true;

    // The new unit is in place by now, and the old equipment is tested against it: the piece must
    // still be found, have the character "0" and be of the unit's weapon type, or the slot loses
    // it.
    const auto worn = CSave::I()->getEquipData(place->equipId);
    const CTEquip* equip = worn ? CData::I()->getEquipData(worn->tid) : nullptr;
    if (!equip || equip->character != "0" || equip->type != unit->weapon) place->equipId = "0";
}

void CSavePlayerSupportDeck::SetEquip(Element element, const CSaveEquip* piece) {
    CSavePlayerSupport* const place = slot(element);
    if (!place || !piece || place->cardId == "0") return;
    // A removal counts as one when the slot has a piece to lose. Any other piece needs a master
    // row and must differ from the one in place.
    const bool isRemoval = piece->id == "remove" && place->equipId != "0";
    if (!isRemoval && (!CData::I()->getEquipData(piece->tid) || place->equipId == piece->id)) return;
    place->equipId = isRemoval ? "0" : piece->id;
    isDeckChanged = true;
}

void CSavePlayerSupportDeck::DismissFriendDeck() {
    // LIGHT and DARK keep their units. The deck counts as changed even if the other slots were
    // empty before.
    for (const Element element : {FIRE, AQUA, WOOD, ALL})
        if (CSavePlayerSupport* place = slot(element)) {
            place->cardId = place->equipId = "0";
            isDeckChanged = true;
        }
}

Vel::Value::List CSavePlayerSupportDeck::ToServerData() const {
    Vel::Value::List slots;
    for (const auto& [element, slot] : dict)
        slots.emplace_back(Vel::C::makeDict(
            "element", std::to_string(int(element)), "cardId", slot->cardId, "equipId", slot->equipId));
    return slots;
}

std::vector<Vel::Value> CSave::GetSupportDeckForSave() const {
    return m_save.supportDeck.ToServerData();
}

// --- the units that can be borrowed ---

void CSaveSupportUnit::Update() {
    CSaveCard::Update();
    // The seq keeps several units of one owner apart: supporter "42" with seq 1 gives
    // "friend_42_1".
    id = "friend_" + supporterId + "_" + std::to_string(seq);
    isNpc = false;
}

std::shared_ptr<CSaveSupportUnit> CSaveSupportUnit::CreateNPCData(const CTAlly* ally) {
    if (!ally) return nullptr;
    const CTCharacter* unit = CData::I()->getCharacterData(ally->characterId);
    const auto made = std::make_shared<CSaveSupportUnit>();
    made->supporterId = "NPC";
    made->tid = ally->characterId;
    // A level below 1 in the row counts as 1. Without a master unit the experience stays 0 and the
    // name becomes question marks.
    made->exp = unit ? CData::I()->getExp(std::max(ally->level, 1), unit) : 0;
    made->attackSkill = ally->attack;
    made->supportSkill = ally->support;
    made->passive1 = ally->passive1;
    made->passive2 = ally->passive2;
    made->passive3 = ally->passive3;
    made->additionalLuck = ally->additionalLuck;
    made->equipId = ally->equipId;
    made->equipLevel = ally->equipLevel;
    made->name = unit ? unit->name : "？？？";
    made->mystery = unit ? unit->mystery : "0";
    // No seq was set, so the id becomes "friend_NPC_0" for each unit made here. Update also clears
    // isNpc, which is why the mark is set after it; the mystery level follows as well, so the row
    // has the last word.
    made->Update();
    made->isNpc = true;
    made->mysteryLevel = ally->mysteryLevel;
    return made;
}

void CSaveSupportList::Update() {
    const auto friends = CSave::I()->GetFriendList(FRIEND_STATUS::FRIEND);
    for (const auto& unit : list) {
        unit->Update();
        // Owner ids are text here and numbers in the friend list. Text that does not parse counts
        // as 0.
        const int owner = engine::parseNumber<int>(unit->supporterId).value_or(0);
        unit->isFriend =
            std::ranges::count(friends, owner, [](const auto& each) { return each->friendId; }) > 0;
    }

    // Needs isFriend from the loop above. Within friends and others the owner ids fall in text
    // order, so "9" comes before "10"; units of one owner keep the order in which they arrived.
    sortedList = list;
    std::ranges::stable_sort(sortedList, std::greater(),
        [](const auto& unit) { return std::tie(unit->isFriend, unit->supporterId); });

    elementDict.clear();
    equipDict.clear();
    // Filling the groups from the sorted list puts friends first in each group too. A unit without
    // a master row stays in sortedList but joins neither group.
    for (const auto& unit : sortedList) {
        const CTEquip* equip = CData::I()->getEquipData(unit->equipId);
        // Without equipment experience the level that arrived stands.
        if (unit->equipExp > 0 && equip) unit->equipLevel = CData::I()->getEquipLevel(unit->equipExp, equip);
        const CTCharacter* master = CData::I()->getCharacterData(unit->tid);
        if (!master) continue;
        unit->mystery = master->mystery;
        elementDict[unit->element].push_back(unit);
        equipDict[master->weapon].push_back(unit);
    }
}

// --- what the screens ask ---

std::vector<std::shared_ptr<CSavePlayerSupport>> CSave::GetSupportDeck() const {
    std::vector<std::shared_ptr<CSavePlayerSupport>> slots;
    for (const auto& [element, slot] : m_save.supportDeck.dict) slots.push_back(slot);
    return slots;
}

std::shared_ptr<CSavePlayerSupport> CSave::GetSupportDeck(Element element) const {
    return detail::findIn(m_save.supportDeck.dict, element);
}

std::shared_ptr<CSavePlayerSupport> CSave::GetSupportFrame(const CSaveCard* card) const {
    for (const auto& [element, slot] : m_save.supportDeck.dict)
        if (card && slot->cardId == card->id) return slot;
    return nullptr;
}

std::shared_ptr<CSavePlayerSupport> CSave::GetEquippedSupportFrame(const CSaveEquip* piece) const {
    for (const auto& [element, slot] : m_save.supportDeck.dict)
        if (piece && slot->equipId == piece->id) return slot;
    return nullptr;
}

CSaveSupportList::Units CSave::GetSupportList(Element element) const {
    return detail::findIn(m_save.supportList.elementDict, element);
}

CSaveSupportList::Units CSave::GetSupportList(EQUIP_TYPE weapon) const {
    return detail::findIn(m_save.supportList.equipDict, weapon);
}

// No value means that no unit is borrowed.
std::optional<std::string> CSave::GetSupportSendData() const {
    if (!m_save.supportUnit) return {};
    return Vel::writeRecord(*m_save.supportUnit);
}

std::vector<std::shared_ptr<CSaveFriend>> CSave::GetFriendList(FRIEND_STATUS status) const {
    return m_save.friendList.select([status](const CSaveFriend& each) { return each.status == status; });
}
