// The panel that shows a unit, a card or a piece of equipment, or two units and what they would do to each
// other. Its operations go to the panel that was shown last; without one they do nothing.
#pragma once

#include "engine/draw/Sprite.h"
#include "toolkit/action/Action.h"

#include <functional>
#include <map>

class CBattleTeam;
class Combatant;
struct CBattlerData;
struct CSaveCard;
struct CSaveEquip;
struct CTSkillData;

class CCardStatusView : public Vel::Action {
public:
    // Without one, nothing changes.
    static void ChangeStatus(const CSaveCard* card);
    static void ChangeStatus(const CSaveEquip* piece);
    static void ResetStatus();

    // --- for units of a battle, and defined there ---

    static void ChangeStatusSingle(CBattleTeam* team, Combatant* unit);
    // The forecast. The right skill is that of a counter; none for none.
    static void ChangeStatusDouble(CBattleTeam* leftTeam, Combatant* left, Combatant* right, bool support,
        bool leftToRight, const CTSkillData* leftSkill, const CTSkillData* rightSkill);
    // The fighters whose hit points it follows; both none when the action is over.
    static void UpdateCharaStatus(CBattlerData* left, CBattlerData* right);
    static void calcUpdateSkillEffect();
    static void FirstQuestInfo();
    void buttonMystery();

    void showSkillInfo(const CTSkillData* skill);
    void hideSkillInfo();

    engine::SpritePtr downIcon, upIcon;
    engine::Ref<engine::Object> skillInfo;

    void shown() override;
    void frame() override;
    REFLECT(CCardStatusView, downIcon, upIcon, skillInfo, hideSkillInfo, buttonMystery)

private:
    using Skills = std::map<std::string, const CTSkillData*>; // by the names of their places
    struct Stats {
        int level, hp, maxhp, atk, def, mdef, luck;
    };

    // Ends what the panel showed before, and goes over to the view of one unit or of two.
    static CCardStatusView* begin(bool isSingle);
    void fadeTo(bool isSingle);
    void reset();
    void setVisible(const char* part, bool isVisible);

    void showStats(const std::string& name, const Stats& stats);
    void showSkills(const std::string& shownRow, const Skills& skills);
    void showBadges(engine::SpritePtr element, engine::SpritePtr moveType);
    void showUnit(const Combatant& unit);

    static engine::Ref<CCardStatusView> current_;
    bool isSingle_ = true;
    std::function<void()> follow_; // in each frame, where what is shown changes by itself
};
