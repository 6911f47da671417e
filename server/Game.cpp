#include "Game.h"
#include "Clock.h"
#include "Secret.h"
#include <algorithm>
#include <cstdio>
#include <fstream>
#include <iostream>
#include <optional>
#include <unistd.h>
#include <utility>

// Result codes that end the play and lead to the title, or that show as a communication error.
enum {
    accountStopped = -995,
    maintenance = -901,
    dataUpdated = -902,
    noSuchOperation = -999,
    badRequest = -998
};

static Json result(int code) {
    Json reply;
    reply["success"] = code;
    return reply;
}

Game::Game(World& world, const std::filesystem::path& state) : world_(world), folder_(state / "players") {
    std::filesystem::create_directories(folder_);
}

std::filesystem::path Game::fileOf(int64_t userId) const {
    return folder_ / (std::to_string(userId) + ".json");
}

void Game::save(const Player& player) const {
    auto file = fileOf(player.account["userId"].number()), fresh = file;
    const std::string text = player.state().write();
    std::ifstream saved(file);
    if (std::string(std::istreambuf_iterator(saved), {}) == text) return; // most requests only ask
    fresh += "." + std::to_string(getpid()) + ".new"; // another server may save at the same time
    std::FILE* const out = std::fopen(fresh.c_str(), "we");
    // On the disk before it takes the old one's place, or a power cut could leave the player with nothing.
    const bool isSafe = out && std::fwrite(text.data(), 1, text.size(), out) == text.size() &&
                        std::fflush(out) == 0 && fsync(fileno(out)) == 0;
    if (out) std::fclose(out);
    if (!isSafe) {
        std::filesystem::remove(fresh);
        throw std::runtime_error("cannot write " + fresh.string());
    }
    std::filesystem::rename(fresh, file);
}

static const Operation* findOperation(const std::string& path) {
    for (auto area : {&accountOperations, &arenaOperations, &battleOperations, &deckOperations,
             &equipmentOperations, &eventOperations, &friendOperations, &gachaOperations, &missionOperations,
             &questOperations, &shopOperations, &skillOperations, &tutorialOperations, &unitOperations})
        for (auto& operation : *area)
            if (operation.path == path) return &operation;
    return nullptr;
}

// The name of a needed field, without the sign of its kind.
static std::string nameOf(const std::string& need) {
    return need.substr(0, need.find_last_not_of("#+?[]{}") + 1);
}

static bool isSent(const Json& asked, const std::string& need) {
    char kind = need.back();
    auto& value = asked[nameOf(need)];
    switch (kind) {
    case '#':
    case '+': return !value.isNull() && !value.isText() && !value.isArray() && !value.isObject();
    case '?': return value == Json(true) || value == Json(false);
    case ']': return value.isArray();
    case '}': return value.isObject();
    default: return value.isText();
    }
}

// The client goes by the dates of its tables, and some of them change at midnight (World::setDates). Those of
// shops, draws and arenas it asks for with their screens.
static bool mayHaveOldDates(const Player& player, const Json& asked) {
    const bool mayHaveMissedReply =
        asked.has("changes") && asked["changes"].number() != player.profile["changes"].number();
    return player.account["day"].text() != today() || mayHaveMissedReply;
}

// The answer to whoever comes with another identity than the player's.
static Json turnedAway(const Player& player, const std::string& uuId) {
    if (!std::ranges::count(player.account["formerUuIds"].items(), Json(uuId))) return result(accountStopped);
    Json reply = result(maintenance); // the one code that brings a text of the server's
    reply["maintenance_message"] = "このデータは、新しい端末に引き継がれました";
    return reply;
}

