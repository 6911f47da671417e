/*
 * Checks passive skills in two ways. The first test hands bare cards to passiveSlotFor() and
 * compares the slot it picks and the skill already there. The second goes through the skill
 * screen: it loads its tables before the screen opens, learns a skill by taps, writes the server's
 * answer into CSave itself and reads the corrections beside the values.
 */
#include "unit/skills/CCardSkillUI.h"
#include "unit/skills/PassiveSlots.h"

#include "data/Skill.h"
#include "engine/steps/Onlooker.h"
#include "engine/text/Lettering.h"
#include "state/CSave.h"
#include "support/RunningGame.h"

namespace {

struct SkillSlotsTest : RunningGame {
    void SetUp() override {
        RunningGame::SetUp();
        // a1 and a2 share a group, so one has to replace the other; x and y both carry "0", which
        // does not count as a shared group.
        load("skill", R"({"id": "a1", "skillGroup": "a"}, {"id": "a2", "skillGroup": "a"},
                         {"id": "b1", "skillGroup": "b"}, {"id": "c1", "skillGroup": "c"},
                         {"id": "x", "skillGroup": "0"}, {"id": "y", "skillGroup": "0"})");
    }
};

TEST_F(SkillSlotsTest, APassiveSkillTakesThePlaceOfItsGroupOrTheFirstEmptyOne) {
    struct Case {
        const char *worn[3], *tapped;
        int slot; // 0: none
        const char* there;
    };
    // With x in slot 1, y goes to slot 2 and does not replace x, although both carry group "0".
    for (const auto& [worn, tapped, slot, there] : {
             Case{{"0", "0", "0"}, "a1", 1, ""},
             Case{{"b1", "0", "0"}, "a1", 2, ""},
             Case{{"0", "0", "a1"}, "a2", 3, "a1"}, // never two of a group
             Case{{"0", "a1", "0"}, "a1", 2, "a1"}, // it leaves
             Case{{"a1", "b1", "x"}, "c1", 0, ""},
             Case{{"a1", "b1", "c1"}, "a2", 1, "a1"},
             Case{{"x", "0", "0"}, "y", 2, ""},
             Case{{"0", "x", "0"}, "x", 2, "x"},
             Case{{"x", "0", "0"}, "a1", 2, ""}, // what has no group holds its slot too
             Case{{"a1", "b1", "c1"}, "x", 0, ""},
         }) {
        CSaveCard card;
        card.passive1 = worn[0];
        card.passive2 = worn[1];
        card.passive3 = worn[2];
        const auto found = passiveSlotFor(*CData::I()->getSkillData(tapped), card);
        const std::string what = std::string(tapped) + " into " + worn[0] + " " + worn[1] + " " + worn[2];
        EXPECT_EQ(found ? found->index : 0, slot) << what;
        // An empty slot is found with a null skill, so "" stands both for an empty slot and for no
        // slot at all; the index above tells them apart.
        EXPECT_EQ(found && found->skill ? found->skill->id : "", there) << what;
    }
}

TEST_F(SkillSlotsTest, WhatSkillsAddStandsBesideTheValue) {
    load("character", R"({"id": "c", "cId2": "c", "atk": 10, "def": 10})");
    // One raises and one lowers, so that both signs and both colours are seen.
    load("buf", R"({"id": "up", "atk": 1, "value": 5}, {"id": "down", "def": 1, "value": -3})");
    load("skill", R"({"id": "s", "name": "心得", "type": 4, "buf1": "up", "buf2": "down"})");
    load("characterSkill", R"({"id": "c", "skillId": "s"})");
    const auto card = std::make_shared<CSaveCard>();
    card->id = "1";
    card->tid = "c";
    card->level = 1;
    open("main_inner");
    auto& screen = *GetUnitSkillDesc()->get<CCardSkillUI>();
    screen.ShowSkillDetail(card, {});
    const auto added = [](const engine::Object& stat) {
        return std::string(stat.find("correction")->get<engine::Lettering>()->text);
    };
    EXPECT_EQ(added(*screen.ATK), "");

    pass(0.5f);
    tap(*engine::Onlooker::find("\"心得\""));
    press("Decide");
    const auto learned = std::make_shared<CSaveCardSkill>(); // as the reply brings it
    learned->cardId = "1";
    learned->skillId = "s";
    // The save must hold the learned skill before "Yes" is pressed, because the numbers are read
    // right after it.
    CSave::I()->m_save.cardSkillList.list = {learned};
    CSave::I()->m_save.cardSkillList.Update();
    press("Yes");
    pass(0.5f);
    // Neither buf touches HP, so its part of the joined text has to be empty.
    EXPECT_EQ(added(*screen.HP) + added(*screen.ATK) + added(*screen.DEF),
        "<color=#A48241>(+5)</color><color=#C63D57>(-3)</color>");
    EXPECT_TRUE(engine::Onlooker::find("equipped")) << "it works without a slot";
}

} // namespace
