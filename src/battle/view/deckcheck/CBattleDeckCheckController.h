// Both sides at a glance, over the battle. It is filled once: the battle stands still meanwhile.
#pragma once

#include "engine/scene/Template.h"

class CBattleTeam;
struct CTSkillData;

class CBattleDeckCheckController : public engine::Component {
public:
    void buttonHeal();
    void buttonClose();

    engine::Template enemyTemplate;
    void start() override;
    REFLECT(CBattleDeckCheckController, enemyTemplate, buttonHeal, buttonClose)

private:
    void showSkill(const char* row, const CTSkillData* skill);
    void showUserUnits(const CBattleTeam& team);
    void showEnemies(const CBattleTeam& team);
};
