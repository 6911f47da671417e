/*
 * Drives the mission panel of a running game and reads what it shows from its texts, sprites and
 * active objects. SetUp loads three categories, opens the main scene and switches the panel on;
 * the tests then act through its CMissionModel and let time pass before they look. They cover the
 * walk through the categories, the state of the rows and the way from a mission to its shop.
 */
#include "mission/CMissionModel.h"

#include "data/Mission.h"
#include "engine/draw/Image.h"
#include "engine/text/Lettering.h"
#include "mission/CMissonNode.h"
#include "shell/lists/CDotNavigator.h"
#include "shell/scenes/CInnerManager.h"
#include "support/RunningGame.h"

using engine::Object;

namespace {

struct MissionPanelTest : RunningGame {
    Object* panel = nullptr;

    void SetUp() override {
        // The game of the base class must stand before tables are loaded into it and a scene is
        // opened.
        RunningGame::SetUp();
        load("mission_category",
            R"({"id": "4", "name": "day", "displayOrder": 1}, {"id": "5", "name": "week", "displayOrder": 2},
               {"id": "6", "name": "festival", "displayOrder": 3, "displayTime": true})");
        open("main_inner");
        panel = GetMissionObject();
        panel->setActive(true);
        pass(0.5f);
    }
    // Which of the dots is lit.
    int lit() const {
        const auto& dots = *panel->getBelow<CDotNavigator>();
        // Lit dots are strung together as decimal digits, counted from 1. One lit dot gives its
        // number, none gives 0, and the first and third lit together give 13, which matches no
        // expected value.
        int place = 0;
        for (const Object* dot : dots.object().find("Container")->children())
            if (dot->get<engine::Image>()->sprite == dots.dotOn) place = place * 10 + dot->siblingIndex() + 1;
        return place;
    }
};

TEST_F(MissionPanelTest, TheDotsFollowTheCategoryInBothDirections) {
    struct Case {
        bool isForward;
        const char* category;
        int dot;
    };
    // The panel begins at "day", the first by displayOrder. The third step goes back from there
    // and must come out at the last category, the fourth goes forward from the last to the first.
    for (const auto& [isForward, category, dot] :
        {Case{true, "week", 2}, Case{false, "day", 1}, Case{false, "festival", 3}, Case{true, "day", 1}}) {
        panel->get<CMissionModel>()->moveTab(isForward);
        pass(1);
        EXPECT_EQ(panel->find("ribbon/title")->get<engine::Lettering>()->text.get(), category);
        EXPECT_EQ(lit(), dot) << category;
        // Only "festival", the third, has displayTime set, so the period is hidden for the other
        // two.
        EXPECT_EQ(panel->find("heldPeriod")->isActive(), dot == 3) << category;
    }
}

TEST_F(MissionPanelTest, ARowTellsHowFarTheMissionIs) {
    // Each mission has a missionType of its own, so that none is taken for a later step of another
    // and all three get a row.
    load("mission", R"({"id": "a", "categoryId": "4", "missionType": "a", "conditionNum": 3},
        {"id": "b", "categoryId": "4", "missionType": "b", "conditionNum": 3},
        {"id": "c", "categoryId": "4", "missionType": "c", "conditionNum": 3})");
    for (const auto& [id, progress] : {std::pair("a", 3), {"b", 0}, {"c", 1}}) {
        const auto record = std::make_shared<CSavePlayerMission>();
        record->missionId = id;
        record->progress = progress;
        record->isCleared = progress == 3;
        CSave::I()->m_save.playerMisson.list.push_back(record);
    }
    // The records were put into the list by hand, so Update has to follow before the panel reads
    // them.
    CSave::I()->m_save.playerMisson.Update();
    panel->get<CMissionModel>()->showList();
    pass(1);
    std::string seen;
    for (const CMissonNode* row : panel->allBelow<CMissonNode>()) {
        // Rows that are switched off are not on show and would add stray text to the result.
        if (!row->object().isActive()) continue;
        const Object& content = *row->object().find("content");
        seen += content.find("data/achievement")->get<engine::Lettering>()->text.get();
        seen += content.find("new")->isActive() ? " new" : "";
        seen += content.get<engine::Image>()->sprite == row->Complete ? " complete, " : ", ";
    }
    // "b" has no progress and is marked as new; "c", with one of three, is neither new nor
    // complete.
    EXPECT_EQ(seen, "3/3 complete, 0/3 new, 1/3, ");
}

TEST_F(MissionPanelTest, AMissionLeadsToWhereItCanBeDone) {
    CTMission mission;
    mission.action = "SHOP";
    mission.actionParam = "1040";
    panel->get<CMissionModel>()->selectMission(mission);
    // Selecting the mission only asks the player; the scene changes after the answer, with
    // actionParam handed on as the shopId.
    press("Yes");
    pass(1);
    EXPECT_EQ(CInnerManager::I()->GetCurrentSceneName(), "shop");
    EXPECT_EQ(CInnerManager::I()->GetSceneParams()->text("shopId"), "1040");
}

} // namespace
