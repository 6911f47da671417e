// The locator of downloaded pictures and sounds. None runs yet: what the toolkit asks of it is here, and I()
// answers none.
#pragma once

#include "engine/draw/Sprite.h"

#include <string>

class CResource {
public:
    static CResource* I() { return nullptr; }

    // None when it is not installed.
    engine::SpritePtr getSpriteByAsset(const std::string&, const std::string&) { return nullptr; }
};
