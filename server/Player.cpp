/*
 * Creates, loads and changes one player's data, which is kept as three JSON trees: account,
 * profile and records. The other methods reach the records through list, find and record, while
 * currencies and stamina are plain numbers in the profile. Gifts pass through give and costs
 * through pay, and pieces and presents draw their ids from one counter in the account. Stamina is
 * stored together with the moment at which it is full, and recover turns that moment back into
 * points. A refusal is thrown as an exception, and nothing here takes back what was changed before
 * it.
 */
#include "Player.h"
#include "Clock.h"
#include <algorithm>

// Works on its own copy, so the table of others keeps the erased fields for the support list and
// later look-ups.
Json friendRecord(Json other) {
    for (auto own : {"units", "arenaPoint", "hoursAway"}) other.erase(own);
    return other;
}

// Everybody lends units; friends are there only for who has played before.
static void meetOthers(Player& player, const World& world, bool hasPlayed) {
    for (auto& other : world.others["others"].items()) {
        if (hasPlayed && other["status"].number())
            player.list("PlayerFriendList").push_back(friendRecord(other));
        for (auto& unit : other["units"].items()) player.list("SupportList").push_back(unit);
    }
}

// How the player stands in each arena, after the attacks on the defence deck so far.
static void enterArenas(Player& player, const World& world) {
    for (auto& arena : world.table("arena")) {
        // The fields set below start from zero, but the two defence counts are added to whatever
        // the record holds already. Running this twice for one player would count the attacks
        // twice.
        Json& record = player.record("arena_detail", {{"arenaId", arena["id"]}});
        record["id"] = arena["id"];
        for (auto field :
            {"period", "point_all", "point", "win_count", "win_sequence", "max_win_sequence", "ranking"})
            record[field] = 0;
        record["step"] = 1;
        for (auto& attack : player.account["attacks"].items()) {
            if (attack["arenaId"] != arena["id"]) continue;
            record["defenceBattleCount"] = record["defenceBattleCount"].number() + 1;
            // A defence counts as held when the attacker's "win" is anything but "1".
            record["defenceCount"] = record["defenceCount"].number() + (attack["win"].text() != "1");
        }
    }
}

Player Player::create(const World& world, int64_t userId, const std::string& uuId) {
    const std::string beginning = world.beginning();
    const bool isCollector = beginning == "collector", isSpender = beginning == "spender";
    // Collector and spender have no file of their own: they begin from start.json and are changed
    // further down.
    const std::string file = isCollector || isSpender ? "start" : beginning;
    Json start = Json::read(world.folder / "player" / (file + ".json"));
    const bool hasPlayed = start["profile"]["tutorial"].number() == 99;
    Player player{.account = {}, .profile = start["profile"], .records = start["records"]};
    player.account["userId"] = userId;
    player.profile["changes"] = 1;
    player.account["uuId"] = uuId;
    // The first id handed out is 1001, so ids up to 1000 in the starting file can't clash with it.
    player.account["lastId"] = 1000;
    // With today entered here, beginDay does nothing until the date changes.
    player.account["day"] = today();
    // Differs for each userId: 3 gives 100000000 + 23757 = 100023757.
    player.profile["id"] = std::to_string(100000000 + userId * 7919);
    player.profile["startDate"] = dateText(now());
    player.profile["staminaRecoverTime"] = dateText(now());
    player.profile["arenaStaminaRecoverTime"] = dateText(now());
    // Has to come after userId and lastId are set, because each new piece takes an id and its
    // skills name the user.
    if (isCollector) player.collect(world, 1000);
    if (isSpender) {
        // Stamina may lie above its maximum; recoverOne leaves such a value alone.
        player.profile["fruby"] = player.profile["stamina"] = 100'000;
        player.profile["extraEquipFrame"] = 100; // room for what is drawn
    }
    for (auto list : {"CardList", "EquipList"})
        for (auto& record : player.list(list)) record["getTime"] = dateText(now());
    // Each mission of the table gets a record, and progress that came with the starting file is
    // put back to zero.
    for (auto& mission : world.table("mission")) {
        Json& record = player.record("PlayerMission", {{"missionId", mission["id"]}});
        record["progress"] = 0;
        record["isCleared"] = record["isReceived"] = false;
    }
    meetOthers(player, world, hasPlayed);
    // The skills from the starting file get this player's id, as text, the form in which addPiece
    // writes it too.
    for (auto& skill : player.list("CardSkillList")) skill["userId"] = std::to_string(userId);
    // Must precede enterArenas, which counts these attacks.
    if (hasPlayed) player.account["attacks"] = world.others["attacks"];
    enterArenas(player, world);
    return player;
}

