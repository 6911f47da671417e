/*
 * Checks the textures that CResource puts together from several pictures: figures with weapons,
 * damage numbers, maps and standing pictures. Each picture is installed as a bundle in one flat
 * colour, so the red of a single pixel tells which picture lies on top there. The tests read
 * pixels just inside and just outside an expected edge, which pins down place and size at once.
 */
#include "net/CResource.h"
#include "support/InstallBundle.h"
#include "support/OffScreen.h"
#include "support/Png.h"
#include "support/RunUntil.h"

#include "data/CData.h"

using namespace engine;

namespace {

// A device with pictures of one colour each, told apart by their red.
struct ComposedTest : OffScreen {
    const Files::Path folder = Files::Path(testing::TempDir()) / ("composed" + std::to_string(getpid()));
    CResource* resources = nullptr;

    ComposedTest() {
        Files::setDataFolder(folder);
        CData::USE_SERVER = true;
        Object& lasting = Object::create("lasting");
        lasting.add<CData>();
        resources = Template("net/locator").make(&lasting)->get<CResource>();
    }
    ~ComposedTest() override { Files::remove(folder); }

    static std::string picture(int width, int height, int red) {
        return png(width, height, {uint8_t(red), 0, 0, 255});
    }
    static void install(const std::string& bundle, const std::string& path, int width, int height, int red) {
        installBundle(bundle, path, "texture", picture(width, height, red));
    }
    static int redAt(const TexturePtr& texture, int x, int y) { return texture->read(x, y, 1, 1)[0].r; }
};

} // namespace

TEST_F(ComposedTest, FiguresHoldTheirWeapon) {
    // The weapon is 8 by 20 and lands at (4, 1000), so it covers columns 4 to 11 and rows 1000 to
    // 1019. The first two reads hit opposite corners, the four after them lie one pixel beyond an
    // edge.
    install("images/chara_sd/7", "images/chara_sd/7.png", 16, 1024, 10);
    install("images/equip_sd/4000000", "images/equip_sd/4000000.png", 8, 20, 20);
    // "unknown" has no picture of its own, so the one installed as 4000000 is used for the bow.
    const TexturePtr archer = resources->getCharaSDTexture("7", "unknown", EQUIP_TYPE::BOW);
    EXPECT_EQ(redAt(archer, 4, 1000), 20);
    EXPECT_EQ(redAt(archer, 11, 1019), 20);
    for (const auto& [x, y] : {std::pair(3, 1000), {4, 999}, {12, 1019}, {4, 1020}})
        EXPECT_EQ(redAt(archer, x, y), 10);
    // The same pair is not put together again: the texture made before is handed out.
    EXPECT_EQ(resources->getCharaSDTexture("7", "", EQUIP_TYPE::BOW), archer);
    // A missing weapon still leaves the bare figure, but a missing figure gives no texture at all,
    // even if the weapon is there.
    EXPECT_EQ(redAt(resources->getCharaSDTexture("7", "", EQUIP_TYPE::AXE), 4, 1000), 10); // no such weapon
    EXPECT_FALSE(resources->getCharaSDTexture("8", "", EQUIP_TYPE::BOW));
}

TEST_F(ComposedTest, DamageNumbersBeginWithTheirUnits) {
    install(
        "spriteplay/effect/battle/damage", "spriteplay/effect/battle/damage/Texture/heal.png", 70, 20, 200);
    std::vector<PackedAsset> digits{
        {"images/battle/damage_number/damage_null.png", "texture", picture(10, 8, 100)}};
    // The red of each digit is its own value, so the digit can be read back from the pixel. Even 0
    // differs from the ground, which has red 200.
    for (int i = 0; i < 10; ++i)
        digits.push_back(
            {"images/battle/damage_number/heal_" + std::to_string(i) + ".png", "texture", picture(10, 8, i)});
    installBundle("images/battle/damage_number", digits);

    const auto cells = [&](int number) {
        const TexturePtr texture = resources->getDamageNumberApplyed("damage", "heal", number);
        std::string cells;
        // The ground is 70 wide and a digit 10, which makes seven cells, each read near its middle
        // at columns 4, 14 and so on to 64. A digit is 8 high and fills rows 8 to 15, so rows 7
        // and 16 must still show the ground.
        for (int x = 4; x < 70; x += 10) {
            const int red = redAt(texture, x, 15);
            cells += red == 200 ? ' ' : red == 100 ? '-' : char('0' + red);
            EXPECT_EQ(redAt(texture, x, 16), 200);
            EXPECT_EQ(redAt(texture, x, 7), 200);
        }
        return cells;
    };
    // The units come first, so 305 reads 5, 0, 3. Numbers of fewer than five digits are filled up
    // to five cells with the null picture, and the last two cells stay as they were.
    EXPECT_EQ(cells(305), "503--  ");
    EXPECT_EQ(cells(0), "0----  ");
    // A number below zero shows no digit, only the five null pictures.
    EXPECT_EQ(cells(-4), "-----  ");
    EXPECT_EQ(cells(123456789), "9876543"); // as many as there is room for
    EXPECT_FALSE(resources->getDamageNumberApplyed("damage", "", 1));
}

