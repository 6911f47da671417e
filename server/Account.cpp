/*
 * Serves the requests with which the game starts, logs in, loads tables, resets the save, edits
 * the profile and prepares a transfer of the account. The table at the end ties each address to a
 * handler, which changes call.player and answers through call.reply, call.tables or call.once. A
 * login goes through logIn to greet, while the hourly check calls greet alone and so leaves the
 * date of the last login as it is. greet settles events and arenas before it asks whether today
 * was greeted already, so settling does not wait for a new day.
 */
#include "Arena.h"
#include "BattleStart.h"
#include "Clock.h"
#include "Events.h"
#include "Friends.h"
#include "Progress.h"
#include "Secret.h"
#include <algorithm>

namespace {

// Grants today's login bonuses, once a day.
void greet(Call& call) {
    settleEvents(call);
    settleArenas(call);
    hearAnswers(call);
    Json& greeting = call.player.account["greeting"];
    if (greeting["day"].text() == today()) return;
    greeting["day"] = today();
    greeting["change"] = call.player.profile["changes"].number() + 1;
    call.player.progress(call.world, "login");
    Json granted;
    granted["list"] = Json::array();
    for (auto& bonus : call.world.table("loginBonus")) {
        std::string id = bonus["id"].text();
        Json& day = call.player.account["loginDays"][id];
        int64_t days = bonus["dayNum"].number();
        // A bonus of type 2 ends after its last day. The others start over: with a dayNum of 7,
        // day 6 becomes 7 and day 7 becomes 1. Their dayNum must not be 0, since it divides.
        if (bonus["type"].number() == 2 && day.number() >= days) continue;
        day = day.number() % days + 1;
        for (const Json& item : call.world.rows("loginBonusItem", "id", id))
            if (item["day"] == day)
                call.player.addPresent(call.world, Kind(item["type"].number()), item["itemId"].text(),
                    item["num"].number(), bonus["name"].text());
        Json record;
        record["id"] = id;
        record["day"] = day;
        granted["list"].add(record);
    }
    call.once["PlayerLoginBonus"] = call.player.account["greeting"]["granted"] = granted.write();
}

// The player hears of the login before this one, since units greet by how long one was away.
void logIn(Call& call) {
    // This is a reference, so the old date has to reach the profile before the new one overwrites
    // it. At the first login there is no old date, and the present time is used.
    Json& latest = call.player.account["lastLogin"];
    call.player.profile["lastLogin"] = latest.text().empty() ? Json(dateText(now())) : latest;
    latest = dateText(now());
    greet(call);
}

// What an app does first when it starts.
void loadAll(Call& call) {
    call.tables = call.world.allTables();
    undoUnheardStart(call);
    openNewDifficulties(call);
    // resumeBattle takes this mark away when the player goes back into the battle.
    if (call.player.account.has("battle")) call.player.account["battle"]["interrupted"] = true;
}

void loadSome(Call& call) {
    Json asked = Json::parse(call.text("data"));
    for (auto& [table, name] : asked.members())
        if (!call.tables.has(table)) call.world.addTable(call.tables, table);
}

void startOver(Call& call) {
    // These are copies because the next statement replaces the whole player. The new one gets the
    // same userId and uuId.
    const Json changes = call.player.profile["changes"], former = call.player.account["formerUuIds"];
    call.player = Player::create(
        call.world, call.player.account["userId"].number(), call.player.account["uuId"].text());
    call.player.profile["changes"] = changes;
    call.player.account["formerUuIds"] = former;
}

void listBundles(Call& call) {
    call.reply["assetVersionList"] = call.world.assetVersions();
}

// The code and the password let another device take over the account, once.
void offerTransfer(Call& call) {
    if (call.text("pass").empty()) throw Refusal{failed};
    // The alphabet leaves out I, O, 0 and 1, which are easily mixed up when a code is typed.
    std::string code = randomText("ABCDEFGHJKLMNPQRSTUVWXYZ23456789", 10);
    call.player.account["transfer"]["code"] = code;
    // The digest is made with the code, so both are needed to check a password. A new offer
    // overwrites the one before.
    call.player.account["transfer"]["pass"] = secretDigest(call.text("pass"), code);
    call.reply["code"] = code;
}

void changeProfile(Call& call) {
    constexpr int forbiddenWord = -1, badText = -2;
    for (auto [field, longest] : {std::pair("name", 12), std::pair("message", 25)}) {
        if (!call.asked.has(field)) continue;
        std::string text = call.text(field);
        // As the client counts them: in units of 16 bits.
        int letters = 0;
        // Following bytes of a UTF-8 character count 0 and its first byte 1, or 2 from 0xF0 on,
        // where UTF-16 needs a pair: a kanji of three bytes counts 1, an emoji of four bytes 2.
        for (unsigned char c : text) letters += (c & 0xC0) != 0x80 ? 1 + (c >= 0xF0) : 0;
        if (letters > longest || (text.empty() && field == std::string("name"))) throw Refusal{badText};
        for (auto word : {"運営", "管理者"})
            if (text.find(word) != std::string::npos) throw Refusal{forbiddenWord};
        call.player.profile[field] = text;
    }
    if (call.asked.has("icon")) call.player.profile["icon"] = call.asked["icon"];
}

} // namespace

const std::vector<Operation> accountOperations = {
    {"Initial/GetTemplateData", {}, {}, loadAll},
    {"Initial/GetFirstAllData", {}, {"*"}, loadAll},
    {"Initial/GetSaveData", {}, {"*"}, [](Call&) {}},
    {"Initial/GetSelectTemplateData", {"data"}, {}, loadSome},
    {"Initial/GetAssetBundle", {"version", "versionArray[]", "checkType"}, {}, listBundles},
    {"Initial/CheckTitleLoginBonus", {}, {}, logIn},
    {"Initial/CheckHourlyData", {}, {}, greet},
    {"Initial/ResetSaveData", {"nextSceneName"}, {"*"}, startOver},
    {"Player/Profile", {}, {"name", "message", "icon"}, changeProfile},
    {"Player/makeTransfer", {"pass"}, {}, offerTransfer},
};
