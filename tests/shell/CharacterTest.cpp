/*
 * Dresses character pictures and small figures from bundles written on the spot, and checks which
 * sprites and animations come out. The fixture points the data folder at a temporary place,
 * silences the log and creates the tables and the resource locator that loading goes through.
 * Pictures are judged by the names of the sprites on their active parts, figures by the index of
 * the animation their player is at.
 */
#include "support/InstallBundle.h"
#include "support/Png.h"

#include "data/CData.h"
#include "engine/World.h"
#include "engine/draw/Image.h"
#include "engine/scene/Template.h"
#include "net/CResource.h"
#include "shell/character/CCharaSDObject.h"
#include "shell/character/CharacterImageController.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct CharacterTest : testing::Test {
    const Files::Path folder = Files::Path(testing::TempDir()) / ("character" + std::to_string(getpid()));
    // Setting a sink returns the one before it, which the destructor puts back so that other tests
    // log as they did.
    const LogSink logged = setLogSink([](LogLevel, std::string_view) {});

    CharacterTest() {
        Files::setDataFolder(folder);
        CData::USE_SERVER = true;
        Object::create("data").add<CData>();
        Template("net/locator").make();
    }
    ~CharacterTest() override {
        World::clear();
        Files::remove(folder);
        setLogSink(logged);
    }

    // Writes one bundle holding an atlas and a 4 by 4 texture for each part. For id "1" and part
    // "face_01" the atlas gets the entry "face_01": "images/character/1/face_01.png", the same
    // path under which the texture is packed.
    static void installUnit(const std::string& id, const std::vector<std::string>& parts) {
        const std::string path = "images/character/" + id;
        std::string names;
        for (const std::string& part : parts)
            names += (names.empty() ? "\"" : ", \"") + part + "\": \"" + path + "/" + part + ".png\"";
        std::vector<PackedAsset> assets{{path + ".json", "atlas", "{" + names + "}"}};
        for (const std::string& part : parts)
            assets.push_back({path + "/" + part + ".png", "texture", png(4, 4)});
        installBundle(path, assets);
    }
};

} // namespace

TEST_F(CharacterTest, ShowsTheFacesThatAUnitHas) {
    installUnit("1", {"body_01", "face_01", "face_02"});
    installUnit("2", {"body_01", "face_01"});
    Object& picture = *Template("character/standing").make();
    auto& unit = *picture.get<CharacterImageController>();
    const auto shown = [&] {
        std::string names;
        for (const char* part : {"body", "face"})
            if (picture.find(part)->isActive())
                names += (*picture.find(part)->get<Image>()->sprite).name + " ";
        return names;
    };

    unit.ChangeFace(CHARA_FACE::FAN); // of nobody yet
    EXPECT_EQ(unit.Face, CHARA_FACE::NONE);
    // One picture serves all the cases in turn, so each also checks that nothing is left over from
    // the one before. Unit 1 has no face for SAD and keeps its body alone. Unit 2 has face_01 as
    // its single face, and that is not shown. Unit 3 is not installed, which must hide the body
    // too.
    const std::tuple<const char*, CHARA_FACE, std::string> cases[] = {
        {"1", CHARA_FACE::NORMAL, "body_01 face_01 "}, {"1", CHARA_FACE::FAN, "body_01 face_02 "},
        {"1", CHARA_FACE::SAD, "body_01 "}, {"1", CHARA_FACE::BODY, "body_01 "},
        {"2", CHARA_FACE::NORMAL, "body_01 "}, {"3", CHARA_FACE::NORMAL, ""}};
    for (const auto& [id, face, expected] : cases) {
        unit.setResource(id, face);
        EXPECT_EQ(shown(), expected) << id << " " << int(face);
    }
    unit.setResource("1", CHARA_FACE::NORMAL);
    unit.ChangeFace(CHARA_FACE::FAN);
    EXPECT_EQ(shown(), "body_01 face_02 ");
}

TEST_F(CharacterTest, AFigureStandsAsSoonAsItIsDressed) {
    installBundle("images/chara_sd/7", "images/chara_sd/7.png", "texture", png(4, 4));
    // The wait animation is listed second on purpose: index 1 can then only come from a choice by
    // name, not from starting the first in the list.
    const AnimationPtr animation = Animation::read(
        R"({ "textures": [], "parts": [],
             "animations": [ { "name": "02_attack", "frames": 9 }, { "name": "01_wait", "frames": 9 } ] })",
        "figure", {});
    Object& figure = Object::create("figure");
    auto& player = Object::create("player", &figure).add<AnimationPlayer>();
    player.animation = animation;
    auto& look = figure.add<CCharaSDObject>();
    World::frame(0.02f);
    // Until it has character data the figure plays nothing, even though its player already has an
    // animation.
    EXPECT_EQ(player.current(), -1);
    look.setCharacterData("7", "", EQUIP_TYPE::BOW);
    World::frame(0.02f);
    EXPECT_EQ(player.current(), 1);
    EXPECT_TRUE(CResource::I()->getCacheTexture("sd_7_4000000"));
    player.play("02_attack");
    World::frame(0.02f);
    EXPECT_EQ(player.current(), 0); // what it does later is not its business
}
