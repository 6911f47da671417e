// The page of one deck in the editor: its name, its four slots, and what its leader gives to all.
#pragma once

#include "data/Enums.h"
#include "deck/CDeckFrameNode.h"
#include "engine/ui/InputField.h"

class CDeckFrames : public engine::Component {
public:
    void Initialize(int deckIndex, DECK_TYPE deckType);
    // Shows the deck as it stands in CSave.
    void UpdateInSave();

    void StartEditDeckName();
    void EndEditDeckName();

    std::vector<engine::Ref<CDeckFrameNode>> frames; // the leader's first
    engine::Ref<engine::Object> LeaderSkill, AllMystery, PartyName;
    engine::Ref<engine::InputField> PartyNameEditor;

    REFLECT(CDeckFrames, frames, LeaderSkill, AllMystery, PartyName, PartyNameEditor, StartEditDeckName,
        EndEditDeckName)

private:
    int deckIndex = 0;
    DECK_TYPE deckType{};
};