Player Player::load(const Json& state) {
    // The values fill the members in the order of their declaration. All three are Json, so a
    // change of that order would swap them without a compile error.
    Player player{state["account"], state["profile"], state["records"]};
    player.profile["changes"] = player.profile["changes"].number(); // older saves have none
    return player;
}

Json Player::state() const {
    Json state;
    state["account"] = account;
    state["profile"] = profile;
    state["records"] = records;
    return state;
}

Json::Array& Player::list(const std::string& key) {
    // Most keys hold their array under "list"; these three have a name of their own for it.
    const char* name = key == "Deck"           ? "decks"
                       : key == "arena_detail" ? "arena_detail"
                       : key == "step_reward"  ? "step_rewards"
                                               : "list";
    return records[key][name].items();
}

Json* Player::find(const std::string& key, std::initializer_list<std::pair<const char*, Json>> fields) {
    // The first match wins, and an empty set of fields matches the first record there is.
    for (auto& record : list(key))
        if (std::ranges::all_of(fields, [&](auto& field) { return record[field.first] == field.second; }))
            return &record;
    return nullptr;
}

Json& Player::record(const std::string& key, std::initializer_list<std::pair<const char*, Json>> fields) {
    if (Json* found = find(key, fields)) return *found;
    // A new record holds just the fields searched for. Callers fill in the rest, or read a missing
    // number as 0, as give does with "num". Adding to the list may move its records, so don't keep
    // a reference from an earlier call.
    Json record;
    for (auto& [name, value] : fields) record[name] = value;
    return list(key).emplace_back(record);
}

Json& Player::card(const std::string& id) {
    Json* found = find("CardList", {{"id", id}});
    return found ? *found : throw Refusal{failed};
}

Json& Player::equipment(const std::string& id) {
    Json* found = find("EquipList", {{"id", id}});
    return found ? *found : throw Refusal{failed};
}

std::string Player::newId() {
    // The counter is saved with the account, and units, equipment and presents share it, so no two
    // of them get the same id.
    int64_t id = account["lastId"].number() + 1;
    account["lastId"] = id;
    return std::to_string(id);
}

int64_t Player::equipmentSpace(const World& world) {
    // With a frame of 100, a rate of 5, 3 extra frames and 120 pieces this is 100 + 15 - 120 = -5.
    // The cast keeps the sum signed.
    return world.parameter("MAX_EQUIP_FRAME") +
           world.parameter("EQUIP_UP_RATE") * profile["extraEquipFrame"].number() -
           int64_t(list("EquipList").size());
}

// The profile field that holds a currency. Null tells owned, give and pay that the kind is not a
// plain number there.
static const char* purse(Kind kind) {
    switch (kind) {
    case Kind::gem: return "fruby";
    case Kind::paidGem: return "pruby";
    case Kind::money: return "money";
    case Kind::od: return "od";
    case Kind::item:
    case Kind::equipment:
    case Kind::unit:
    case Kind::realMoney: break;
    }
    return nullptr;
}

