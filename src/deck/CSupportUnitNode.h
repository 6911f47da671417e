// A supporter in the list: what the unit can do, and a word from its owner.
#pragma once

#include "engine/Component.h"
#include "engine/draw/Sprite.h"
#include "shell/lists/IListNode.h"

struct CSaveSupportUnit;

class CSupportUnitNode : public engine::Component, public IListNode {
public:
    void UpdateData(const ListItem& item) override;
    void SelectSupport();
    // The attack skill, the support skill, three passive ones, the mystery: 0 to 5.
    void ShowSkillDesc(int type);

    // How long ago it was: "3時間前".
    static std::string getLastLogin(const std::string& lastLogin);

    engine::SpritePtr AttackType, SupportType; // of leader skills
    REFLECT(CSupportUnitNode, AttackType, SupportType, SelectSupport, ShowSkillDesc)

private:
    engine::Object& body() const; // all but the greeting
    void showStatus();
    void showLeaderSkill();
    void showGreeting();
    std::string skillId(int type) const;

    std::shared_ptr<CSaveSupportUnit> m_Data;
};
