// The "userData" part of a reply, on its way into the store.
#include "engine/Log.h"
#include "state/CSave.h"
#include "toolkit/DataStore.h"
#include "toolkit/RecordMapper.h"

#include <algorithm>
#include <variant>

namespace {

// --- the profile: values that replace fields ---

using ProfileField = std::variant<std::string CSaveData::*, std::optional<std::string> CSaveData::*,
    int CSaveData::*, TUTORIAL_FLAG CSaveData::*, std::optional<Vel::DateTime> CSaveData::*>;

const std::pair<std::string_view, ProfileField> PROFILE[]{
    {"id", &CSaveData::id},
    {"activeMap", &CSaveData::activeMap},
    {"lastQuestId", &CSaveData::lastQuestId},
    {"lastDifficulty", &CSaveData::lastDifficulty},
    {"friendPoint", &CSaveData::friendPoint},
    {"payments", &CSaveData::payments},
    {"money", &CSaveData::money},
    {"od", &CSaveData::od},
    {"pruby", &CSaveData::pruby},
    {"fruby", &CSaveData::fruby},
    {"name", &CSaveData::name},
    {"message", &CSaveData::message},
    {"rank", &CSaveData::rank},
    {"exp", &CSaveData::exp},
    {"stamina", &CSaveData::stamina},
    {"arenaStamina", &CSaveData::arenaStamina},
    {"staminaRecoverTime", &CSaveData::staminaRecoverTime},
    {"arenaStaminaRecoverTime", &CSaveData::arenaStaminaRecoverTime},
    {"maxStamina", &CSaveData::maxStamina},
    {"maxArenaStamina", &CSaveData::maxArenaStamina},
    {"extraEquipFrame", &CSaveData::extraEquipFrame},
    {"maxFriendNum", &CSaveData::maxFriendNum},
    {"maxDeckNum", &CSaveData::maxDeckNum},
    {"favorite", &CSaveData::favorite},
    {"icon", &CSaveData::icon},
    {"tutorial", &CSaveData::tutorial},
    {"releasedFunction", &CSaveData::releasedFunction},
    {"startDate", &CSaveData::startDate},
    {"birthDay", &CSaveData::birthDay},
    {"lastLogin", &CSaveData::lastlogin},
};

const Vel::Value& present(const Vel::Value& value) {
    if (value.isNull()) throw std::runtime_error("null");
    return value;
}

template <class Text>
void read(const Vel::Value& value, Text& field) {
    field = present(value).text();
}
void read(const Vel::Value& value, int& field) {
    const auto number = engine::parseNumber<int>(present(value).text());
    if (!number) throw std::runtime_error("no integer");
    field = *number;
}
void read(const Vel::Value& value, TUTORIAL_FLAG& field) {
    int stage = 0;
    read(value, stage);
    field = TUTORIAL_FLAG(stage);
}
void read(const Vel::Value& value, std::optional<Vel::DateTime>& field) {
    field = Vel::parseDate(value.text());
}

// Ends at the first value that cannot be read.
void readProfile(const Vel::DataStore& data, CSaveData& save) {
    for (const auto& [key, field] : PROFILE)
        if (const Vel::Value* value = data.find(key))
            if (!engine::guarded(key, [&] { std::visit([&](auto at) { read(*value, save.*at); }, field); }))
                return;
}

// --- the records: texts that hold a JSON object each ---

using Apply = void (*)(CSave& save, const std::string& json);

// The old list stays when the new one cannot be read.
template <auto List>
void replaceRows(CSave& save, const std::string& json, std::string_view member) {
    std::decay_t<decltype(save.m_save.*List)> fresh;
    auto rows = Vel::readRows<typename decltype(fresh.list)::value_type>(json, member);
    if (!rows) throw std::runtime_error("no records");
    fresh.list = std::move(*rows);
    fresh.Update();
    save.m_save.*List = std::move(fresh);
}
template <auto List>
void replace(CSave& save, const std::string& json) {
    replaceRows<List>(save, json, "list");
}

void replaceDeck(CSave& save, const std::string& json) {
    auto deck = Vel::readRecord<CSaveDeck>(json);
    if (!deck) throw std::runtime_error("no decks");
    deck->Update();
    save.m_save.deck = std::move(deck);
}

void replaceLoginBonus(CSave& save, const std::string& json) {
    replace<&CSaveData::loginBonusList>(save, json);
    if (!save.m_save.loginBonusList.list.empty()) save.UpdateLoginBonusCheckTime();
}

// Missions that begin anew are announced again.
void forgetCompletedMissions(CSave& save, const std::string& json) {
    const Vel::DataRef reset = Vel::DataStore::fromJson("{\"ids\":" + json + "}");
    const auto ids = reset ? reset->List<Vel::Value>("ids") : std::nullopt;
    if (!ids) throw std::runtime_error("no list");
    auto completed = save.getCompletedMissionIds();
    for (const Vel::Value& id : *ids) std::erase(completed, id.text());
    save.replaceCompleteMissionIdsLocal(std::move(completed));
}

// In this order: cards read the master data, lent units the friends.
const std::pair<std::string_view, Apply> RECORDS[]{
    {"CardList", replace<&CSaveData::cardList>},
    {"Deck", replaceDeck},
    {"EquipList", replace<&CSaveData::equipList>},
    {"CardEquipList", replace<&CSaveData::cardEquipList>},
    {"CardSkillList", replace<&CSaveData::cardSkillList>},
    {"FragmentList", replace<&CSaveData::fragmentList>},
    {"PlayerGachaList", replace<&CSaveData::playerGachaList>},
    {"ItemList", replace<&CSaveData::itemList>},
    {"PlayerShopRecords", replace<&CSaveData::shopRecords>},
    {"dailyShopCount", replace<&CSaveData::dailyShopRecords>},
    {"PlayerQuestProgress", replace<&CSaveData::questProgress>},
    {"PlayerQuestBattleProgress", replace<&CSaveData::questBattleProgress>},
    {"PlayerQuestMission", replace<&CSaveData::questMissionProgress>},
    {"PlayerScratchList", replace<&CSaveData::playerScratch>},
    {"DailyPlayCount", replace<&CSaveData::playerPlayCount>},
    {"PlayerFriendList", replace<&CSaveData::friendList>},
    {"SupportList", replace<&CSaveData::supportList>},
    {"PlayerSupport", replace<&CSaveData::supportDeck>},
    {"PlayerPresentList", replace<&CSaveData::presentList>},
    {"PlayerLoginBonus", replaceLoginBonus},
    {"arena_detail",
        [](CSave& save, const std::string& json) {
            replaceRows<&CSaveData::arenaDetails>(save, json, "arena_detail");
        }},
    {"step_reward",
        [](CSave& save, const std::string& json) {
            replaceRows<&CSaveData::stepRewards>(save, json, "step_rewards");
        }},
    {"PlayerMission", replace<&CSaveData::playerMisson>},
    {"ResetPlayerMission", forgetCompletedMissions},
    {"EventList", replace<&CSaveData::eventList>},
};

} // namespace

engine::Routine CSave::ApplySaveData(Vel::DataRef param, engine::Callback<void()> callback) {
    if (param) {
        readProfile(*param, m_save);
        if (!m_save.id.empty()) m_localSave.displayId = m_save.id;
        co_await engine::nextFrame();

        for (const auto& [key, apply] : RECORDS) {
            const Vel::Value* value = param->find(key);
            if (!value) continue;
            engine::guarded(key, [&] { apply(*this, value->text()); });
            co_await engine::nextFrame();
        }
    }
    saveLocalData();
    callback();
}