int64_t Player::owned(Kind kind, const std::string& id) const {
    // A price in gems can be met from both purses, so both count; paidGem counts the paid ones
    // alone.
    if (kind == Kind::gem) return profile["fruby"].number() + profile["pruby"].number();
    if (auto name = purse(kind)) return profile[name].number();
    int64_t count = 0;
    if (kind == Kind::item)
        for (auto& item : records["ItemList"]["list"].items())
            if (item["itemId"].text() == id) count += item["num"].number();
    // Equipment, units and real money end up here with 0, so pay refuses them.
    return count;
}

bool Player::hasFamily(const World& world, const std::string& family) {
    return std::ranges::any_of(list("CardList"), [&](const Json& card) {
        // Compares families instead of unit ids, so another form of the same unit counts as well.
        return world.row("character", card["tid"].text())["cId2"].text() == family;
    });
}

std::string Player::give(const World& world, Kind kind, const std::string& id, int64_t count) {
    if (kind == Kind::unit) {
        // Only the first unit of a family joins; each further copy becomes fragments, which are an
        // item with the family as its id. Three of a new family give one unit and 40 fragments,
        // three of a known one give 60 fragments and no unit.
        const std::string family = world.row("character", id)["cId2"].text();
        const int64_t copies = hasFamily(world, family) ? count : count - 1;
        if (copies > 0) give(world, Kind::item, family, copies * fragmentsForUnit);
        count -= copies;
    }
    if (auto name = purse(kind)) {
        profile[name] = profile[name].number() + count;
        return "";
    }
    if (kind == Kind::item) {
        Json& item = record("ItemList", {{"itemId", id}});
        item["num"] = item["num"].number() + count;
        return "";
    }
    // Of several pieces the id of the last is returned. Space is not checked here; giveReward does
    // that before it calls.
    std::string given;
    for (int64_t i = 0; i < count; i++) given = addPiece(world, kind, id)["id"].text();
    return given;
}

Json& Player::addPiece(const World& world, Kind kind, const std::string& id) {
    const std::string given = newId();
    Json piece;
    piece["id"] = given;
    piece["tid"] = id;
    piece["exp"] = 0;
    piece["getTime"] = dateText(now());
    // The id as a number, which rises with each piece and so keeps the order in which they came.
    piece["getCount"] = std::stoi(given);
    // Equipment is complete at this point; what follows is for units.
    if (kind != Kind::unit) {
        piece["locked"] = false;
        return list("EquipList").emplace_back(piece);
    }
    auto& unit = world.row("character", id);
    piece["attackSkill"] = unit["attack"];
    piece["supportSkill"] = unit["support"];
    piece["mystery"] = unit["mystery"];
    for (auto slot : {"passive1", "passive2", "passive3"}) piece[slot] = "0";
    piece["mysteryExp"] = 0;
    piece["additionalLuck"] = 0;
    // Skills have records of their own, tied to the unit by its new id. A unit without one of the
    // two gets no record for it.
    for (auto skill : {"attack", "support"})
        if (!unit[skill].text().empty())
            record("CardSkillList",
                {{"userId", account["userId"].text()}, {"cardId", given}, {"skillId", unit[skill]}});
    return list("CardList").emplace_back(piece);
}

void Player::collect(const World& world, size_t count) {
    const auto fill = [&](const char* key, Kind kind, std::vector<std::string> ids) {
        // Goes round the ids until the list is full, counting what it held before, so ids must not
        // be empty. Pieces are added directly and not through give, which would turn repeated
        // units into fragments. The experience is spread by position: number 40 gets 5480 % 5000 =
        // 480.
        for (size_t i = 0; list(key).size() < count; ++i)
            addPiece(world, kind, ids[i % ids.size()])["exp"] = int64_t(i * 137 % 5000);
    };
    profile["money"] = profile["od"] = 1'000'000;
    for (auto& item : world.table("item")) record("ItemList", {{"itemId", item["id"]}})["num"] = 999;
    std::vector<std::string> units, equipment;
    for (auto& row : world.table("character"))
        if (row["display"].flag()) units.push_back(row["id"].text());
    for (auto& row : world.table("equip")) equipment.push_back(row["id"].text());
    fill("CardList", Kind::unit, units);
    fill("EquipList", Kind::equipment, equipment);
    // Has to follow the filling, since it measures how far the equipment is over its limit. The
    // division rounds up: 897 pieces too many at 5 a frame need 180 frames.
    const int64_t missing = -equipmentSpace(world), step = world.parameter("EQUIP_UP_RATE");
    profile["extraEquipFrame"] = (missing + step - 1) / step + profile["extraEquipFrame"].number();
}

