// The operations on quests, stories and battles, and those of the arenas and events.
#include "data/CData.h"
#include "engine/Numbers.h"
#include "engine/device/Device.h"
#include "net/CBattleResultData.h"
#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "net/operations/Decks.h"
#include "net/operations/JsonText.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"

namespace {

using Reply = CNetwork::Reply;

// Only battles named in the attribution list send an event. Callers can pass whatever id the reply
// holds, since an id without a token ends here without a sound.
void reportBattleClear(const std::string& battleId) {
    if (const auto* token = CData::I()->getAttributionList().find(battleId)) engine::Device::track({*token});
}

// The table is built once, on the first call. A quest outside of it sends nothing: "10400" is
// tracked, "10300" is not.
void reportQuestClear(const std::string& questId) {
    static const Vel::OrderedMap<std::string, std::string> tokens{{"10400", "gh7nyq"}, {"20400", "w2fexv"},
        {"30400", "c6dzpt"}, {"40400", "n3ybkr"}, {"50400", "u8mfsh"}, {"60400", "e4vkzq"},
        {"70400", "y7btcx"}, {"80400", "f5nrwd"}, {"90500", "s9gqhe"}};
    if (const auto* token = tokens.find(questId)) engine::Device::track({*token});
}

// A reply without a battleId leaves the active battle as it stands. The heal and end requests send
// that id back, so it must not be overwritten by replies that say nothing about it.
void setActiveBattle(const Reply& reply) {
    if (reply.contains("battleId")) CSave::I()->setActiveBattle(reply.String("battleId"));
}

// The chosen supporter as JSON text, or null.
Vel::Value support() {
    // Without a chosen supporter the request still carries the key "support", only with an empty
    // value.
    const auto chosen = CSave::I()->GetSupportSendData();
    return chosen ? Vel::Value(*chosen) : Vel::Value();
}

// How many heals arrived here. The server gives back the gems for any others.
int continues() {
    // The count comes from the pause log on this device; with no log it is 0.
    const Vel::DataRef log = CSave::I()->getPauseLog();
    return log ? log->Int("continue") : 0;
}

// The server tells whom it accepted: -1 for nobody, 0 for a guest of the battle.
void correctSupporter(int accepted) {
    const auto chosen = CSave::I()->GetSupportUnit();
    // An accepted 57 keeps the supporter whose seq is 57 and drops the one whose seq is 12. An
    // accepted 0 drops every supporter that is not an NPC, even one whose seq is 0, and keeps an
    // NPC only if its seq is 0 as well.
    if (accepted == -1 || (chosen && ((accepted == 0 && !chosen->isNpc) || accepted != chosen->seq)))
        CSave::I()->SetSupportUnit(nullptr);
}

// Empty for anything but a list.
Vel::Value::List list(const Reply& reply, std::string_view key) {
    // Both a missing key and a value of another type end as a null pointer here. The list is
    // returned as a copy, so it can be kept after the reply is gone.
    const Vel::Value* value = reply.find(key);
    const auto* elements = value ? value->as<Vel::Value::List>() : nullptr;
    return elements ? *elements : Vel::Value::List();
}

// Turns the reply to EndBattle into the result that the callback gets. It also reports the clear
// on the way, so it should run once for each reply.
CBattleResultData battleResult(const Reply& reply, int difficulty) {
    CBattleResultData result;
    result.AddPlayerExp = reply.Int("playerExp");
    // A reward may come as an object or as a bare id. A bare 1203 is wrapped into an object with
    // "id" set to "1203", so that whoever reads the rewards meets one shape only.
    for (const Vel::Value& reward : list(reply, "rewards")) {
        const Vel::DataRef* object = reward.as<Vel::DataRef>();
        result.rewards.push_back(
            object ? *object : std::make_shared<Vel::DataStore>(Vel::DataStore{{"id", reward.text()}}));
    }
    // Outside of the tutorial these fields keep the defaults of CBattleResultData, even if the
    // reply has such keys.
    if (reply.Bool("tutorial")) {
        result.count = reply.Int("option");
        result.isLevelUp = reply.Bool("isLevelUp");
        // Rank and stamina are taken as a pair; when one is missing, neither is touched.
        if (reply.contains("rank") && reply.contains("stamina")) {
            result.rank = reply.Int("rank");
            result.stamina = reply.Int("stamina");
        }
    }
    // Clears on other difficulties are not reported from here, so winning the same battle again on
    // difficulty 2 sends no event.
    if (difficulty == 1 && reply.Int("isBattleCleared") == 1)
        reportBattleClear(reply.String("clearedBattleId"));
    result.eventStepReward = list(reply, "eventStepReward");
    return result;
}

} // namespace

