/*
 * Fills one slot per element with the first lent unit of that element, its values raised by what
 * it wears, and then writes the title and message.
 */
#include "deck/CFriendSupportList.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "data/Unit.h"
#include "deck/SupportSlot.h"
#include "deck/UnitView.h"
#include "state/CSaveSupport.h"
#include "toolkit/Parts.h"

#include <algorithm>

namespace {

// With what the equipment adds to it.
CTCharacter armed(CTCharacter unit, const CTEquip& equipment) {
    // unit is a copy, so the caller's data stays as it is: hp 1000 with equipment of hp 50 gives
    // 1050 here.
    unit.hp += equipment.hp;
    unit.atk += equipment.atk;
    unit.def += equipment.def;
    unit.mdef += equipment.mdef;
    return unit;
}

} // namespace

void CFriendSupportList::SetDeck(const std::vector<std::shared_ptr<CSaveSupportUnit>>& supportList,
    const std::string& title, const std::string& message) {
    const CData& data = *CData::I();
    for (const Element element : SupportSlot::ELEMENTS) {
        // The search reads the element through the pointers, so the list must hold no null
        // entries.
        const auto found = std::ranges::find(supportList, element, &CSaveSupportUnit::element);
        const auto lent = found == supportList.end() ? nullptr : *found;
        auto unit = data.getCharacterDataWithStatus(lent.get());
        const auto worn = lent ? data.getEquipDataWithStatus(lent->equipId, lent->equipLevel) : std::nullopt;
        if (unit && worn) unit = armed(*unit, *worn);
        // An element for which nobody is lent is still drawn, with no unit and Lv.0.
        showSupportSlot(*object().find("Dialog/Deck/" + std::string(engine::enumName(element))), unit,
            "Lv." + std::to_string(lent ? lent->level : 0), worn);
    }
    if (!title.empty()) parts::write(object(), "Dialog/title", title);
    if (!message.empty()) parts::write(object(), "Dialog/message", message);
}