int64_t Player::giveReward(const World& world, const std::string& rewardId, int64_t percent) {
    auto& reward = world.row("reward", rewardId);
    // An id without a row is no reward at all, and nothing went to the presents.
    if (reward.isNull()) return 0;
    Kind kind = Kind(reward["type"].number());
    // Rounds down: 3 pieces at 150 percent are 4.
    int64_t count = reward["num"].number() * percent / 100, over = 0;
    // With 5 pieces and space for 2, 3 go to the presents. Space below 0 sends all 5 there, and
    // ample space none. The bounds of clamp require a count that isn't negative.
    if (kind == Kind::equipment) over = std::clamp<int64_t>(count - equipmentSpace(world), 0, count);
    if (over) addPresent(world, kind, reward["param"].text(), over, "装備がいっぱいのため");
    if (count > over) give(world, kind, reward["param"].text(), count - over);
    return over;
}

void Player::addPresent(
    const World& world, Kind kind, const std::string& id, int64_t count, const std::string& why) {
    // The name is written into the present when it is made, so a later change in the tables
    // doesn't reach it. Real money has none.
    auto nameOf = [&]() -> std::string {
        switch (kind) {
        case Kind::gem:
        case Kind::paidGem: return world.row("gameParams", "CHARGED_ITEM_NAME")["value1"].text();
        case Kind::money: return world.row("gameParams", "MONEY_NAME")["value1"].text();
        case Kind::od: return world.row("gameParams", "OD_NAME")["value1"].text();
        case Kind::equipment: return world.row("equip", id)["name"].text();
        case Kind::unit: return world.row("character", id)["name"].text();
        case Kind::item: return world.row("item", id)["name"].text();
        case Kind::realMoney: break;
        }
        return "";
    };
    Json present;
    present["presentId"] = newId();
    present["itemType"] = int(kind);
    present["itemId"] = id;
    present["name"] = nameOf() + (count > 1 ? "×" + std::to_string(count) : "");
    present["description"] = why;
    present["num"] = count;
    present["day"] = dateText(now());
    list("PlayerPresentList").push_back(present);
}

void Player::pay(Kind kind, const std::string& id, int64_t count, int code) {
    // The whole amount is checked before anything is taken. A negative count would add instead of
    // take, so it is refused.
    if (count < 0 || owned(kind, id) < count) throw Refusal{code};
    if (kind == Kind::item) {
        // Returns before record could make an entry for an item that the player never had.
        if (count == 0) return;
        Json& item = record("ItemList", {{"itemId", id}});
        item["num"] = item["num"].number() - count;
        return;
    }
    auto name = purse(kind);
    // Reached with a count of 0 for a kind that has no purse, which is refused as well.
    if (!name) throw Refusal{code};
    // Takes from the purse what it holds, and for gems the rest from the paid ones: 70 out of 50
    // free and 100 paid leaves 0 and 80. For other currencies the check above makes this the full
    // count.
    int64_t paid = std::min(count, profile[name].number());
    profile[name] = profile[name].number() - paid;
    if (kind == Kind::gem) profile["pruby"] = profile["pruby"].number() - (count - paid);
}

void Player::payMaterials(const Json& row, int64_t times, int code, std::optional<Kind> ofAll) {
    // An empty slot has type 0 and is skipped, also when ofAll replaces the kind. Slots are paid
    // one after the other, so a refusal at the third comes when the first two are already taken;
    // the caller must not keep the player's data after it.
    for (std::string slot : {"1", "2", "3", "4", "5"})
        if (auto type = row["type" + slot].number())
            pay(ofAll.value_or(Kind(type)), row["itemId" + slot].text(), row["num" + slot].number() * times,
                code);
}

