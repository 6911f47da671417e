// A place for a unit and what it wears. A SlotPicker lets the player fill it.
#pragma once

#include "shell/lists/IconNode.h"

// The unit or piece "remove": the lists offer it, and CSave empties a slot for it.
template <class Record>
std::shared_ptr<Record> removeEntry() {
    auto entry = std::make_shared<Record>();
    entry->id = entry->tid = IconNode::REMOVE;
    return entry;
}

class UnitSlot {
public:
    virtual ~UnitSlot() = default;

    // None when it is empty.
    virtual std::shared_ptr<CSaveCard> unit() const = 0;
    virtual std::shared_ptr<CSaveEquip> equipment() const = 0;

    // Whether the unit may stand here.
    virtual bool takes(const CSaveCard&) const { return true; }

    // Puts the unit here. The id "remove" empties the slot.
    virtual void place(const std::string& cardId) const = 0;
    // Gives the piece to the unit here, and takes it off one in another slot. "remove" takes off what the
    // unit wears.
    virtual void equip(const std::string& equipId) const = 0;
    // Whether a unit in another slot wears it.
    virtual bool isWornByAnother(const std::string& equipId) const = 0;
};
