// What was in a pack of items, or in several of a kind.
#pragma once

#include "engine/scene/Template.h"
#include "shell/overlay/Panel.h"

inline constexpr Panel GetItemPackResult{"unit/items/pack"};

class CItemPackResult : public engine::Component {
public:
    // It becomes as high as the things in it need. Empty for an unknown pack.
    void SetResult(const std::string& itemPackId, int packs = 1);

    engine::Template icon;
    REFLECT(CItemPackResult, icon)
};
