// The hub of the first-play tutorial. Each of its stages ends here, and the next one begins: a story, a
// battle, or a screen of the menu with the guide over it. Whoever comes here at any time goes on with the
// stage that the server has noted.
#pragma once

#include "data/Enums.h"
#include "toolkit/action/Action.h"

#include <string>

class CTutorialSceneManager : public Vel::Action {
public:
    void CheckTutorial();

    void start() override { CheckTutorial(); }
    REFLECT(CTutorialSceneManager)

private:
    void showStory(TUTORIAL_FLAG stage);
    void startBattle(const std::string& mapId, int guestFrame);
    void enterBattle(int guestFrame);
    void enterMenu(const std::string& screen);
    void downloadAll();
    void later(std::function<void()> call);
};