void CNetwork::StartMidmap(const Text& mapId, int difficulty, Done callback) {
    ask("Quest/StartMidmap", {{"midmapId", mapId}, {"difficulty", difficulty}}, REPLY, callback);
}

void CNetwork::CheckRelease(const Text& midmapId, Gives<std::optional<Texts>> callback) {
    ask("Quest/CheckRelease", {{"midmapId", midmapId}}, [callback](int, const Reply& reply) {
        // Without the key "new" the list is empty; with a text that is no JSON array it is none.
        // The caller can thus tell "nothing new" from a reply that could not be read.
        callback(
            reply.Int("success"), reply.contains("new") ? JsonText::texts(reply.String("new")) : Texts());
    });
}

void CNetwork::StartScenario(
    const Text& questId, const Text& battleId, const Text& scenarioId, Done callback) {
    // Passes NET_NO_BATTLE_SCRIPT, where the two quest scenario operations pass NET_NO_SCRIPT, so
    // callers have to expect a different code here.
    askScenario("Quest/StartScenario",
        {{"questId", questId}, {"battleId", battleId}, {"scenarioId", scenarioId}}, NET_NO_BATTLE_SCRIPT,
        callback);
}

void CNetwork::CompleteScenario(
    const Text& questId, const Text& battleId, const Text& scenarioId, Gives<bool> callback) {
    ask("Quest/CompleteScenario", {{"questId", questId}, {"battleId", battleId}, {"scenarioId", scenarioId}},
        [callback](int, const Reply& reply) {
            const bool hasScript = reply.contains("scenario");
            // The script is stored before the callback runs, so the callback can already use it.
            if (hasScript) CData::I()->UpdateScenarioData(reply.String("scenario"));
            // One id serves both reports: it is looked up among the battles or the quests,
            // depending on which of the two flags is 1.
            const Text cleared = reply.String("ClearedId");
            if (reply.Int("isBattleCleared") == 1) reportBattleClear(cleared);
            const bool isQuestCleared = reply.Int("isQuestCleared") == 1;
            if (isQuestCleared) reportQuestClear(cleared);
            // A reply without a script gives NET_NO_SCRIPT in place of its own success value. The
            // quest flag is passed on all the same, so a caller must look at it even then.
            callback(hasScript ? reply.Int("success") : int(NET_NO_SCRIPT), isQuestCleared);
        });
}

void CNetwork::StartQuestScenario(const Text& questId, const Text& scenarioId, Done callback) {
    askScenario("Quest/StartQuestScenario", {{"questId", questId}, {"scenarioId", scenarioId}}, NET_NO_SCRIPT,
        callback);
}

void CNetwork::CompleteQuestScenario(const Text& questId, const Text& scenarioId, Done callback) {
    askScenario("Quest/CompleteQuestScenario", {{"questId", questId}, {"scenarioId", scenarioId}},
        NET_NO_SCRIPT, callback);
}

void CNetwork::RecieveMissionReward(const Text& questId, int difficulty, int step, Gives<Text> callback) {
    ask("Quest/RecieveQuestMissionReward", {{"questId", questId}, {"difficulty", difficulty}, {"step", step}},
        [callback](
            int, const Reply& reply) { callback(reply.Int("success"), reply.String("rewardItemId")); });
}

void CNetwork::GetEnemyData(const Text& battleId, int difficulty, Done callback) {
    ask("Quest/GetEnemyDataByBattleId", {{"battleId", battleId}, {"difficulty", difficulty}}, REPLY,
        callback);
}

