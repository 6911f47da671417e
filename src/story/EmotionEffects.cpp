/*
 * Two lookups for the marks beside a character's head: from a script's word to the effect, and
 * from a character id to the point where it stands. Both search small fixed tables from the top
 * and compare whole strings, so case and length matter. The functions keep no state and can be
 * called in any order.
 */
#include "story/EmotionEffects.h"

#include <algorithm>
#include <utility>

namespace {

constexpr std::pair<std::string_view, CEffectManager::E> EFFECT_TYPE[] = {
    {"angry", CEffectManager::E_ANGRY},
    {"annoy", CEffectManager::E_ANNOY},
    {"anxiety", CEffectManager::E_ANXIERY},
    {"eerie", CEffectManager::E_EERIE},
    {"exclamation", CEffectManager::E_EXCLAMATION},
    {"flowers", CEffectManager::E_FLOWERS},
    {"heart", CEffectManager::E_HEART},
    {"magic", CEffectManager::E_MAGIC},
    {"notes", CEffectManager::E_NOTES},
    {"notice", CEffectManager::E_NOTICE},
    {"question", CEffectManager::E_QUESTION},
    {"shine", CEffectManager::E_SHINE},
    {"silence", CEffectManager::E_SILENCE},
    {"surprise", CEffectManager::E_SURPRISE},
    {"sweat", CEffectManager::E_SWEAT},
    {"unclear", CEffectManager::E_UNCLEAR},
    {"unifla", CEffectManager::E_UNIFLA},
    {"upset", CEffectManager::E_UPSET},
};

constexpr std::pair<std::string_view, engine::Vec2> OFFSETS[] = {
    {"100010", {-3, 446}},
    {"100020", {3, 467}},
    {"100030", {11, 388}},
    {"100040", {-2, 486}},
    {"100050", {-14, 433}},
    {"200010", {3, 359}},
    {"200020", {-13, 392}},
    {"200030", {-10, 435}},
    {"200040", {17, 416}},
    {"200050", {-12, 362}},
    {"200060", {7, 390}},
    {"200070", {0, 378}},
    {"200080", {16, 408}},
    {"200090", {-12, 360}},
    {"300000", {-1, 127}},
    {"900000", {8, 345}},
};

// These are drawn alike.
constexpr std::string_view ISLANDERS[] = {"0000000010", "1311000110", "2411000110", "1412000110",
    "1431000110", "1112000110", "1251000110", "1332000110", "1223000110", "1414000110", "2514000110",
    "1341000110", "13000010"};
// One point for all ids in the list above, which therefore need no rows in OFFSETS.
constexpr engine::Vec2 ISLANDERS_HEAD{100, 240};

// Works for both tables, as each pairs a name with a value. The first matching row wins and its
// value is copied out; no match gives an empty optional, and the caller decides what that means.
template <class Value, size_t N>
std::optional<Value> find(const std::pair<std::string_view, Value> (&table)[N], std::string_view name) {
    const auto row = std::ranges::find(table, name, &std::pair<std::string_view, Value>::first);
    return row == std::end(table) ? std::nullopt : std::optional(row->second);
}

} // namespace

std::optional<CEffectManager::E> emotionEffect(std::string_view name) {
    return find(EFFECT_TYPE, name);
}

engine::Vec2 emotionOffset(std::string_view characterId) {
    // The shared list is asked first, so a row in OFFSETS for one of its ids would have no effect.
    // "100010" is not in it and gets (-3, 446) from the table.
    if (std::ranges::count(ISLANDERS, characterId)) return ISLANDERS_HEAD;
    return find(OFFSETS, characterId).value_or(engine::Vec2{});
}
