/*
 * Reads the player that the local server has stored and lists where the running game's save
 * disagrees. Both sides are brought to plain text by written(), so a number and the same number as
 * text count as equal. ServersPlayer::differences() walks first the single values of the profile
 * and then the lists of records, and a Comparison gathers one line for each mismatch.
 */
#include "net/ServersPlayer.h"

#include "engine/file/Files.h"
#include "state/CSave.h"
#include "toolkit/RecordMapper.h"

using engine::Json;

namespace {

// Numbers and flags also come as texts.
std::string written(const Json& value) {
    if (value.isText()) return value.asText();
    // Fractions are cut off, so 3.7 and 3 count as the same.
    if (!value.isArray()) return std::to_string(std::int64_t(value.asNumber()));
    // Each item is followed by a comma: [1, 2] becomes "1,2,". An empty array becomes an empty
    // text and so equals one.
    std::string all;
    for (const Json& item : value.items()) all += written(item) + ",";
    return all;
}

// Overloads choose the way to compare by the type of the game's value; numbers and lists end up in
// the comparison of texts.
class Comparison {
public:
    std::string differences;

    void compare(const std::string& what, const std::string& here, const Json& there) {
        if (here != written(there)) differences += what + ": " + here + ", but " + written(there) + "\n";
    }
    void compare(const std::string& what, int here, const Json& there) {
        compare(what, std::to_string(here), there);
    }
    // Dates are parsed before they are compared, so another spelling of the same moment is no
    // difference.
    void compare(const std::string& what, const std::optional<Vel::DateTime>& here, const Json& there) {
        if (here != Vel::parseDate(there.asText())) differences += what + ": another day\n";
    }

    // Records are paired by position, so the same records in another order are reported. Only the
    // fields that the server's record has are looked at; a field that the game alone writes goes
    // unnoticed.
    template <class Record>
    void compare(
        const std::string& what, const std::vector<std::shared_ptr<Record>>& here, const Json& there) {
        compare(what + " count", int(here.size()), Json(int(there.items().size())));
        // Stops at the shorter list. With three records here and two there, the count is reported
        // and the first two pairs are still compared.
        for (size_t i = 0; i < std::min(here.size(), there.items().size()); ++i) {
            // Written out as JSON so that the game's fields can be looked up by the names the
            // server uses.
            const Json record = Json::parse(Vel::writeRecord(*here[i]));
            for (const auto& [name, value] : there.items()[i].members())
                compare(what + " " + std::to_string(i) + " " + name, written(record[name]), value);
        }
    }
};

} // namespace

// Counts on a single file in the folder: each file read replaces the state before it, and a
// directory iterator promises no order. A file that cannot be read ends in an exception.
ServersPlayer::ServersPlayer(const std::filesystem::path& server) {
    for (const auto& file : std::filesystem::directory_iterator(server / "players"))
        state_ = Json::parse(engine::Files::read(file.path()).value());
}

const Json& ServersPlayer::record(const char* list, const std::string& id) const {
    // Static, so that a reference to it can be returned when nothing matches. References to found
    // records point into state_ and last no longer than this object.
    static const Json none;
    // Searches the member "list" only, so records kept under another name, such as the decks, are
    // not found here. The id is compared as text: "12" finds a record whose first field is the
    // number 12.
    for (const Json& each : state_["records"][list]["list"].items())
        if (written(each.members().front().second) == id) return each;
    return none;
}

std::string ServersPlayer::differences() const {
    Comparison all;
    const CSave& save = *CSave::I();
    const CSaveData& data = save.m_save;
    // The name serves both as the key in the server's profile and as the label in the report.
    const auto value = [&](const char* name, const auto& here) { all.compare(name, here, profile()[name]); };
    value("id", data.id);
    value("activeMap", save.GetActiveMidmapId());
    value("lastQuestId", save.GetLastQuestId());
    value("lastDifficulty", save.GetLastDifficulty());
    value("friendPoint", save.getFriendPoint());
    value("changes", save.getChanges());
    value("money", save.getMoney());
    value("od", save.getOd());
    value("pruby", save.getPruby());
    value("fruby", save.getFruby());
    value("name", save.getName());
    value("message", save.getMessage());
    value("rank", save.getRank());
    value("exp", save.getExp());
    value("stamina", data.stamina);
    value("arenaStamina", data.arenaStamina);
    value("staminaRecoverTime", data.staminaRecoverTime);
    value("arenaStaminaRecoverTime", data.arenaStaminaRecoverTime);
    value("maxStamina", save.getMaxStamina());
    value("maxArenaStamina", save.getMaxArenaStamina());
    value("extraEquipFrame", data.extraEquipFrame);
    value("maxFriendNum", save.GetMaxFriendNum());
    value("maxDeckNum", data.maxDeckNum);
    value("favorite", save.GetFavoriteCardId());
    value("icon", save.GetIconId());
    // The cast leads to the comparison of whole numbers.
    value("tutorial", int(save.GetTutorialFlag()));
    value("releasedFunction", save.GetReleasedFunction());
    value("startDate", save.GetStartDate());
    value("birthDay", save.GetBirthDay());
    value("lastLogin", save.GetLastloginDate());

    // All but the login bonuses, which the server tells once and keeps otherwise.
    const auto list = [&](const char* name, const auto& here, const char* member = "list") {
        all.compare(name, here, state_["records"][name][member]);
    };
    list("CardList", data.cardList.list);
    // The decks, the arena details and the step rewards lie under member names of their own, not
    // under "list".
    list("Deck", data.deck->decks, "decks");
    list("EquipList", data.equipList.list);
    list("CardEquipList", data.cardEquipList.list);
    list("CardSkillList", data.cardSkillList.list);
    list("FragmentList", data.fragmentList.list);
    list("PlayerGachaList", data.playerGachaList.list);
    list("ItemList", data.itemList.list);
    list("PlayerShopRecords", data.shopRecords.list);
    list("dailyShopCount", data.dailyShopRecords.list);
    list("PlayerQuestProgress", data.questProgress.list);
    list("PlayerQuestBattleProgress", data.questBattleProgress.list);
    list("PlayerQuestMission", data.questMissionProgress.list);
    list("PlayerScratchList", data.playerScratch.list);
    list("DailyPlayCount", data.playerPlayCount.list);
    list("PlayerFriendList", data.friendList.list);
    list("SupportList", data.supportList.list);
    list("PlayerSupport", data.supportDeck.list);
    list("PlayerPresentList", data.presentList.list);
    list("arena_detail", data.arenaDetails.list, "arena_detail");
    list("step_reward", data.stepRewards.list, "step_rewards");
    list("PlayerMission", data.playerMisson.list);
    list("EventList", data.eventList.list);
    return all.differences;
}
