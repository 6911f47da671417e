// The "userData" part of a reply, on its way into the store.
#include "engine/App.h"
#include "engine/Log.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"
#include "toolkit/Clock.h"
#include "toolkit/DataStore.h"
#include "toolkit/Log.h"
#include "toolkit/RecordMapper.h"

#include <algorithm>
#include <variant>

namespace {

// --- the profile: values that replace fields ---

using ProfileField = std::variant<std::string CSaveData::*, std::optional<std::string> CSaveData::*,
    int CSaveData::*, TUTORIAL_FLAG CSaveData::*, std::optional<Vel::DateTime> CSaveData::*>;

// Each key of the reply is paired with the member it fills, and the member's type picks the read
// and told overloads. Reading goes down the table and ends at the first bad value: an unreadable
// "money" leaves "od" and all rows below it as they were, while "id" to "changes" have already
// been taken.
const std::pair<std::string_view, ProfileField> PROFILE[]{
    {"id", &CSaveData::id},
    {"activeMap", &CSaveData::activeMap},
    {"lastQuestId", &CSaveData::lastQuestId},
    {"lastDifficulty", &CSaveData::lastDifficulty},
    {"friendPoint", &CSaveData::friendPoint},
    {"changes", &CSaveData::changes},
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

// A null counts as unreadable and ends the profile. A key that is absent never comes here, and its
// field keeps its value.
const Vel::Value& present(const Vel::Value& value) {
    if (value.isNull()) throw std::runtime_error("null");
    return value;
}

// Serves plain and optional strings; the overloads below are preferred for their own types.
template <class Text>
void read(const Vel::Value& value, Text& field) {
    field = present(value).text();
}
void read(const Vel::Value& value, int& field) {
    // The number is parsed before the field is touched, so a text that is no integer leaves the
    // old value.
    const auto number = engine::parseNumber<int>(present(value).text());
    if (!number) throw std::runtime_error("no integer");
    field = *number;
}
void read(const Vel::Value& value, TUTORIAL_FLAG& field) {
    // Goes through an int of its own, so the stage changes only once the number has been read.
    int stage = 0;
    read(value, stage);
    field = TUTORIAL_FLAG(stage);
}
void read(const Vel::Value& value, std::optional<Vel::DateTime>& field) {
    // Unlike the other fields, a text that is no date does not end the profile: it leaves the
    // field without a date.
    field = Vel::parseDate(value.text());
}

std::string told(const std::string& text) {
    return text;
}
// A missing text and an empty one give the same description.
std::string told(const std::optional<std::string>& text) {
    return text.value_or("");
}
std::string told(int number) {
    return std::to_string(number);
}
std::string told(TUTORIAL_FLAG stage) {
    return std::to_string(int(stage));
}
std::string told(const std::optional<Vel::DateTime>& date) {
    // Written as Unix time, so that the line does not depend on how the server formatted the date.
    return date ? std::to_string(Vel::C::Date2UnixTime(*date)) : "";
}

// Ends at the first value that cannot be read.
void readProfile(const Vel::DataStore& data, CSaveData& save) {
    // The visit turns the table's member pointer into the real field of save, whose type then
    // selects the read overload.
    for (const auto& [key, field] : PROFILE)
        if (const Vel::Value* value = data.find(key))
            if (!engine::guarded(key,
                    [&, &field = field] { std::visit([&](auto at) { read(*value, save.*at); }, field); }))
                return;
}

// --- the records: texts that hold a JSON object each ---

using Apply = void (*)(CSave& save, const std::string& json);

// The old list stays when the new one cannot be read.
template <auto List>
void replaceRows(CSave& save, const std::string& json, std::string_view member) {
    // The new list is built aside, records and dictionary both, and moved in as the last step.
    // Whatever throws before that leaves the stored list whole.
    std::decay_t<decltype(save.m_save.*List)> fresh;
    // The row type is taken from the list itself, so one template serves every list that has a row
    // in RECORDS.
    auto rows = Vel::readRows<typename decltype(fresh.list)::value_type>(json, member);
    if (!rows) throw std::runtime_error("no records");
    fresh.list = std::move(*rows);
    // Must come before the move: find works on the dictionary, which stays empty until Update has
    // run.
    fresh.Update();
    save.m_save.*List = std::move(fresh);
}
// Has the signature of Apply, so that it can stand in the table as the usual way to store a list
// whose array is named "list".
template <auto List>
void replace(CSave& save, const std::string& json) {
    replaceRows<List>(save, json, "list");
}

// Skills that were changed here and not sent yet stay in their slots, and marked.
void replaceCards(CSave& save, const std::string& json) {
    // Has to be asked before the replacement, which puts newly read rows in the place of the
    // changed ones. If the new list cannot be read, the exception skips the loop and the old rows
    // stay with their changes.
    const CSave::Cards changed = save.GetSkillChangedCardList();
    replace<&CSaveData::cardList>(save, json);
    for (const auto& card : changed) {
        // All five slots are set again, whichever of them was changed. The last argument tells the
        // passive slots apart, 1 to 3, and is 0 for the other two types.
        save.ChangeSkill(card.get(), card->attackSkill, SKILL_TYPE::ATTACK, 0);
        save.ChangeSkill(card.get(), card->supportSkill, SKILL_TYPE::SUPPORT, 0);
        save.ChangeSkill(card.get(), card->passive1, SKILL_TYPE::PASSIVE, 1);
        save.ChangeSkill(card.get(), card->passive2, SKILL_TYPE::PASSIVE, 2);
        save.ChangeSkill(card.get(), card->passive3, SKILL_TYPE::PASSIVE, 3);
    }
}

void replaceDeck(CSave& save, const std::string& json) {
    auto deck = Vel::readRecord<CSaveDeck>(json);
    if (!deck) throw std::runtime_error("no decks");
    // Done on the new deck before it is moved in, so a failure here keeps the old one.
    deck->Update();
    save.m_save.deck = std::move(deck);
}

// The units that friends lend are marked.
void replaceFriends(CSave& save, const std::string& json) {
    replace<&CSaveData::friendList>(save, json);
    // A reply may bring friends without a new SupportList, so the units already stored derive
    // their marks again from the new friends.
    save.m_save.supportList.Update();
}

void replaceLoginBonus(CSave& save, const std::string& json) {
    replace<&CSaveData::loginBonusList>(save, json);
    // An empty list leaves the check time as it was.
    if (!save.m_save.loginBonusList.list.empty()) save.UpdateLoginBonusCheckTime();
}

// A mission that waits to be completed has begun anew, even where the reply that told so was lost: it is
// announced again.
void replaceMissions(CSave& save, const std::string& json) {
    replace<&CSaveData::playerMisson>(save, json);
    // Goes by the missions just stored. An id without a mission in the new list stays, as nothing
    // shows that it began anew.
    std::erase_if(save.m_localSave->completedMissions, [&](const std::string& id) {
        const auto mission = save.GetPlayerMission(id);
        return mission && !mission->isCleared;
    });
}

// Missions that begin anew are announced again.
void forgetCompletedMissions(CSave& save, const std::string& json) {
    // The text is a bare array, which becomes the member of an object so that the store can read
    // it: ["5","7"] turns into {"ids":["5","7"]}.
    const Vel::DataRef reset = Vel::DataStore::fromJson("{\"ids\":" + json + "}");
    const auto ids = reset ? reset->List<Vel::Value>("ids") : std::nullopt;
    if (!ids) throw std::runtime_error("no list");
    // Works on a copy and hands the whole list back at the end; an id that is not in it changes
    // nothing.
    auto completed = save.getCompletedMissionIds();
    for (const Vel::Value& id : *ids) std::erase(completed, id.text());
    save.replaceCompleteMissionIdsLocal(std::move(completed));
}

// Each record as a line.
using Tell = void (*)(const CSaveData& data, std::string_view key, std::vector<std::string>& lines);

template <class Rows>
void tellRows(const Rows& rows, std::string_view key, std::vector<std::string>& lines) {
    // The key in front keeps the lines of one list together once describeSaveData has sorted them.
    for (const auto& row : rows) lines.push_back(std::string(key) + " " + Vel::writeRecord(*row));
}
void tellDeck(const CSaveData& data, std::string_view key, std::vector<std::string>& lines) {
    // Until a deck has arrived there is nothing to tell.
    if (!data.deck) return;
    // The two active indices belong to no single deck and get a line of their own: 2 and 0 give
    // "Deck 2 0".
    lines.push_back(std::string(key) + " " + std::to_string(data.deck->activeIndex) + " " +
                    std::to_string(data.deck->activeArenaIndex));
    tellRows(data.deck->decks, key, lines);
}

// Apply and Tell are plain function pointers, so a lambda given here cannot capture anything.
struct Record {
    std::string_view key;
    Apply apply;
    Tell tell;
};

// The list is a template argument, which lets the lambda reach it without a capture. A key that
// needs more than a plain replacement passes its own apply and still gets the same tell.
template <auto List>
constexpr Record rows(std::string_view key, Apply apply = replace<List>) {
    return {key, apply, [](const CSaveData& data, std::string_view key, std::vector<std::string>& lines) {
                tellRows((data.*List).list, key, lines);
            }};
}

// In this order: cards read the master data, lent units the friends.
const Record RECORDS[]{
    // ApplySaveData walks this table and not the reply, so the order holds however the server
    // arranged its keys. A new row has to stand below those it depends on.
    rows<&CSaveData::cardList>("CardList", replaceCards),
    {"Deck", replaceDeck, tellDeck},
    rows<&CSaveData::equipList>("EquipList"),
    rows<&CSaveData::cardEquipList>("CardEquipList"),
    rows<&CSaveData::cardSkillList>("CardSkillList"),
    rows<&CSaveData::fragmentList>("FragmentList"),
    rows<&CSaveData::playerGachaList>("PlayerGachaList"),
    rows<&CSaveData::itemList>("ItemList"),
    rows<&CSaveData::shopRecords>("PlayerShopRecords"),
    rows<&CSaveData::dailyShopRecords>("dailyShopCount"),
    rows<&CSaveData::questProgress>("PlayerQuestProgress"),
    rows<&CSaveData::questBattleProgress>("PlayerQuestBattleProgress"),
    rows<&CSaveData::questMissionProgress>("PlayerQuestMission"),
    rows<&CSaveData::playerScratch>("PlayerScratchList"),
    rows<&CSaveData::playerPlayCount>("DailyPlayCount"),
    rows<&CSaveData::friendList>("PlayerFriendList", replaceFriends),
    rows<&CSaveData::supportList>("SupportList"),
    rows<&CSaveData::supportDeck>("PlayerSupport"),
    rows<&CSaveData::presentList>("PlayerPresentList"),
    rows<&CSaveData::loginBonusList>("PlayerLoginBonus", replaceLoginBonus),
    rows<&CSaveData::arenaDetails>("arena_detail",
        [](CSave& save, const std::string& json) {
            // The array stands under the key's own name here, not under "list".
            replaceRows<&CSaveData::arenaDetails>(save, json, "arena_detail");
        }),
    rows<&CSaveData::stepRewards>("step_reward",
        [](CSave& save, const std::string& json) {
            // The key is singular, but the array inside is named "step_rewards".
            replaceRows<&CSaveData::stepRewards>(save, json, "step_rewards");
        }),
    rows<&CSaveData::playerMisson>("PlayerMission", replaceMissions),
    {"ResetPlayerMission", forgetCompletedMissions, [](const CSaveData&, auto, auto&) {}},
    rows<&CSaveData::eventList>("EventList"),
};

// What has no row above would be lost without a word.
void reportUnknown(const Vel::DataStore& data) {
    // Only reports: an unknown key does not keep the others from being stored.
    for (const auto& entry : data) {
        const std::string& key = entry.first;
        const bool isKnown = std::ranges::any_of(PROFILE, [&](auto& row) { return row.first == key; }) ||
                             std::ranges::any_of(RECORDS, [&](auto& row) { return row.key == key; });
        if (!isKnown) Vel::C::logErrorOnce("userData: \"" + key + "\" has no row in PROFILE or RECORDS");
    }
}

} // namespace

// Stores the profile first and then one record per frame, so that a large reply does not hold up a
// single frame. Between those frames the store holds new lists beside old ones; it is complete
// when callback runs. The coroutine owns its reference to the reply, which must last across the
// waits. Without a reply it still saves and calls back.
engine::Routine CSave::ApplySaveData(Vel::DataRef param, engine::Callback<void()> callback) {
    if (param) {
        const engine::App::Hurry hurry;
        reportUnknown(*param);
        readProfile(*param, m_save);
        if (!m_save.id.empty()) m_localSave->displayId = m_save.id;
        co_await engine::nextFrame();

        for (const auto& [key, apply, tell] : RECORDS) {
            const Vel::Value* value = param->find(key);
            if (!value) continue;
            // Each record is guarded by itself: one that cannot be read keeps its old contents,
            // and the following ones are still applied.
            engine::guarded(key, [&, apply = apply] { apply(*this, value->text()); });
            co_await engine::nextFrame();
        }
    }
    // Saved once after all records, because displayId and the completed missions may have changed
    // on the way.
    m_localSave->saveLocalData();
    callback();
}

std::vector<std::string> CSave::describeSaveData() {
    // Brings both values up to the present first, as they otherwise date from the last reply or
    // recovery.
    recoverStamina();
    recoverArenaStamina();
    std::vector<std::string> lines;
    for (const auto& [key, field] : PROFILE) {
        if (key == "lastQuestId" || key == "lastDifficulty") continue; // follow what the player looks at
        lines.push_back(
            std::string(key) + " " + std::visit([&](auto at) { return told(m_save.*at); }, field));
    }
    for (const Record& record : RECORDS) record.tell(m_save, record.key, lines);
    // Sorted so that neither the tables' order nor the order in which rows arrived makes a
    // difference.
    std::ranges::sort(lines);
    return lines;
}
