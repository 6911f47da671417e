// The pages that explain a feature or an event, over everything until the player closes them.
#pragma once

#include "data/Enums.h"
#include "engine/draw/Sprite.h"

#include <vector>

enum class EVENT_TUTORIAL_POS;

class CFunctionalTutorialManager : public engine::Component {
public:
    // Without a page it goes at once.
    void Show(FUNCTIONAL_TUTORIAL_FLAG feature);
    void Show(const std::string& eventId, EVENT_TUTORIAL_POS place);

    void Back() { turnTo(displayCount - 1); }
    void Next() { turnTo(displayCount + 1); }
    void Close();

    engine::Ref<engine::Object> Image, BackButton, NextButton, CloseButton;
    REFLECT(CFunctionalTutorialManager, Image, BackButton, NextButton, CloseButton, Back, Next, Close)

private:
    bool show(std::vector<engine::SpritePtr> pages);
    void turnTo(int page);

    std::vector<engine::SpritePtr> images;
    int displayCount = 0; // the page shown, from 0
};
