#pragma once

#include <string>

struct CTSkillData;

// A skill as a unit carries it, with the charge that it has gathered.
struct UnitSkill {
    std::string id;
    int count = 0;                     // the charge that it needs
    int prob = 100;                    // percent: how often the computer player uses it once it is charged
    int c = 0;                         // the charge now
    const CTSkillData* data = nullptr; // none for an id without a skill

    UnitSkill(std::string id, int startCharge, int count, int prob);

    bool isCharged() const { return c >= count; }
};