// The unnamed second parameter is not sent.
void CNetwork::StartBattle(const Text& mapId, int, int difficulty, Done callback) {
    // Deck changes travel with the start itself, so no separate ChangeDeck is needed beforehand.
    // An active index of -1 tells that it has not changed.
    const Decks::Changes changes = Decks::changes();
    ask("Battle/StartBattle",
        {{"mapId", mapId}, {"decks", changes.decks}, {"activeIndex", changes.activeIndex},
            {"activeArenaIndex", changes.activeArenaIndex}, {"difficulty", difficulty},
            {"support", support()}, {"activeBattleId", CSave::I()->getActiveBattleId()}},
        [callback, mapId, difficulty](int, const Reply& reply) {
            // This runs even if the start was refused, so that the choice is already corrected
            // when the callback hears of it.
            if (reply.contains("supporterId")) correctSupporter(reply.Int("supporterId"));
            if (reply.Int("success") == NET_OK) {
                // The log is written first, and tells the battle's id to an app that is killed before the rest.
                CSave::I()->m_localSave->activeBattleId = reply.String("battleId");
                // Only an accepted start begins a log. The heals of this battle are later counted
                // from it by continues().
                CSave::I()->beginPauseLog(mapId, difficulty);
            }
            // Comes before the callback, because what follows in the battle sends the active id
            // back to the server.
            setActiveBattle(reply);
            callback(reply.Int("success"));
        });
}

void CNetwork::SkipBattle(const Text& mapId, int difficulty, int useTicketNum,
    Gives<Vel::DataRef, std::vector<Rewards>, std::vector<int>> callback) {
    ask("Battle/SkipBattle", {{"mapId", mapId}, {"difficulty", difficulty}, {"useTicketNum", useTicketNum}},
        [callback](int, Vel::DataRef reply) {
            std::vector<Rewards> rewards;
            for (const Vel::Value& run : list(*reply, "rewards")) {
                // Each run gets its entry before its content is looked at. A run that is not a
                // list leaves an empty entry, and so the index in rewards still matches the number
                // of the run.
                Rewards& got = rewards.emplace_back();
                if (const auto* things = run.as<Vel::Value::List>())
                    for (const Vel::Value& thing : *things) {
                        const Vel::DataRef* object = thing.as<Vel::DataRef>();
                        // Unlike in battleResult, a thing that is not an object becomes a null
                        // pointer, which readers of the rewards have to expect.
                        got.push_back(object ? *object : nullptr);
                    }
            }
            std::vector<int> experience;
            // Text that is no number counts as 0 and keeps its place: "120", "x", "80" give 120,
            // 0, 80.
            for (const Vel::Value& run : list(*reply, "exp"))
                experience.push_back(engine::parseNumber<int>(run.text()).value_or(0));
            callback(reply->Int("success"), reply, rewards, experience);
        });
}

void CNetwork::ContinueHealBattle(const Text& mapId, int difficulty, Done callback) {
    // The battle's id tells the heal from one in another battle, which is paid for anew.
    ask("Battle/UseContinueHeal",
        {{"mapId", mapId}, {"difficulty", difficulty}, {"battleId", CSave::I()->getActiveBattleId()}}, REPLY,
        callback);
}

void CNetwork::EndBattle(
    const Text& battleLog, int difficulty, const Text& stars, Gives<CBattleResultData> callback) {
    // The battle's id, the supporter and the heals are read while the request is built. Call this
    // before the pause log or the active battle is cleared, or the server gets the wrong count or
    // id.
    ask("Battle/EndBattle",
        {{"log", battleLog}, {"battleId", CSave::I()->getActiveBattleId()}, {"difficulty", difficulty},
            {"stars", stars}, {"support", support()}, {"continues", continues()}},
        [callback, difficulty](
            int result, const Reply& reply) { callback(result, battleResult(reply, difficulty)); });
}

