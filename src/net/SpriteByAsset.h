#pragma once

#include "engine/Component.h"

#include <string>

// Fills its object's picture from a downloaded bundle when it starts.
class SpriteByAsset : public engine::Component {
public:
    std::string bundleName, assetName;

    void start() override;
    REFLECT(SpriteByAsset, bundleName, assetName)
};
