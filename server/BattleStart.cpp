#include "BattleStart.h"
#include "Progress.h"
#include <utility>

static void giveBackCost(Call& call, const Json& battle) {
    Player& player = call.player;
    if (const int64_t stamina = battle["stamina"].number()) player.addStamina(call.world, stamina);
    if (const int64_t rights = battle["ticket"].number()) player.addArenaStamina(rights);
    if (battle["day"] == player.account["day"]) { // the counts of another day have begun anew
        Json& played = player.record("DailyPlayCount", {{"questId", questOf(battle["mapId"].text())}});
        played["count"] = played["count"].number() - 1;
        played["npcUseCount"] = played["npcUseCount"].number() - battle["withGuest"].flag();
    }
    call.all = true; // the client may not know yet that it had paid
}

Json& beginBattle(Call& call, bool isSame) {
    Json& battle = call.player.account["battle"];
    Json last = std::exchange(battle, Json());
    if (isSame && !last["interrupted"].flag()) {
        giveBackCost(call, last);
        battle["id"] = last["id"];
        return battle;
    }
    battle["id"] = call.player.newId();
    if (last.isObject()) {
        last.erase("before");
        battle["before"] = last;
        // The battle that the device may still want to resume is not the finished one.
        call.player.account.erase("finished");
    }
    return battle;
}

void undoUnheardStart(Call& call) {
    Json& account = call.player.account;
    const Json battle = std::as_const(account)["battle"];
    if (!battle.isObject() || !call.asked.has("activeBattleId") ||
        call.asked["activeBattleId"] == battle["id"])
        return;
    giveBackCost(call, battle);
    account.erase("battle");
    if (battle["before"].isObject()) account["battle"] = battle["before"];
}
