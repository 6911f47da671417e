// Two units side by side, without a scene, and a die that falls as the test wants.
#pragma once

#include "battle/rules/BattleState.h"
#include "battle/rules/Combatant.h"
#include "toolkit/Random.h"

#include "data/Store.h"

#include <deque>

struct Fighters : Store {
    BattleState battle;
    Combatant user, enemy;
    CTSkillData blow;
    std::deque<float> rolls; // the next ones; all others are 1, with which no chance below 100 succeeds

    Fighters() {
        Vel::C::setRandomSource([this] {
            if (rolls.empty()) return 1.0f;
            const float next = rolls.front();
            rolls.pop_front();
            return next;
        });
        blow.id = "blow";
        blow.type = SKILL_TYPE::ATTACK;
        blow.element = Element::UNIT;
        blow.attack_count = blow.range = 1;
        blow.radius = {{0, 0}};
        blow.powerP = 100;
        user.userUnit = true;
        enemy.preDecideTilePosition = {1, 0};
        for (Combatant* unit : {&user, &enemy}) {
            unit->battle = &battle;
            unit->baseStatus.maxhp = unit->hp = 100;
            unit->baseStatus.atk = 10;
            unit->attackSkills.emplace_back("blow", 0, 0, 100).data = &blow;
        }
    }
    ~Fighters() override { Vel::C::setRandomSource({}); }
};
