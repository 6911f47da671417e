/*
 * Checks the player of attack scripts, which runs commands at the frames that key them in a JSON
 * script, about 30 to the second. The fixture puts two plain objects on a stage and gathers them,
 * their units and the reckoned hits in a cast. Each test adjusts the cast first, then creates a
 * player from it and steps it through time. What the commands did is read from the objects, the
 * camera or the shown battler data.
 */
#include "battle/view/attack/BCMD.h"

#include "battle/RunningBattle.h"
#include "battle/view/attack/CloseUp.h"
#include "engine/animation/AnimationPlayer.h"
#include "net/CResource.h"

namespace {

using engine::Object;
using engine::Vec3;

struct BCMDTest : RunningBattle {
    Object* stage = nullptr;
    Vel::BCMD::Cast cast;
    // Optional because it is made from a unit, which exists only after the battle has opened.
    std::optional<CBattlerData> shown;

    void SetUp() override {
        RunningBattle::SetUp();
        open("battle_inner");
        pass(8); // the opening
        stage = &Object::create("stage");
        Object &attacker = Object::create("attacker", stage), &defender = Object::create("defender", stage);
        attacker.setPosition(CloseUp::LeftPosIn);
        defender.setPosition(CloseUp::RightPosIn);
        shown.emplace(enemyUnit(0));
        // The cast points to objects and data of this fixture, so they must stay in place while a
        // script plays.
        cast = {.battleParent = stage,
            .ago = &attacker,
            .dgo = &defender,
            .db = &*shown,
            .au = &userUnit(0),
            .du = &enemyUnit(0)};
        // One hit for 7 points of damage; a test that needs a second one adds it.
        cast.battleProcessList = {
            {&userUnit(0), &enemyUnit(0), userUnit(0).attackSkill(), true, EFFECT_TYPE::DAMAGE, 7}};
    }

    std::shared_ptr<Vel::BCMD> player(const std::string& script) {
        return Vel::BCMD::create(*Vel::DataStore::fromJson(script), cast);
    }
    // Steps like a screen at 60 frames a second and stops early once the player has ended.
    static void play(Vel::Node& player, float seconds) {
        for (float time = 0; time < seconds && !player.isEnd(); time += 1 / 60.0f) player.update(1 / 60.0f);
    }
};

TEST_F(BCMDTest, MovesAFighterBeforeTheOther) {
    const auto script = player(R"({"0": [{"command": "move", "anchor": "defence", "pos": "front",
        "frame": 6}], "30": [{"command": "end"}]})");
    // Half a second is about frame 15: the move of 6 frames is done, the end at frame 30 is not
    // reached.
    play(*script, 0.5f);
    EXPECT_EQ(cast.ago->position(), (Vec3{2.4f, -4.5f, 0}));
    EXPECT_FALSE(script->isEnd());
    play(*script, 1);
    EXPECT_TRUE(script->isEnd());
}

TEST_F(BCMDTest, WhatStillMovesAtItsEndRunsOut) {
    const auto script = player(R"({"0": [{"command": "move", "anchor": "defence", "pos": "front",
        "frame": 20}], "6": [{"command": "end"}]})");
    play(*script, 1);
    EXPECT_TRUE(script->isEnd());
    // The end at frame 6 cuts off a move of 20 frames, so the attacker is still on its own side.
    EXPECT_LT(cast.ago->position().x, 0);
    // Hands over the 14 frames that are left, just under half a second. They are done after 0.55
    // seconds, but the returned node lasts the full 0.6 it was asked for.
    const auto rest = script->runOut(0.6f);
    play(*rest, 0.55f);
    EXPECT_EQ(cast.ago->position(), (Vec3{2.4f, -4.5f, 0}));
    EXPECT_FALSE(rest->isEnd());
}

TEST_F(BCMDTest, AShakeThatBeginsDuringAnotherEndsWhereThatOneBegan) {
    cast.innerCamera = &Object::create("camera");
    const auto script =
        player(R"({"0": [{"command": "camera", "name": "shake", "x": 24, "y": 18, "frame": 12}],
        "11": [{"command": "camera", "name": "shake", "x": 14, "y": 10, "frame": 6}],
        "25": [{"command": "end"}]})");
    play(*script, 0.5f);
    EXPECT_NE(cast.innerCamera->position(), Vec3());
    play(*script, 1);
    EXPECT_EQ(cast.innerCamera->position(), Vec3());
}

TEST_F(BCMDTest, PlaysEveryFrameOnceAlsoWhenTheClockJumps) {
    const auto script = player(R"({"0": [{"command": "damage", "name": "number", "target": "defence"}],
        "9": [{"command": "damage", "name": "number", "target": "defence", "count": 2}],
        "12": [{"command": "damage", "name": "number", "target": "defence", "count": 0}],
        "90": [{"command": "end"}]})");
    // Each step jumps about 15 frames, so the first three keys are passed in one go. Two of their
    // commands add an entry, and the one for hit 2 finds no such hit.
    for (int i = 0; i < 4; ++i) script->update(0.5f);
    EXPECT_EQ(shown->statusChangeList.size(), 2u) << "there is no second hit";
}

TEST_F(BCMDTest, AFoeFallsWithTheLastBlowThoughItMisses) {
    // The foe is already beaten in the reckoning, but the picture must keep it standing until the
    // last blow has been shown.
    enemyUnit(0).hp = 0;
    cast.battleProcessList.push_back(cast.battleProcessList[0]);
    cast.battleProcessList[0].isLast = false;
    cast.battleProcessList[1].type = EFFECT_TYPE::DAMAGE | EFFECT_TYPE::AVOID;
    // The plain object of the fixture has no animations, so a real figure takes its place.
    cast.dgo = CResource::I()->getMapCharaObject(MOVE_TYPE::WALK, EQUIP_TYPE::SWORD, "", "");
    cast.dgo->setParent(stage);
    const auto script = player(R"({"0": [{"command": "damage", "name": "number", "target": "defence"}],
        "45": [{"command": "damage", "name": "number", "target": "defence", "count": 2}],
        "90": [{"command": "end"}]})");
    // 1.4 seconds is about frame 42, shortly before the second blow at 45.
    play(*script, 1.4f);
    EXPECT_TRUE(cast.dgo->isActive());
    // Now about frame 51: the last blow has been played, and the foe reacts although it missed.
    play(*script, 0.3f);
    EXPECT_EQ(cast.dgo->getBelow<engine::AnimationPlayer>()->current(), int(UNIT_ANIMATION::DAMAGED));
    play(*script, 1.4f);
    EXPECT_FALSE(cast.dgo->isActive());
}

TEST_F(BCMDTest, EndsWithoutAnEndCommandOnceAllHasBeenPlayed) {
    const auto script =
        player(R"({"0": [{"command": "camera", "name": "focus", "target": "defence", "frame": 15}]})");
    // 0.4 seconds is about frame 12 of the 15 that the camera takes.
    play(*script, 0.4f);
    EXPECT_FALSE(script->isEnd());
    play(*script, 1);
    EXPECT_TRUE(script->isEnd());
    // Without an end command the player also has to put the stage back to its place and size.
    EXPECT_EQ(stage->position(), CloseUp::AT_REST);
    EXPECT_EQ(stage->scale(), CloseUp::PARENT_SCALE_DOWN);

    // Two million frames would take more than 18 hours; the player gives up within 90 seconds.
    const auto endless = player(R"({"0": [{"command": "se"}], "2000000": [{"command": "end"}]})");
    play(*endless, 90);
    EXPECT_TRUE(endless->isEnd()) << "it must not hold the battle";
}

} // namespace
