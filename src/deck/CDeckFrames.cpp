/*
 * Draws one deck of the save: its slots, its leader's two skills and its name. Initialize()
 * selects the deck and has to come before UpdateInSave(), which reads everything anew and runs
 * again after the name was edited.
 */
#include "deck/CDeckFrames.h"

#include "data/CData.h"
#include "data/Unit.h"
#include "deck/DeckNameField.h"
#include "deck/UnitView.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"

namespace {

void showSkillOrNone(const engine::Object& line, const CTSkillData* skill) {
    showDeckSkill(line, skill);
    if (skill) return;
    // The name is switched on explicitly, so that "なし", meaning none, can be seen where there is
    // no skill.
    parts::show(line, "name", true);
    parts::write(line, "name", "なし");
}

} // namespace

void CDeckFrames::Initialize(int index, DECK_TYPE type) {
    deckIndex = index;
    deckType = type;
}

void CDeckFrames::UpdateInSave() {
    const CSave& save = *CSave::I();
    const CSaveSingleDeck* const deck = save.getDeck(deckType, deckIndex);
    if (!deck) return;
    // Stops at the shorter of the two lists, so neither is read past its end.
    for (size_t slot = 0; slot < std::min(frames.size(), deck->cardIds.size()); ++slot)
        frames[slot]->UpdateFrame(save.getCardData(deck->cardIds[slot]),
            save.getCardEquip(deckIndex, deckType, int(slot)), int(slot));

    const auto leader = deck->cardIds.empty() ? nullptr : save.getCardData(deck->cardIds.front());
    // The plain unit data will do, as only its two skill ids are used. An empty deck or slot leads
    // to null and so to "なし".
    const CTCharacter* const unit = leader ? CData::I()->getCharacterData(leader->tid) : nullptr;
    showSkillOrNone(*LeaderSkill, unit ? CData::I()->getSkillData(unit->leader) : nullptr);
    showSkillOrNone(*AllMystery, unit ? CData::I()->getSkillData(unit->all_mystery) : nullptr);

    parts::write(*PartyName, "unit", "デッキ" + std::to_string(deckIndex + 1));
    parts::write(*PartyName, "party", deck->name);
}

void CDeckFrames::StartEditDeckName() {
    openDeckName(*PartyNameEditor, deckType, deckIndex);
}

void CDeckFrames::EndEditDeckName() {
    takeDeckName(*PartyNameEditor, deckType, deckIndex);
    UpdateInSave();
}
