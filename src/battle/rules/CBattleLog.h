// What happens in a battle, entry by entry. The server gets it as a text when the battle ends, and the
// missions of a quest are judged by it.
#pragma once

#include "battle/rules/Damage.h"
#include "battle/rules/TilePos.h"
#include "data/Enums.h"
#include "engine/Component.h"
#include "engine/Newest.h"

#include <variant>
#include <vector>

class BattleState;

class CBattleLog : public engine::Component {
public:
    // The running battle's; none outside of one.
    static CBattleLog* I() { return engine::Newest<CBattleLog>::get(); }

    struct LogGameStart {
        REFLECT(LogGameStart)
    };
    struct LogTurnStart {
        REFLECT(LogTurnStart)
    };
    struct LogUserTurnStart {
        REFLECT(LogUserTurnStart)
    };
    struct LogUserTurnEnd {
        REFLECT(LogUserTurnEnd)
    };
    struct LogEnemyTurnStart {
        REFLECT(LogEnemyTurnStart)
    };
    struct LogEnemyTurnEnd {
        REFLECT(LogEnemyTurnEnd)
    };
    struct LogTurnEnd {
        REFLECT(LogTurnEnd)
    };
    struct LogMove {
        std::string unitId;
        bool isUser = false;
        int sx = 0, sy = 0, ex = 0, ey = 0;
        REFLECT(LogMove, unitId, isUser, sx, sy, ex, ey)
    };
    struct LogSkill {
        std::string attackId, defenceId, skillId;
        int damage = 0; // or the heal
        int type = 0;   // EFFECT_TYPE
        REFLECT(LogSkill, attackId, defenceId, skillId, damage, type)
    };
    struct LogMystery {
        int mysteryCount = 1;
        REFLECT(LogMystery, mysteryCount)
    };
    struct LogUnit {
        std::string cardId;
        int hp = 0, addExp = 0, luck = 0;
        REFLECT(LogUnit, cardId, hp, addExp, luck)
    };
    struct LogResult {
        std::vector<LogUnit> users, enemys, mapObjects;
        const BattleState* battle = nullptr; // not sent
        REFLECT(LogResult, users, enemys, mapObjects)
    };
    using LogChild = std::variant<LogGameStart, LogTurnStart, LogUserTurnStart, LogUserTurnEnd,
        LogEnemyTurnStart, LogEnemyTurnEnd, LogTurnEnd, LogMove, LogSkill, LogMystery, LogResult>;

    std::vector<LogChild> m_logs;

    void addGameStartLog() { m_logs.emplace_back(LogGameStart()); }
    void addTurnStartLog() { m_logs.emplace_back(LogTurnStart()); }
    void addUserTurnStartLog() { m_logs.emplace_back(LogUserTurnStart()); }
    void addUserTurnEndLog() { m_logs.emplace_back(LogUserTurnEnd()); }
    void addEnemyTurnStartLog() { m_logs.emplace_back(LogEnemyTurnStart()); }
    void addEnemyTurnEndLog() { m_logs.emplace_back(LogEnemyTurnEnd()); }
    void addTurnEndLog() { m_logs.emplace_back(LogTurnEnd()); }
    void addMysteryLog() { m_logs.emplace_back(LogMystery()); }
    void addMoveLog(const Combatant& unit, TilePos start, TilePos end);
    void addSkillLog(const Combatant& attack, const Combatant& defence, const std::string& skillId, int value,
        EFFECT_TYPE type);
    // How every unit fared. The last entry; the missions need it.
    void addResultLog(const BattleState& battle);

    // A JSON array of texts, each an entry's own JSON object.
    std::string getLogString() const;

    // Whether the mission is achieved; one that does not exist is.
    bool checkQuestMission(std::string_view missionId) const;

    void created() override;
    REFLECT(CBattleLog)

private:
    // What a mission counts, by its code; 0 for an unknown one.
    int measure(std::string_view mission) const;
    int countTurn() const;
    int countMove() const; // a signed sum, not a distance
    int countDeckMember(std::string_view mission) const;
    int MaxDamage(std::string_view mission) const; // heals count too
    int countAttackSkill() const { return countSkill({SKILL_TYPE::ATTACK}); }
    int countSupportSkill() const { return countSkill({SKILL_TYPE::SUPPORT}); }
    int countMystery() const { return countSkill({SKILL_TYPE::MYSTERY, SKILL_TYPE::SAPPORT_MYSTERY}); }
    int countSkill(std::initializer_list<SKILL_TYPE> types) const; // hits of the player's units

    // As the last entry tells; none before the battle has ended.
    const BattleState* endedBattle() const;
    bool isUserCardId(std::string_view cardId) const;
};
