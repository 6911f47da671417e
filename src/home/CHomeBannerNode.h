// A banner whose picture is among the installed ones. No scene of the game uses it yet.
#pragma once

#include "engine/draw/Image.h"
#include "net/CResource.h"

class CHomeBannerNode : public engine::Component {
public:
    void initialize(const std::string& bannerId) {
        object().get<engine::Image>()->sprite = CResource::I()->getHomeBannerSprite(bannerId);
    }
    REFLECT(CHomeBannerNode, initialize)
};
