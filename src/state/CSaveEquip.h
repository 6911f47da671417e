// The player's equipment.
#pragma once

#include "data/Enums.h"
#include "data/Filter.h"
#include "state/RecordList.h"
#include "toolkit/DateTime.h"

struct CSaveEquip {
    std::string id;  // the piece's own
    std::string tid; // the master equipment
    int exp = 0;
    int breakthrough_num = 0;
    int startExp = 0; // as it arrived
    bool favorite = false;
    Vel::DateTime GetTime;
    std::string getTime;
    int getCount = 0;    // its number among all that were ever received
    bool locked = false; // kept from sale and use as material
    bool grayed = false; // a mark of the material list

    void Update();

    // Previews a gain, or takes it back. True when the level changes.
    bool addExp(int gain);
    void revert() { exp = startExp; }

    std::shared_ptr<CSaveEquip> GetClone() const { return std::make_shared<CSaveEquip>(*this); }

    // Whether it passes the player's filter of the equipment lists.
    bool filter() const;
    bool checkFilter(EQUIP_FILTER_TYPE bit) const;

    REFLECT(CSaveEquip, id, tid, exp, breakthrough_num, startExp, favorite, getTime, getCount, locked, grayed)
};
using CSaveEquipList = RecordList<CSaveEquip, &CSaveEquip::id>;

// The piece in one slot of a card; "0" for an empty slot.
struct CSaveCardEquip {
    std::string cardId;
    EQUIPL_SLOT_TYPE slot{};
    std::string equipId;

    CSaveCardEquip() = default;
    // The piece "remove" empties the slot.
    CSaveCardEquip(const CSaveEquip& piece, EQUIPL_SLOT_TYPE slot, std::string cardId)
        : cardId(std::move(cardId)), slot(slot), equipId(piece.id == "remove" ? "0" : piece.id) {}

    REFLECT(CSaveCardEquip, cardId, slot, equipId)
};
using CSaveCardEquipList = GroupedRecords<CSaveCardEquip, &CSaveCardEquip::cardId>;