TEST_F(ComposedTest, MapsHaveTheirLightsAboveTheirTiles) {
    install("images/battle/map_tile/7", "images/battle/map_tile/7.png", 20, 10, 10);
    const auto redsOf = [&] {
        const TexturePtr map = resources->getMapBGTexture("7");
        EXPECT_EQ(map->size(), (Vec2{2048, 2048}));
        // The first pixel is the last corner of the 20 by 10 tile. The second is blank because the
        // tile is not stretched, and the third is where the light layer begins, at row 1024.
        return std::array{redAt(map, 19, 9), redAt(map, 0, 1023), redAt(map, 0, 1024)};
    };
    // A map without a light layer is still made, with that half left blank.
    EXPECT_EQ(redsOf(), (std::array{10, 0, 0}));
    // The layers are not kept open.
    install("images/battle/map_tile/7", "images/battle/map_tile/7.png", 20, 10, 20);
    install("images/battle/map_effect/7", "images/battle/map_effect/7.png", 20, 10, 30);
    EXPECT_EQ(redsOf(), (std::array{20, 0, 30}));
}

TEST_F(ComposedTest, StandingPicturesGetTheirFaceInTheirTurn) {
    // The red of a face is that of its body plus 50, so "12" has 100 and 150, "11" has 110 and
    // 160.
    const auto installUnit = [](const std::string& id, int red) {
        const std::string path = "images/character/" + id;
        const auto name = [&](const std::string& part) {
            return '"' + part + "\": \"" + path + "/" + part + ".png\"";
        };
        installBundle(path, {{path + ".json", "atlas", "{" + name("body_01") + "," + name("face_01") + "}"},
                                {path + "/body_01.png", "texture", picture(1024, 1024, red)},
                                {path + "/face_01.png", "texture", picture(300, 200, red + 50)}});
    };
    installUnit("12", 100);
    installUnit("11", 110);
    const TexturePtr first = resources->getCharacterTexture("12", CHARA_FACE::NORMAL);
    // The bundle of "11" does hold a face, but it must not be drawn: the body's 110 is expected at
    // the end where a face would give 160.
    const TexturePtr plain = resources->getCharacterTexture("11", CHARA_FACE::NORMAL); // has no face
    EXPECT_EQ(resources->getCharacterTexture("12", CHARA_FACE::NORMAL), first);
    // The texture is handed out at once and stays blank until its picture is decoded, so a caller
    // may hold it before there is anything to see.
    EXPECT_EQ(redAt(first, 0, 0), 0);

    EXPECT_TRUE(first->isDecoding());
    ASSERT_TRUE(runUntil([&] { return !first->isDecoding(); }));
    EXPECT_GT(redAt(first, 0, 0), 0);
    EXPECT_EQ(redAt(plain, 0, 0), 0); // one at a time
    // The face is 300 by 200 and lies in the corner at column 0, rows 824 to 1023, as 1024 less
    // 200 is 824. One column or one row further the body shows again.
    EXPECT_EQ(redAt(first, 0, 1023), 150);
    EXPECT_EQ(redAt(first, 299, 824), 150);
    EXPECT_EQ(redAt(first, 300, 824), 100);
    EXPECT_EQ(redAt(first, 299, 823), 100);
    // With the first picture finished, the second gets its turn.
    ASSERT_TRUE(runUntil([&] { return redAt(plain, 0, 0) > 0; }));
    EXPECT_EQ(redAt(plain, 0, 1023), 110);
}
