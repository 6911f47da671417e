#include "battle/course/PauseLog.h"

#include "battle/CBattleInnerManager.h"
#include "shell/dialogs/Confirm.h"
#include "state/CSave.h"
#include "toolkit/DataStore.h"
#include "toolkit/RecordMapper.h"

#include <algorithm>

using PHASE = BattleState::PHASE;

// --- writing ---

void PauseLog::SetPauseLog() {
    if (battle.isArena()) return;
    // A battle that is brought back begins its turn once more, and units that had acted don't act again. So
    // nobody may be kept as having acted when the player's next turn is about to begin: after the enemies'
    // turn, and after a continue that was paid for.
    const bool isNewTurn = battle.isPhase(PHASE::ENEMY_TURN_END) ||
                           (battle.isPhase(PHASE::USER_TURN_INIT) && !m_bRepairDictionary);
    const bool hasBegun = m_bRepairDictionary ? isRepairedInTurn() : battle.m_nTurnCount > 0 && !isNewTurn;
    const auto entries = [&](const auto& units) {
        Vel::Value::List list;
        for (const auto& unit : units) list.emplace_back(getPauseLog(*unit));
        return list;
    };
    Vel::Value::List userUnits = entries(battle.m_UserUnits);
    if (isNewTurn)
        for (const Vel::Value& unit : userUnits) (*unit.as<Vel::DataRef>())->set("active", false);

    CSave::I()->setPauseLog(std::make_shared<Vel::DataStore>(Vel::DataStore{
        {"supportUnit", CSave::I()->GetSupportSendData().value_or("")},
        {"difficulty", battle.m_Difficulty},
        {"arena", battle.isArena()},
        {"mapId", battle.m_MapData->id},
        {"turn", battle.m_nTurnCount},
        {"continue", battle.m_nContinueCount},
        {"userTeamMystery", battle.m_UserTeam.allMysteryCount},
        {"enemyTeamMystery", battle.m_EnemyTeam.allMysteryCount},
        {isEnemyTurn() ? "enemyTurn" : "userTurn", 1},
        {"userUnit", userUnits},
        {"enemyUnit", entries(battle.m_EnemyUnits)},
        {"objectUnit", entries(battle.m_MapObjectUnits)},
        {"begun", hasBegun},
    }));
    if (CSave::I()->savePauseLog() || std::exchange(isToldUnkept_, true)) return;
    notice("確認",
        "バトルの経過を端末に保存できません。\n空き容量を増やすまで、中断したバトルは再開できません。");
}

// The phase alone doesn't tell: the enemies may act while their banner still plays. And until the first turn
// of a battle that was brought back begins, the side is the one that the old log names.
bool PauseLog::isEnemyTurn() const {
    if (m_bRepairDictionary) return firstPhase() == PHASE::ENEMY_TURN_INIT;
    return (battle.m_ePhase >= PHASE::USER_TURN_END && battle.m_ePhase < PHASE::ENEMY_TURN_END) ||
           battle.enemyAIController->isActive();
}

Vel::DataRef PauseLog::getPauseLog(const CBattleUnitBase& unit) {
    return std::make_shared<Vel::DataStore>(Vel::DataStore{
        {"index", unit.index},
        {"id", unit.cardId},
        {"cid", unit.isMapObject() ? Vel::Value() : unit.cId},
        {"level", unit.level},
        {"hp", unit.hp},
        {"x", unit.tilePosition.x},
        {"y", unit.tilePosition.y},
        {"dead_x", unit.deadPosition.x},
        {"dead_y", unit.deadPosition.y},
        {"active", unit.activeTurn},
        {"mystery_count", unit.mystery_count()},
    });
}

// --- bringing a battle back ---

void PauseLog::RepairByDictionaryPreMake() {
    const Vel::DataRef log = CSave::I()->getPauseLog();
    if (!log) return;
    if (const std::string supporter = log->String("supportUnit"); !supporter.empty())
        CSave::I()->SetSupportUnit(
            std::make_shared<CSaveSupportUnit>(*Vel::readRecord<CSaveSupportUnit>(supporter)));
    battle.m_Difficulty = log->Int("difficulty");
    battle.m_bArena = log->Bool("arena");
}

void PauseLog::RepairByDictionaryPostMake() {
    const Vel::DataRef log = CSave::I()->getPauseLog();
    if (!log) return;
    battle.m_nTurnCount = log->Int("turn");
    battle.m_nContinueCount = log->Int("continue");
    battle.m_UserTeam.setAllMysteryCount(log->Int("userTeamMystery"));
    battle.m_EnemyTeam.setAllMysteryCount(log->Int("enemyTeamMystery"));

    const auto entries = [&](const char* key) {
        return log->List<Vel::DataRef>(key).value_or(std::vector<Vel::DataRef>());
    };
    const auto restore = [](const auto& units, const std::vector<Vel::DataRef>& from) {
        for (size_t i = 0; i < std::min(units.size(), from.size()); ++i)
            if (from[i]) initWithPauseLog(*units[i], *from[i]);
    };
    restore(battle.m_UserUnits, entries("userUnit"));
    restore(battle.m_MapObjectUnits, entries("objectUnit"));

    const auto enemies = entries("enemyUnit");
    restore(battle.m_EnemyUnits, enemies);
    // Enemies that had joined during the battle.
    for (size_t i = battle.m_EnemyUnits.size(); i < enemies.size(); ++i)
        if (enemies[i] && enemies[i]->Int("hp") > 0)
            battle.setUp.AddEnemyUnit(int(i), enemies[i]->String("cid"), tile(*enemies[i], "x", "y"));

    if (const int paid = log->Int("paidContinues"); paid > battle.m_nContinueCount) {
        battle.continueHeal.makeUpFor(paid);
        log->remove("enemyTurn");
        log->set("turn", battle.m_nTurnCount);
        log->set("begun", false);
    }
}

TilePos PauseLog::tile(const Vel::DataStore& entry, std::string_view x, std::string_view y) {
    return {entry.Int(x), entry.Int(y)};
}

void PauseLog::initWithPauseLog(CBattleUnitBase& unit, const Vel::DataStore& entry) {
    unit.hp = entry.Int("hp");
    const TilePos place = unit.dead() ? tile(entry, "dead_x", "dead_y") : tile(entry, "x", "y");
    if (unit.battle->getBattleTile(place)) unit.tilePosition = place;
    // The fallen, too: they may be healed in the same turn.
    if (entry.Bool("active")) unit.ActiveTurnEnd(true);
    if (unit.dead()) return unit.removeDead();

    unit.placeOnTile(unit.tilePosition);
    unit.ResetTilePos();
    unit.UpdateUnitStatusHUD(); // since its start it has shown all its hit points
    if (unit.mysterySkills.empty()) return;
    unit.mysterySkills[0].c = entry.Int("mystery_count");
    unit.setMysteryCountImage(false, &unit.mysterySkills[0]);
}

bool PauseLog::isRepairedInTurn() const {
    const Vel::DataRef log = CSave::I()->getPauseLog();
    return m_bRepairDictionary && log && log->Bool("begun");
}

BattleState::PHASE PauseLog::firstPhase() const {
    const Vel::DataRef log = CSave::I()->getPauseLog();
    if (log && log->Int("turn") == 0) return PHASE::TURN_START; // it was interrupted in its opening
    return log && log->contains("enemyTurn") ? PHASE::ENEMY_TURN_INIT : PHASE::USER_TURN_INIT;
}
