/*
 * Previews experience on a piece of equipment, matches it against the player's filter, builds the
 * sorted and filtered lists, and works out how many pieces the player may hold. These methods ask
 * CData for a level when they need it, so a changed exp counts at once. A piece that the master
 * data does not know passes checkFilter but is left out of the list by weapon.
 */
#include "state/CSaveEquip.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "data/Parameter.h"
#include "data/Period.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"
#include "state/SortAndFilter.h"

void CSaveEquip::Update() {
    GetTime = dateOrNow(getTime);
    // Keeps the experience from before any preview.
    startExp = exp;
}

bool CSaveEquip::addExp(int gain) {
    // Has to be asked before the gain is added, or there would be nothing to compare with.
    const int before = CData::I()->getEquipLevel(this);
    exp += gain;
    return CData::I()->getEquipLevel(this) != before;
}

bool CSaveEquip::filter() const {
    return passesFilter(CData::EQUIP_FILTER, CSave::I()->m_localSave->GetEquipFilter(),
        [this](EQUIP_FILTER_TYPE bit) { return checkFilter(bit); });
}

bool CSaveEquip::checkFilter(EQUIP_FILTER_TYPE bit) const {
    using enum EQUIP_FILTER_TYPE;
    const CTEquip* equip = CData::I()->getEquipData(tid);
    if (!equip) return true;
    // These bits stand for single properties and are answered first; the range tests below would
    // take them for a place in a group.
    switch (bit) {
    case EXCLUSIVE: return equip->character != "0";
    case FAVORITE: return locked;
    case EFFECT: return equip->skill != "0";
    case NOEFFECT: return equip->skill == "0";
    default: break;
    }
    if (bit >= SWORD) return int(equip->type) - int(EQUIP_TYPE::SWORD) == placeInGroup(bit, SWORD);
    // Stars start at 1 here, unlike those of the cards: rarity 3 is place 2.
    if (bit >= STAR1) return equip->rarity - 1 == placeInGroup(bit, STAR1);
    return int(equip->Rarity2()) == placeInGroup(bit, N);
}

// --- the lists of the screens ---

namespace {

// Like the key of a card, but the piece's own id goes along as the last part.
SortKey sortKey(const CSaveEquip& piece, EQUIP_SORT_TYPE type) {
    using enum EQUIP_SORT_TYPE;
    const CTEquip* equip = CData::I()->getEquipData(piece.tid);
    if (!equip) return {};
    const auto key = [&](int64_t value) { return SortKey{true, value, equip->displayOrder, piece.id}; };
    switch (type) {
    case OBTAIN: return key(piece.GetTime.time_since_epoch().count());
    case LEVEL: return key(CData::I()->getEquipLevel(&piece));
    case WEAPON: return key(int(equip->type));
    case RARITY: return key(int(equip->Rarity2()));
    case RARITY_STAR: return key(equip->rarity);
    case HP: return key(CData::I()->getEquipDataWithStatus(&piece)->hp);
    case ATK: return key(CData::I()->getEquipDataWithStatus(&piece)->atk);
    case DEF: return key(CData::I()->getEquipDataWithStatus(&piece)->def);
    case MDEF: return key(CData::I()->getEquipDataWithStatus(&piece)->mdef);
    case LUCK: return key(CData::I()->getEquipDataWithStatus(&piece)->luck);
    default: return key(equip->displayOrder);
    }
}

int parameter(GAME_PARAM_IDS id) {
    return CData::I()->GetGameParameterInt(id, GAME_PARAM_INDEX::VALUE1);
}

} // namespace

// Reorders the player's own list and returns a copy that shares the pieces, so the filtered list
// can erase from its copy freely.
CSave::Equips CSave::getSortedEquipList() {
    const CSaveEquipSort& sort = m_localSave->GetEquipSort();
    sortRows(m_save.equipList.list, sort.order,
        [&](const CSaveEquip& piece) { return sortKey(piece, sort.sortType); });
    return m_save.equipList.list;
}

CSave::Equips CSave::getFilterdEquipList() {
    Equips pieces = getSortedEquipList();
    std::erase_if(pieces, [](const auto& piece) { return !piece->filter(); });
    return pieces;
}

CSave::Equips CSave::GetEquipList(EQUIP_TYPE weapon) const {
    return m_save.equipList.select([weapon](const CSaveEquip& piece) {
        const CTEquip* equip = CData::I()->getEquipData(piece.tid);
        return equip && equip->type == weapon;
    });
}

// extraEquipFrame counts extensions, not places. With a base of 100, a rate of 5 and 3 extensions
// the capacity is 115.
int CSave::GetMaxEquipFrameNum() const {
    return parameter(GAME_PARAM_IDS::MAX_EQUIP_FRAME) +
           parameter(GAME_PARAM_IDS::EQUIP_UP_RATE) * m_save.extraEquipFrame;
}

// With a limit of 10 extensions, the ninth still allows one more and the tenth does not.
bool CSave::CanExtendEquipFrameNum() const {
    return m_save.extraEquipFrame < parameter(GAME_PARAM_IDS::MAX_EXTRA_EQUIP_FRAME);
}
