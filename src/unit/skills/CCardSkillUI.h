// The skills of a unit: those in its slots, and below them all that it has learned or can learn. A tap puts a
// skill into its slot, takes it out of there, or teaches it.
//
// The slots change on the device at once, for every screen; the server is told when this one closes.
#pragma once

#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "shell/dialogs/Popup.h"
#include "shell/overlay/CCommonAction.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/overlay/Panel.h"

struct CSaveCard;
struct CTSkillData;
struct CTSkillListNodeData;

inline constexpr Panel GetUnitSkillDesc{"unit/skills/screen"};

class CCardSkillUI : public CCommonAction {
public:
    // Fills it and slides it in. Calls back when it is closed and the server has answered. The table of what
    // units can learn has to be loaded.
    void ShowSkillDetail(std::shared_ptr<CSaveCard> card, engine::Callback<void()> closeCallback);

    engine::Ref<engine::Image> unitIcon;
    engine::Ref<engine::Text> unitLevel;
    engine::Ref<engine::Object> HP, ATK, DEF, MDEF; // each with the child "correction"
    engine::Ref<engine::Object> Skills;             // the slots
    engine::Ref<engine::Object> List;
    engine::Template SkillNodeTemplate;

    void start() override;
    REFLECT(CCardSkillUI, unitIcon, unitLevel, HP, ATK, DEF, MDEF, Skills, List, SkillNodeTemplate)

private:
    using SkillRows = std::vector<std::shared_ptr<CTSkillListNodeData>>;

    void setStatus();
    void setSkills();
    void ShowSkillList();
    SkillRows GetSkillList() const;
    void takeAnew(); // the card, after a change; each row of the list stays where it is

    void processSkill(const std::string& skillId);

    // --- slots ---

    void changeSkill(const std::string& skillId);
    // One of the two by which a unit fights. The other one has to be there when it goes.
    void changeActive(const CTSkillData& skill, const std::string& worn, const std::string& other);
    void changePassive(const CTSkillData& skill);
    void put(const std::string& skillId, SKILL_TYPE type, int index);

    // --- learning ---

    void ShowSkillMasterDialog(const std::string& skillId);
    void masterSkill(const CTSkillData& skill);
    void learned(const CTSkillData& skill, int result);

    std::shared_ptr<CSaveCard> m_card;
    engine::Ref<engine::Object> showingSkillList;
    SkillRows rows_; // of the list
    engine::Ref<Popup> skillMasterPopup;
};
