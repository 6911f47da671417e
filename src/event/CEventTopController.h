// The event at a glance: its time, the player's points and the next reward for them, and the ways to its
// quests, ranking, rewards and shop.
#pragma once

#include "shell/scenes/CGlobalNavigation.h"

struct CTEvent;

class CEventTopController : public engine::Component {
public:
    void buttonEventBattle();
    void buttonRanking();
    void buttonReward();
    void buttonShop();
    void buttonTutorial(); // the pages that explain the event

    void start() override { resetEventView(); }

    REFLECT(CEventTopController, buttonEventBattle, buttonRanking, buttonReward, buttonShop, buttonTutorial)

private:
    void resetEventView();
    void showHead(const CTEvent* event, bool isOpen);
    void showPoints(const CTEvent& event, int points);
    void open(engine::Object* screen, CGlobalNavigation::TITLE title);
};
