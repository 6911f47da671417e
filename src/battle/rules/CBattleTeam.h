// One side of a battle: its units, and the gauge that pays for its leader's all-mystery.
#pragma once

#include <memory>
#include <vector>

class Combatant;
struct CSaveSingleDeck;
struct CTSkillData;

class CBattleTeam {
public:
    std::shared_ptr<CSaveSingleDeck> activeDeck; // of the player's side
    std::vector<Combatant*> units;   // in the order of the deck, the supporter last; the dead stay
    Combatant* leaderUnit = nullptr; // none for the enemies
    Combatant* friendUnit = nullptr; // the supporter; none without one
    int allMysteryCount = 0;         // the gauge; it may pass what the skill needs

    // Those that are alive now, so that a loop over them may kill some.
    std::vector<Combatant*> living() const;
    bool isWipedOut() const { return living().empty(); }

    // Charges the gauge and the leader's slots by what the skill gives. Nothing without a leader.
    void addAllMysteryCount(const CTSkillData* skill);
    void setAllMysteryCount(int count) { allMysteryCount = count; }
};
