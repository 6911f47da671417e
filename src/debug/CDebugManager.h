// The debug screen itself: which server is noted down, and the way back to the title.
#pragma once

#include "engine/Component.h"

class CDebugManager : public engine::Component {
public:
    void start() override;

    // Keeps the choice as the preference "NETWORK_URL", which nothing else reads.
    void ChangeNetwork(int);
    void hideDebug();
    REFLECT(CDebugManager, ChangeNetwork, hideDebug)
};
