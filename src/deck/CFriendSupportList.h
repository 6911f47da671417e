// The support deck of another player: whom that player lends, for each element.
#pragma once

#include "shell/dialogs/Popup.h"

#include <memory>
#include <string>
#include <vector>

struct CSaveSupportUnit;

class CFriendSupportList : public Popup {
public:
    // An empty title or message leaves what the template says.
    void SetDeck(const std::vector<std::shared_ptr<CSaveSupportUnit>>& supportList, const std::string& title,
        const std::string& message);
    void closeSelf() { close(); }

    REFLECT(CFriendSupportList, closeSelf)
};
