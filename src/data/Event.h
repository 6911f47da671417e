// What runs for a limited time: events with their explanation pages, banners and campaigns.
#pragma once

#include "data/Enums.h"
#include "toolkit/DateTime.h"

#include <optional>

enum class EVENT_TYPE { COLLECTOIN = 1 };
enum class EVENT_TUTORIAL_POS { TOP = 1 };
enum class BANNER_TYPE { MAIN = 1, SMALL };
enum class CAMPAIGN_TYPE { AP = 1, CHARA_EXP, OD, MONEY };

struct CTEvent {
    std::string id, name, info;
    EVENT_TYPE type{};
    std::string itemId, midmapId, shopId;
    std::string achiveReward, rankingReward; // reward tracks
    int displayOrder = 0;
    std::string characterId, voiceId;
    std::string start, end;          // the event runs
    std::string pre_open, post_open; // its screen can be reached
    Vel::DateTime Start, End, PreOpen, PostOpen;
    void afterRead();
    REFLECT(CTEvent, id, name, info, type, itemId, midmapId, shopId, achiveReward, rankingReward,
        displayOrder, characterId, voiceId, start, end, pre_open, post_open)
};

struct CTEventTutorial {
    std::string eventId;
    EVENT_TUTORIAL_POS place{};
    int seq = 0;
    std::string name; // of the picture
    REFLECT(CTEventTutorial, eventId, place, seq, name)
};

struct CTBanner {
    int id = 0;
    std::string image;
    BANNER_TYPE type{};
    int displayOrder = 0;
    std::string start, end, action, param;
    bool displayTime = false;

    Vel::DateTime start_time, end_time;
    std::optional<GLOBAL_ACTION> Action; // none when the text names none

    void afterRead();
    REFLECT(CTBanner, id, image, type, displayOrder, start, end, action, param, displayTime)
};

// A percentage on a cost or a gain, for the mid map, quest and battle of param1 to param3.
struct CTCampaign {
    std::string id, description;
    CAMPAIGN_TYPE type{};
    int magnitude = 0;
    std::string param1, param2, param3;
    std::string start, end;
    Vel::DateTime start_time, end_time;
    void afterRead();
    REFLECT(CTCampaign, id, description, type, magnitude, param1, param2, param3, start, end)
};