void CNetwork::EndBattleLose(int difficulty, Done callback) {
    // A loss sends the heals too, but no log, stars or supporter.
    ask("Battle/EndBattleLose",
        {{"battleId", CSave::I()->getActiveBattleId()}, {"difficulty", difficulty},
            {"continues", continues()}},
        REPLY, callback);
}

void CNetwork::RepairBattle(bool arena, Done callback) {
    ask("Battle/RepairBattle", {{"arena", arena}}, [callback](int, const Reply& reply) {
        // The id from the server replaces the local one, so that a battle taken up again ends
        // under the id the server knows.
        setActiveBattle(reply);
        // The server's count goes under a key of its own. The local "continue", which the end
        // requests send, stays untouched, and the two can be compared.
        if (const Vel::DataRef log = CSave::I()->getPauseLog())
            log->set("paidContinues", reply.Int("continues")); // it may not know of the last one
        callback(reply.Int("success"));
    });
}

// --- arenas and events ---

void CNetwork::ArenaTop(Answered callback) {
    ask("Arena/Top", {}, [callback](int result, Vel::DataRef reply) {
        // Stored before the callback, which can then read the detail from CData.
        CData::I()->setArenaDetail(*reply);
        callback(result, reply);
    });
}

void CNetwork::ArenaRivals(Gives<std::optional<Rewards>> callback) {
    // Only the active index is sent here, not the changed decks; it is -1 while unchanged.
    ask("Arena/arenaRivals", {{"activeIndex", Decks::changes().activeIndex}},
        [callback](int result, const Reply& reply) {
            // There are three outcomes: no key gives an empty list, a value that is not a list
            // gives none, and a list gives its elements.
            if (!reply.contains("rivals")) return callback(result, Rewards());
            const bool isList = reply.at("rivals").as<Vel::Value::List>();
            callback(result, isList ? reply.List<Vel::DataRef>("rivals") : std::nullopt);
        });
}

void CNetwork::ArenaLog(const Text& arenaId, int type, engine::Callback<void(Vel::Value)> callback) {
    ask("Arena/arenaLog", {{"arenaId", arenaId}, {"type", type}}, [callback](int, const Reply& reply) {
        // The callback has no result code to carry a failure, so it is not called at all when the
        // reply has no log. Callers must not wait for it.
        if (reply.contains("log")) callback(reply.at("log"));
    });
}

void CNetwork::ArenaRanking(Answered callback) {
    ask("Arena/rankingBord", {}, [callback](int result, Vel::DataRef reply) {
        CData::I()->setArenaRanking(reply->String("rankingList"));
        callback(result, reply);
    });
}

void CNetwork::StartArena(
    int useStaminas, int index, const Text& arenaId, const Text& userId, int idx, Done callback) {
    // Some parameters go under other names: useStaminas as "ticket", index as "type" and userId as
    // "rivalId". No decks are sent and no pause log is begun, unlike in StartBattle.
    ask("Battle/StartArena",
        {{"ticket", useStaminas}, {"type", index}, {"arenaId", arenaId}, {"rivalId", userId}, {"idx", idx},
            {"activeBattleId", CSave::I()->getActiveBattleId()}},
        [callback](int result, const Reply& reply) {
            // Must precede the callback, since EndArena sends the active battle's id.
            setActiveBattle(reply);
            callback(result);
        });
}

void CNetwork::EndArena(const Text& battleLog, bool win, Answered callback) {
    // The outcome goes as 1 or 0, not as a JSON boolean. The callback gets the whole reply.
    ask("Battle/EndArena",
        {{"log", battleLog}, {"battleId", CSave::I()->getActiveBattleId()}, {"win", int(win)}}, callback);
}

void CNetwork::StartEvent(const Text& eventId, Done callback) {
    ask("Event/StartEvent", {{"eventId", eventId}}, REPLY, callback);
}

void CNetwork::EventRanking(const Text& eventId, Done callback) {
    ask("Event/eventrankingBord", {{"eventId", eventId}}, [callback](int, const Reply& reply) {
        CData::I()->SetEventRanking(reply.String("rankingList"));
        callback(reply.Int("success"));
    });
}