Json Game::run(const std::string& path, const std::string& identity, const Json& asked) {
    std::lock_guard guard(lock_);
    world_.setDates();
    if (path == "Initial/makeUserData") return makeUser();
    if (path == "Initial/applyTransfer") return transferUser(asked);

    auto operation = findOperation(path);
    if (!operation) return std::cerr << "no operation " << path << "\n", result(noSuchOperation);
    auto needs = operation->needs;
    if (operation->isPaid) needs.push_back("requestId");
    for (auto need : needs)
        if (!isSent(asked, need))
            return std::cerr << path << " came without " << need << "\n", result(badRequest);

    auto file = fileOf(asked["userId"].number());
    if (!std::filesystem::exists(file)) return result(accountStopped);
    Player player = Player::load(Json::read(file));
    if (identity != asked["uuId"].text()) return result(accountStopped);
    if (identity != player.account["uuId"].text()) return turnedAway(player, identity);
    int64_t version = asked["dataVersion"].number();
    if (version && version < world_.dataVersion && !path.starts_with("Initial/")) return result(dataUpdated);
    if (std::as_const(player).account["transfer"]["isTaken"].flag())
        player.account.erase("transfer"); // by this device
    const bool hasOldDates = mayHaveOldDates(player, asked);
    Json reply = carryOut(*operation, player, asked);
    if (hasOldDates)
        for (auto table : {"banner", "campaign", "events", "item", "mission_category", "quest"})
            world_.addTable(reply["Template"], table);
    return reply;
}

// Records travel as text.
static Json changedData(const Player& before, const Player& after) {
    Json data;
    for (auto& [key, value] : after.profile.members())
        if (value.write() != before.profile[key].write()) data[key] = value;
    for (auto& [key, value] : after.records.members())
        if (auto text = value.write(); text != before.records[key].write()) data[key] = text;
    return data;
}

// Adds the player data of these names; "*" is all of it.
static void addData(Json& data, const Player& player, const std::vector<const char*>& names) {
    const auto isNamed = [&](const std::string& key) {
        return std::ranges::any_of(names, [&](std::string name) { return name == key || name == "*"; });
    };
    for (auto& [key, value] : player.profile.members())
        if (isNamed(key)) data[key] = value;
    for (auto& [key, value] : player.records.members())
        if (isNamed(key)) data[key] = value.write();
}

// For whoever may have missed a reply: how things stand. The edits that the client has not sent yet stay its
// own: it can try again. A login bonus is told once more, unless the app has just started and heard of
// nothing.
static Json allData(const Player& player, int64_t heard) {
    Json data;
    addData(data, player, {"*"});
    for (auto edited : {"Deck", "PlayerSupport"}) data.erase(edited);
    const Json& greeting = player.account["greeting"];
    if (heard && heard < greeting["change"].number()) data["PlayerLoginBonus"] = greeting["granted"];
    return data;
}

static Json withAllData(Json reply, const Player& player, int64_t heard) {
    reply["userData"] = allData(player, heard);
    return reply;
}

// What comes back by the clock alone the client counts by itself.
static bool isChange(const Json& data) {
    return std::ranges::any_of(
        data.members(), [](auto& each) { return each.key != "stamina" && each.key != "arenaStamina"; });
}

// What a payment is for, such as a level of this unit or a draw from that gacha, however much of it. Short enough
// to be kept.
static std::string purposeOf(const Operation& operation, const Json& asked) {
    Json purpose;
    purpose["path"] = operation.path;
    for (const std::string need : operation.needs)
        if (!need.ends_with("+") && !need.ends_with("{}")) purpose[nameOf(need)] = asked[nameOf(need)];
    return std::to_string(std::hash<std::string>()(purpose.write()));
}

static void keepPayment(Player& player, const Operation& operation, const Json& asked, const Json& reply) {
    constexpr size_t mostKept = 20;
    Json payment;
    payment["requestId"] = asked["requestId"];
    payment["purpose"] = purposeOf(operation, asked);
    payment["reply"] = reply;
    payment["change"] = player.profile["changes"];
    Json::Array& payments = player.account["payments"].items();
    payments.push_back(payment);
    if (payments.size() > mostKept) payments.erase(payments.begin());
}

// The answer to a payment that need not be made: it was made before, or the client must first know how things
// stand.
static std::optional<Json> earlierAnswer(
    Player& player, const Operation& operation, const Json& asked, int64_t heard) {
    constexpr int outOfDate = -50; // says nothing of the player's purses, as -1 often does
    const std::string purpose = purposeOf(operation, asked);
    for (Json& payment : player.account["payments"].items()) {
        if (payment["requestId"] == asked["requestId"]) return payment["reply"];
        if (payment["change"].number() <= heard || payment["purpose"].text() != purpose) continue;
        payment.erase("requestId"); // the player decides anew, and may well decide the same
        return result(outOfDate);
    }
    return std::nullopt;
}

