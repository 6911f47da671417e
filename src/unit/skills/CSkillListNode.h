// A skill in the list of what a unit can do or learn: it is worn or not, or how much is there for it, or what
// it still takes.
#pragma once

#include "shell/lists/IListNode.h"
#include "toolkit/touch/LButton.h"

struct CSaveCard;
struct CTCharacter;
struct CTSkillData;

struct CTSkillListNodeData {
    std::shared_ptr<CSaveCard> card;
    std::string skillId;
};

class CSkillListNode : public engine::Component, public IListNode {
public:
    void UpdateData(const ListItem& item) override;
    void SelectSkill();

    static constexpr float GAUGE_MAX_WIDTH = 245;
    engine::Ref<Vel::LButton> equip, Progress; // the whole row, and what learns the skill
    REFLECT(CSkillListNode, equip, Progress, SelectSkill)

private:
    void showSkill(const CTSkillData& skill);
    void showProgress(const CTCharacter& unit);
    bool isEquippedSkill() const;

    std::shared_ptr<CTSkillListNodeData> m_listData;
};
