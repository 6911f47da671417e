// The manager of an inner screen that has nothing of its own yet: it shows its title and its panel, and leads
// back home.
#pragma once

#include "engine/scene/Template.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/IInnerManagerReciever.h"

class CInnerScreen : public engine::Component, public IInnerManagerReciever {
public:
    void onSceneActiveAfter() override;

    CGlobalNavigation::TITLE title = CGlobalNavigation::none;
    bool leadsHome = true;
    engine::Template panel;
    REFLECT(CInnerScreen, title, leadsHome, panel)
};

// A button that leads to an inner screen.
class CScreenLink : public engine::Component {
public:
    void Open();

    std::string screen;
    REFLECT(CScreenLink, screen, Open)
};
