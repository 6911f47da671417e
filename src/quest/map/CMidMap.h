// The picture of a mid map. The player drags it with one finger and zooms it with two, or with the
// mouse wheel, but no further than to its edges: where all of it is in sight, it stands still.
#pragma once

#include "toolkit/touch/LSPREventer.h"

class CMidMap : public LSPREventer {
public:
    void setMap(const std::string& id);
    void setEffect(const std::string& id); // moves over the picture, such as its lights
    void fadeOut();                        // with all that stands on it
    void resetMap();                       // nothing is shown, unzoomed

    // Brings a place to the middle of the screen, given the negative of where it is: at once, or in so many
    // seconds.
    void setPos(engine::Vec3 pos, bool animation, float time = 0);
    engine::Vec3 getMovablePos(engine::Vec3 pos) const; // the nearest one that the picture can be moved to
    void verifyPosition();

    void onPinched(float distance); // in screen pixels

    void onSPRDown(engine::Vec2 position) override;
    void frame() override;

    REFLECT(CMidMap)

private:
    void fitWindow();
    void followFinger();

    static constexpr float HEADER_HEIGHT = 1.1999999f, FOOTER_HEIGHT = 1.14f;
    static constexpr float MAX_SCALE = 1;

    engine::Vec2 window_;                                         // for which these are, in design pixels
    float MinimumX = 0, MinimumY = 0, MaximumX = 0, MaximumY = 0; // of its position, unzoomed
    // The zooms at which it is just as wide as a phone's screen, and as high as the space between header and
    // footer.
    float xScale = 1, yScale = 1;
    float min_scale = 1, scale = 1;

    // A finger carries it until it is lifted, also over what stands on the map.
    bool isHeld_ = false;
    engine::Vec2 basePos;
    int mapEffectId = 0;
    int fadeId_ = 0;
};

// On what stands on the map: a finger that begins there carries the map as well.
class CMidMapHandle : public LSPREventer {
public:
    void onSPRDown(engine::Vec2 position) override { object().getAbove<CMidMap>()->onSPRDown(position); }
    REFLECT(CMidMapHandle)
};
