// An enemy on the field.
#pragma once

#include "battle/field/CBattleUnitBase.h"

struct CTCharacter;
struct CTEnemyData;

class CBattleEnemyUnit : public CBattleUnitBase {
public:
    const CTEnemyData* enemyData = nullptr;
    const CTCharacter* m_characterData = nullptr; // whose look it has

    // The id must be that of an enemy.
    void init(int index, const std::string& id, const std::string& tid, const std::string& rid,
        TilePos firstPos, engine::Vec2 tileSize) override;

    void UpdateStatus() override;
    void UpdateTileEffectStatus() override;
    std::optional<Status> makeBufStatus(const CTBuf& buf) const override;

    // Charges its skills, at the start of each turn of its side.
    // In a battle that was brought back, the first mystery has been charged for this turn.
    void addSkillCount(bool isResumed);

    void onSPRTap(engine::Vec2 position) override;
    void onSPRDoubleTap(engine::Vec2 position) override;

    REFLECT(CBattleEnemyUnit)

private:
    void makeSkills();
};