// One point each interval, up to the moment at which it is full.
static void recoverOne(
    Json& profile, const char* value, const char* most, const char* fullAt, int64_t interval) {
    // Counts back from the full moment, rounding up so that a point arrives when its interval is
    // over. With a maximum of 10, an interval of 180 and 400 seconds to go, 3 are missing and the
    // value is 7. The moment itself stays as it is, so repeated calls do no harm.
    int64_t missing = (readDate(profile[fullAt].text()) - now() + interval - 1) / interval;
    int64_t full = profile[most].number();
    // A value at or above the maximum is kept, and max keeps a lower one from shrinking. A moment
    // in the past makes missing negative, which counts as 0 and so fills up.
    if (profile[value].number() < full)
        profile[value] = std::max(profile[value].number(), full - std::max<int64_t>(0, missing));
}

// In seconds: one point an hour.
static constexpr int64_t arenaInterval = 3600;

static void spend(
    Json& profile, const char* value, const char* most, const char* fullAt, int64_t interval, int64_t count) {
    int64_t before = profile[value].number(), after = before - count, full = profile[most].number();
    // Below the maximum the clock is already running, so the full moment is moved on from where it
    // stands and the part of an interval that has passed isn't lost. From 7 of 10, full in 400
    // seconds, spending 2 at 180 each gives 760 seconds, which recoverOne reads as 5. At or above
    // the maximum the clock starts now.
    int64_t begin = before < full ? std::max(now(), readDate(profile[fullAt].text())) : now();
    profile[value] = after;
    // Points above the maximum cost no time: from 12 of 10, spending 5 leaves 3 to recover. A
    // negative count adds points and moves the moment nearer.
    profile[fullAt] = dateText(after < full ? begin + (std::min(before, full) - after) * interval : now());
}

static int64_t staminaInterval(const World& world) {
    int64_t seconds = world.parameter("STAMINA_RECOVER_TIME");
    // A parameter of 0 must not get through, because recoverOne divides by the interval.
    return seconds ? seconds : 180;
}

void Player::recover(const World& world) {
    recoverOne(profile, "stamina", "maxStamina", "staminaRecoverTime", staminaInterval(world));
    recoverOne(profile, "arenaStamina", "maxArenaStamina", "arenaStaminaRecoverTime", arenaInterval);
}

void Player::spendStamina(const World& world, int64_t count, int code) {
    // Compares the stored value, so recover has to run first, or points regained since then don't
    // count.
    if (profile["stamina"].number() < count) throw Refusal{code};
    spend(profile, "stamina", "maxStamina", "staminaRecoverTime", staminaInterval(world), count);
}

void Player::spendArenaStamina(int64_t count, int code) {
    // A count below 1 is refused, since a negative one would add points.
    if (count < 1 || profile["arenaStamina"].number() < count) throw Refusal{code};
    spend(profile, "arenaStamina", "maxArenaStamina", "arenaStaminaRecoverTime", arenaInterval, count);
}

void Player::addStamina(const World& world, int64_t count) {
    // The result may exceed the maximum, and the full moment is then now.
    spend(profile, "stamina", "maxStamina", "staminaRecoverTime", staminaInterval(world), -count);
}

void Player::addArenaStamina(int64_t count) {
    spend(profile, "arenaStamina", "maxArenaStamina", "arenaStaminaRecoverTime", arenaInterval, -count);
}