Json Game::carryOut(const Operation& operation, Player& player, const Json& asked) const {
    const int64_t changes = player.profile["changes"].number(),
                  heard = asked.has("changes") ? asked["changes"].number() : changes;
    if (operation.isPaid)
        if (auto answer = earlierAnswer(player, operation, asked, heard)) {
            save(player);
            return withAllData(*answer, player, heard);
        }
    const Player before = player;
    player.recover(world_);
    const Json freshMissions = player.beginDay(world_);
    Call call{world_, player, asked, {}, {}, {}, freshMissions};
    call.all = heard != changes;
    call.isDelivered = [this](const std::string& orderId) { return isDelivered(orderId); };
    call.reply["success"] = 1;
    if (freshMissions.isArray()) call.once["ResetPlayerMission"] = freshMissions.write();
    try {
        operation.run(call);
    } catch (const Refusal& refusal) {
        if (!freshMissions.isArray()) return withAllData(result(refusal.code), before, heard);
        // The new day begins all the same. Else the client would go on offering yesterday's missions.
        Player unchanged = before;
        unchanged.beginDay(world_);
        unchanged.profile["changes"] = changes + 1;
        save(unchanged);
        Json reply = withAllData(result(refusal.code), unchanged, heard);
        reply["userData"]["ResetPlayerMission"] = freshMissions.write();
        return reply;
    }
    Json data = changedData(before, player);
    // Stamina that came back and was spent at once reads as before, but the client has counted it: so tell it.
    for (std::string value : {"stamina", "arenaStamina"})
        if (data.has(value + "RecoverTime")) data[value] = player.profile[value];
    if (isChange(data) || freshMissions.isArray()) data["changes"] = player.profile["changes"] = changes + 1;
    if (operation.isPaid) keepPayment(player, operation, asked, call.reply);
    save(player);
    if (call.tables.isObject()) call.reply["Template"] = call.tables;
    addData(data, player, operation.sends);
    const Json all = call.all ? allData(player, heard) : Json();
    for (auto& [key, value] : all.members()) data[key] = value;
    for (auto& [key, value] : call.once.members()) data[key] = value;
    if (data.isObject()) call.reply["userData"] = data;
    return call.reply;
}

static std::string newIdentity() {
    return randomText("0123456789abcdef", 32);
}

static Json identityReply(const Player& player) {
    Json reply = result(1);
    reply["userId"] = player.account["userId"];
    reply["uuId"] = player.account["uuId"];
    return reply;
}

Json Game::makeUser() {
    int64_t userId = 1;
    while (std::filesystem::exists(fileOf(userId))) userId++;
    Player player = Player::create(world_, userId, newIdentity());
    save(player);
    return identityReply(player);
}

std::vector<Player> Game::players() const {
    std::vector<Player> all;
    for (auto& file : std::filesystem::directory_iterator(folder_))
        if (file.path().extension() == ".json") // no save that was cut off
            all.push_back(Player::load(Json::read(file.path())));
    return all;
}

bool Game::isDelivered(const std::string& orderId) const {
    return std::ranges::any_of(
        players(), [&](const Player& player) { return player.account["orders"].has(orderId); });
}

// The account moves to the asking device under a new identity; whoever comes with a former one is told so. The
// code holds until the new device has shown up: when this reply is lost, nobody else knows its identity.
Json Game::transferUser(const Json& asked) {
    constexpr int noTransfer = -1, wrongPassword = -2;
    for (Player& player : players()) {
        Json transfer = player.account["transfer"];
        if (!transfer.isObject() || transfer["code"] != asked["code"]) continue;
        if (transfer["pass"].text() != secretDigest(asked["pass"].text(), transfer["code"].text()))
            return result(wrongPassword);
        if (!transfer["isTaken"].flag())
            player.account["formerUuIds"].add(std::exchange(player.account["uuId"], newIdentity()));
        player.account["transfer"]["isTaken"] = true;
        save(player);
        return identityReply(player);
    }
    return result(noTransfer);
}
