// "Play this story?": asks the player, then the server, then plays it.
//
// That it was watched is for the screen to report, with CompleteScenario or CompleteQuestScenario.
#pragma once

#include "engine/Callback.h"

#include <string>

struct StoryOffer {
    std::string questId;
    std::string battleId; // empty: the story is the quest's own
    std::string scenarioId;

    engine::Callback<void(bool isPlaying)> decided; // false: the player said no, or the server did
    engine::Callback<void()> ended;                 // the story is over
};

void offerStory(const StoryOffer& offer);