bool Player::addExperience(const World& world, int64_t experience) {
    int64_t total = profile["exp"].number() + experience, needed = 0, rank = profile["rank"].number();
    profile["exp"] = total;
    int64_t reached = rank;
    // The rows hold the experience from one rank to the next, so they are summed up and compared
    // with the player's total. Rows of 0, 10 and 20 make thresholds of 0, 10 and 30, and a total
    // of 25 reaches the second. Several ranks can be gained at once, and the rank never falls.
    for (auto& row : world.table("playerExp")) {
        needed += row["exp"].number();
        if (total >= needed) reached = std::max(reached, row["id"].number());
    }
    if (reached == rank) return false;
    auto& status = world.row("playerStatus", std::to_string(reached));
    profile["rank"] = reached;
    // Arena stamina isn't filled here, but recoverOne counts back from the maximum, so a higher
    // one has its effect at the next recover.
    for (auto limit : {"maxStamina", "maxArenaStamina", "maxFriendNum", "maxDeckNum"})
        profile[limit] = status[limit];
    // A higher rank fills the stamina.
    profile["stamina"] = std::max(profile["stamina"].number(), profile["maxStamina"].number());
    profile["staminaRecoverTime"] = dateText(now());
    return true;
}

void Player::sendMissionReward(const World& world, const std::string& missionId) {
    auto& mission = world.row("mission", missionId);
    // Doesn't mark the mission as received; the caller has to see to that, or the reward could be
    // sent again.
    addPresent(world, Kind(mission["itemType"].number()), mission["itemId"].text(),
        mission["itemNum"].number(), "ミッション「" + mission["name"].text() + "」報酬");
}

Json Player::beginDay(const World& world) {
    enum { daily = 1, weekly };
    Json reset;
    if (account["day"].text() == today()) return reset;
    // The last day and the week must be worked out before the day is overwritten below. A last
    // visit on Sunday is before this week's Monday, so on Tuesday a new week has begun.
    const int64_t lastDay = readDate(account["day"].text() + " 00:00:00");
    const bool isNewWeek = lastDay < mondayOf(now());
    const auto hasComeAgain = [&](const Json& row) {
        // True for a row with "daysLeft" whose start lies after the beginning of the last day, so
        // that it started anew since then.
        return row.has("daysLeft") && lastDay < readDate(row["start"].text());
    };
    account["day"] = today();
    for (auto [people, id] : {std::pair("PlayerFriendList", "friendId"), {"SupportList", "supporterId"}})
        for (auto& one : list(people)) one["lastLogin"] = world.other(one[id].text())["lastLogin"];
    for (auto counts : {"DailyPlayCount", "dailyShopCount"}) list(counts).clear();
    // What was bought in a shop stays counted until that shop has started anew.
    std::erase_if(list("PlayerShopRecords"),
        [&](const Json& record) { return hasComeAgain(world.row("shop", record["shopId"].text())); });
    for (auto& mission : list("PlayerMission")) {
        auto& id = world.row("mission", mission["missionId"].text())["categoryId"];
        auto& category = world.row("mission_category", id.text());
        const int64_t type = category["type"].number();
        // Other missions keep their progress, also over a change of day.
        if (type != daily && !(type == weekly && isNewWeek) && !hasComeAgain(category)) continue;
        // The reward has to go out before the flags are cleared, because they alone tell that it
        // is still due.
        if (mission["isCleared"].flag() && !mission["isReceived"].flag())
            sendMissionReward(world, mission["missionId"].text());
        mission["progress"] = 0;
        mission["isCleared"] = mission["isReceived"] = false;
        reset.add(mission["missionId"]);
    }
    return reset;
}

void Player::progress(const World& world, const std::string& missionType, int64_t count) {
    for (const Json& mission : world.rows("mission", "missionType", missionType)) {
        Json& progress = record("PlayerMission", {{"missionId", mission["id"]}});
        // A cleared mission is left alone, or isReceived would be set back below and its reward
        // could be collected twice.
        if (progress["isCleared"].flag()) continue;
        progress["progress"] =
            std::min(progress["progress"].number() + count, mission["conditionNum"].number());
        // Works as a test for equality because the progress was capped: 8 and 5 more toward 10 is
        // stored as 10.
        progress["isCleared"] = progress["progress"] == mission["conditionNum"];
        progress["isReceived"] = false;
    }
}
