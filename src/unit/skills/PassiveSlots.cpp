/*
 * Chooses the slot in three passes over the card's passives, and their order matters: where the
 * skill itself stands, then where one of its group stands, then the first empty slot.
 */
#include "unit/skills/PassiveSlots.h"

#include "data/CData.h"
#include "data/Skill.h"
#include "state/CSaveCard.h"

std::optional<PassiveSlot> passiveSlotFor(const CTSkillData& skill, const CSaveCard& card) {
    PassiveSlot slots[CSaveCard::PASSIVE_NUM];
    int index = 0;
    for (const std::string* id : {&card.passive1, &card.passive2, &card.passive3}) {
        slots[index] = {index + 1, CData::I()->getSkillData(*id)};
        ++index;
    }
    const auto first = [&slots](auto fits) -> std::optional<PassiveSlot> {
        for (const PassiveSlot& slot : slots)
            if (fits(slot.skill)) return slot;
        return {};
    };
    if (const auto own = first([&](const auto* there) { return there == &skill; })) return own;
    // Group "0" is left out, or else two skills without a group would push each other out.
    if (skill.skillGroup != "0")
        if (const auto rival =
                first([&](const auto* there) { return there && there->skillGroup == skill.skillGroup; }))
            return rival;
    return first([](const auto* there) { return !there; });
}
