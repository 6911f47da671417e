// What stands on the title picture: the player's ID, the version, and the buttons of the menu.
#pragma once

#include "engine/scene/Template.h"
#include "engine/text/Text.h"
#include "toolkit/action/Action.h"

class CTitleMenuManager : public Vel::Action {
public:
    void showMenuPopup();
    void ShowOfficialAccountPopup();

    engine::Ref<engine::Text> idText, verText;
    engine::Template menuTemplate;

    void start() override;
    void frame() override;
    REFLECT(CTitleMenuManager, idText, verText, menuTemplate, showMenuPopup, ShowOfficialAccountPopup)
};
