#pragma once
#include "Operation.h"

// What the player has cleared in the quest world, and what that opens. A quest is reached at a difficulty
// when the player has a progress record of it.

constexpr int normal = 1; // of the difficulties; 2 is hard, 3 extra

// The player data that tells of it. It always goes back: a request that comes again changes nothing, but its
// reply may be the first to arrive.
inline const std::vector<const char*> questProgress{
    "PlayerQuestProgress", "PlayerQuestBattleProgress", "releasedFunction"};

std::string questOf(const std::string& battleId);
std::string midmapOf(const std::string& questId);
bool isCleared(Call& call, const std::string& battleId, int64_t difficulty);

// Whether the quest stands on a quest map, which opens it. The others are chosen in the quest menu.
bool isOnMap(Call& call, const std::string& questId);
// Whether the quest is on today and reached.
bool isQuestOpen(Call& call, const std::string& questId, int64_t difficulty);
// Whether the player may play the battle now: its quest is open, and the battles before it are cleared.
bool isPlayable(Call& call, const std::string& battleId, int64_t difficulty);

// Marks a battle, and with its last battle the quest, which opens the quest's next difficulty. Tells the
// client what was cleared for the first time.
void markCleared(Call& call, const std::string& battleId, int64_t difficulty);
// The same for a quest that is a story without battles.
void markStoryCleared(Call& call, const std::string& questId);
// Opens the difficulties that did not exist yet when the ones before them were cleared.
void openNewDifficulties(Call& call);

// Opens the quests of a mid map whose prerequisite is cleared. Returns the ids of those that were closed.
Json openQuests(Call& call, const std::string& midmapId);

// What a battle unlocks, such as "ARENA", as a bit of the profile's "releasedFunction".
int64_t functionBit(const std::string& name);
// Refuses what the player has not unlocked yet.
void requireFunction(Call& call, const std::string& name);
