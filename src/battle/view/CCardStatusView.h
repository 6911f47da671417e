// The panel that shows a unit, a card or a piece of equipment, or two units and what they would do to each
// other. Its operations go to the panel that was shown last; without one they do nothing.
#pragma once

#include "engine/draw/Sprite.h"
#include "toolkit/action/Action.h"

#include <array>

class CBattleTeam;
class Combatant;
struct CBattlerData;
struct CSaveCard;
struct CSaveEquip;
struct CTSkillData;

class CCardStatusView : public Vel::Action {
public:
    static void ChangeStatusSingle(CBattleTeam* team, Combatant* unit);
    // The forecast. The right skill is that of a counter; none for none.
    static void ChangeStatusDouble(CBattleTeam* leftTeam, Combatant* left, Combatant* right, bool support,
        bool leftToRight, const CTSkillData* leftSkill, const CTSkillData* rightSkill);
    // The fighters whose hit points it follows; both none when the action is over.
    static void UpdateCharaStatus(CBattlerData* left, CBattlerData* right);
    static void calcUpdateSkillEffect();
    static void ResetStatus();
    static void FirstQuestInfo();

    // Without one, nothing changes.
    static void ChangeStatus(const CSaveCard* card);
    static void ChangeStatus(const CSaveEquip* piece);

    // Forgets the units of a battle that is over.
    static void forgetBattle();

    void showSkillInfo(const CTSkillData* skill);
    void hideSkillInfo();
    void buttonMystery();

    engine::SpritePtr downIcon, upIcon;
    engine::Ref<engine::Object> skillInfo;

    void shown() override;
    void frame() override;
    REFLECT(CCardStatusView, downIcon, upIcon, skillInfo, hideSkillInfo, buttonMystery)

private:
    bool showingSingle = true;
    CBattlerData *leftBattler = nullptr, *rightBattler = nullptr;
    std::array<float, 4> bufTimerCount{}; // seconds, for effects that take turns
};
