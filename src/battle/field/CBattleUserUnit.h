// A unit of the player's deck, or the supporter.
#pragma once

#include "battle/field/CBattleUnitBase.h"
#include "battle/field/UnitTouch.h"
#include "data/Unit.h"

struct CSaveCard;
struct CTEquip;

class CBattleUserUnit : public CBattleUnitBase {
public:
    // Whom it stands for: to be set before init().
    std::shared_ptr<CSaveCard> m_cardData;
    bool m_bIsFriend = false; // the supporter

    std::optional<CTCharacter> m_characterData; // at the card's level
    bool m_bIsResetFormation = false;           // the units are being rearranged
    int maxLevel = 0;

    void init(int index, const std::string& id, const std::string& tid, const std::string& rid,
        TilePos firstPos, engine::Vec2 tileSize) override;

    void UpdateStatus() override;
    void UpdateTileEffectStatus() override;
    // One block for each effect of the leader's skill, in place of the old ones.
    void ApplyLeaderSkill(const CTSkillData* skill);
    void addStatusSkill(const CTSkillData& skill);
    std::optional<Status> makeBufStatus(const CTBuf& buf) const override;

    // --- touch: all of it is UnitTouch's ---

    UnitTouch touch{*this};
    void onSPRDown(engine::Vec2 position) override { touch.onSPRDown(position); }
    void onSPRUp(engine::Vec2 position) override { touch.onSPRUp(position); }
    void onSPRMove(engine::Vec2 position, engine::Vec2 move) override { touch.onSPRMove(position, move); }
    void onSPRTap(engine::Vec2 position) override { touch.onSPRTap(position); }
    void onSPRDoubleTap(engine::Vec2 position) override { touch.onSPRDoubleTap(position); }

    // Ends its turn where its move began.
    void ForceTurnEnd() { touch.ForceTurnEnd(); }

    void frame() override {
        CBattleUnitBase::frame();
        touch.frame();
    }

    REFLECT(CBattleUserUnit)

protected:
    void animateToTileEnd() override { touch.end(); }

private:
    void makeSkills();
    void UpdateEquipStatus();
    void wear(const CTEquip& equip, int level);
};
