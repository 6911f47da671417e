// A row of the quest menu: what it stands for and what it shows.
#pragma once

#include <optional>
#include <string>

enum class QUEST_BANNER_TYPE { CATEGORY, MIDMAP, GROUP, QUEST, ARENA };

struct CBattleMenuObject {
    std::string bannerId, information;
    std::string nodeId; // of the mid map or quest; "story" or "character" for a category
    QUEST_BANNER_TYPE type{};
    std::optional<std::string> leftTime; // how long a quest still runs, where that is told
    int displayOrder = 0, world = 0, midmap = 0;

    CBattleMenuObject(std::string bannerId, std::string information, std::string nodeId,
        QUEST_BANNER_TYPE type, int displayOrder = 0, int world = 0, int midmap = 0);
};
