// The player's unit cards.
#pragma once

#include "data/Enums.h"
#include "data/Filter.h"
#include "state/RecordList.h"
#include "toolkit/DataRef.h"
#include "toolkit/DateTime.h"

struct CTCharacter;

// One card. Growth screens preview a gain on the record itself; the reply then replaces it.
struct CSaveCard {
    static constexpr int PASSIVE_NUM = 3;

    std::string id;  // the card's own
    std::string tid; // the unit
    int exp = 0, level = 0, maxLevel = 0;
    std::string attackSkill, supportSkill, mystery;
    int mysteryLevel = 0, mysteryMaxLevel = 0, mysteryExp = 0;
    std::string passive1, passive2, passive3; // "0" for an empty slot
    int additionalLuck = 0;
    int startExp = 0, startLevel = 0, startMysteryExp = 0, startMysteryLevel = 0; // as they arrived
    bool isSkillChanged = false;                                                  // here, and not sent yet
    bool isReleased = false; // false for a unit that the player does not own
    Vel::DateTime GetTime;
    std::string getTime;
    int getCount = 0; // its number among all that were ever received

    virtual ~CSaveCard() = default;

    // Derives levels, limits and start values from what the server sent.
    virtual void Update();

    // Previews a gain, or takes it back. True when the level changes.
    bool addExp(int gain);
    void revert();
    bool addMysteryExp(int gain);
    void revertMysteryExp();

    std::shared_ptr<CSaveCard> GetClone() const { return std::make_shared<CSaveCard>(*this); }

    // A card for a unit that the player does not own; none without the unit.
    static std::shared_ptr<CSaveCard> GetDummy(const CTCharacter* unit, int exp);

    // Whether it passes the player's filter of the card lists.
    bool filter() const;
    bool checkFilter(CARD_FILTER_TYPE bit) const;

    // The skill slots as requests carry them, by their numbers.
    Vel::DataRef GetSkillIds() const;

    REFLECT(CSaveCard, id, tid, exp, level, maxLevel, attackSkill, supportSkill, mystery, mysteryLevel,
        mysteryMaxLevel, mysteryExp, passive1, passive2, passive3, additionalLuck, startExp, startLevel,
        startMysteryExp, startMysteryLevel, isSkillChanged, isReleased, getTime, getCount)
};

struct CSaveCardList : RecordList<CSaveCard, &CSaveCard::id> {
    Vel::OrderedMap<std::string, std::shared_ptr<CSaveCard>> dummies; // guests that the player does not own

    // Also forgets that skills were changed; the slots stay as they are.
    void Update();
    bool IsSkillChanged() const { return isSkillChanged; }

    // The first guest of an id stays.
    void AddDummy(const std::shared_ptr<CSaveCard>& guest) { dummies.add(guest->id, guest); }

    // Puts a skill into a slot; passive slots count from 1. The card is marked whether or not there is such a
    // slot.
    void ChangeSkill(
        const std::string& cardId, const std::string& skillId, SKILL_TYPE type, int passiveIndex);

private:
    bool isSkillChanged = false;
};
