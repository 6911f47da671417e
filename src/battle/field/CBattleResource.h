// Pictures that the battle's views share: the digits of a remaining charge, and the icons of effects.
#pragma once

#include "engine/Component.h"
#include "engine/Newest.h"
#include "engine/draw/Sprite.h"

struct CTBuf;

class CBattleResource : public engine::Component {
public:
    // The running battle's; none outside of one.
    static CBattleResource* I() { return engine::Newest<CBattleResource>::get(); }

    // None outside of the table.
    engine::SpritePtr getMysteryCountSprite(int count) const;
    engine::SpritePtr getBufIcon(const CTBuf* buf) const;

    std::vector<engine::SpritePtr> mysteryCount; // by the number that they show
    std::vector<engine::SpritePtr> bufIcon;      // named by the effects' resource ids

    void created() override;
    REFLECT(CBattleResource, mysteryCount, bufIcon)
};
