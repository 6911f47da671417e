/*
 * Builds two layers of scenery from templates chosen by the id, and removes them again.
 */
#include "battle/view/attack/CBattleBGAnimation.h"

#include "data/CData.h"
#include "net/CResource.h"

using engine::Vec3;

void CBattleBGAnimation::showBG(const std::string& id) {
    // Otherwise a second call would lose its hold on the old layers and leave them standing.
    hideBG();
    // Scenery is measured in pixels and scaled to units. Depth 5 lies behind the figures and -5
    // before them; a template that makes nothing leaves its layer empty.
    const auto make = [this](const engine::Template& scenery, float depth) {
        engine::Object* const made = scenery.make(&object(), {0, 0, depth});
        if (made) made->setScale(Vec3(1, 1, 1) * (1 / CData::PIXEL_PER_UNIT));
        return made;
    };
    bg = make(CResource::I()->getMapBGAnimation(id), 5);
    front = make(CResource::I()->getMapFrontAnimation(id), -5);
}

void CBattleBGAnimation::hideBG() {
    for (auto* scenery : {&bg, &front})
        if (*scenery) (*scenery)->destroy();
}
