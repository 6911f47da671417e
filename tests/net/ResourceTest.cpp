/*
 * Tests how CResource finds, keeps and releases assets that are packed in bundles. A test writes
 * small bundles into a folder of its own, asks the locator for them by logical name or by id, and
 * often replaces the files to see whether an answer comes from an open bundle or from the disk.
 * Later tests cover answers that arrive in the background and the shared sheets in which icons
 * hold cells. The fixture sets up the data folder, the locator and the server flag for each test.
 */
#include "engine/draw/Texture.h"
#include "net/CResource.h"
#include "support/InstallBundle.h"
#include "support/Png.h"
#include "support/RunUntil.h"

#include "data/CData.h"
#include "engine/World.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/file/Files.h"
#include "net/ZipManager.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// A device with bundles of texts installed.
struct ResourceTest : testing::Test {
    // The process id keeps test processes that run side by side apart. Tests within one process
    // share the path, so each has to leave it empty for the next.
    const Files::Path folder = Files::Path(testing::TempDir()) / ("resource" + std::to_string(getpid()));
    CResource* resources = nullptr;

    ResourceTest() {
        Files::setDataFolder(folder);
        resources = Template("net/locator").make(&World::root())->get<CResource>();
        // Set anew for each test because the flag is static and FindsPicturesById leaves it false.
        CData::USE_SERVER = true;
    }
    ~ResourceTest() override {
        // The locator hangs below the world's root, so the world is cleared first and the folder
        // goes last.
        World::clear();
        Files::remove(folder);
    }

    // Installing a bundle a second time replaces its file, which is how tests tell a kept answer
    // from a fresh one.
    void install(const std::string& bundle, const std::string& text) {
        installBundle(bundle, bundle + ".txt", "data", text);
    }
    void installPicture(const std::string& bundle, const std::string& asset) {
        installBundle(bundle, asset, "texture", png(4, 4));
    }

    // Solid red and 116 pixels a side; the test of the sixteen cells counts on both.
    void installIcon(const std::string& id) {
        const std::string name = "images/chara_icon/" + id;
        installBundle(name, name + ".png", "texture", png(116, 116, {255, 0, 0, 255}));
    }

    // With no asset named, the bundle's own text is answered. A bundle that cannot be had gives an
    // empty text.
    std::string text(const std::string& bundle) { return resources->getAssetBundle<std::string>(bundle, ""); }
};

} // namespace

TEST_F(ResourceTest, FindsAssetsByLogicalNameInAnyCase) {
    install("images/bg/home", "home");
    EXPECT_EQ(text("Images/BG/Home"), "home");
    EXPECT_EQ(resources->getAssetBundle<std::string>("images/bg/home", "images/bg/home.txt"), "home");
    EXPECT_FALSE(resources->getSpriteByAsset("images/bg/home", "images/bg/home.txt")); // another kind
    // A miss is not remembered: the same question succeeds once the bundle is there.
    EXPECT_EQ(text("images/bg/none"), "");
    install("images/bg/none", "came later");
    EXPECT_EQ(text("images/bg/none"), "came later");
}

// Each name says when its bundle was first opened. Only "during" was opened between start and end,
// so ClearAssetBundle closes that one alone; reading "before" again while recording does not count
// as opening it.
TEST_F(ResourceTest, ClosesWhatWasOpenedWhileRecording) {
    for (const char* name : {"before", "during", "after"}) install(name, "old");
    text("before");
    resources->startReserveUnloadAsset();
    text("before"), text("during");
    resources->endReserveUnloadAsset();
    text("after");

    // The files change under the open bundles, so "old" means still open and "new" means read
    // again: "old" + "new" + "old" gives "oldnewold".
    for (const char* name : {"before", "during", "after"}) install(name, "new");
    resources->ClearAssetBundle();
    EXPECT_EQ(text("before") + text("during") + text("after"), "oldnewold");
    resources->UnloadAllAssetBundle();
    EXPECT_EQ(text("before") + text("after"), "newnew");
}

TEST_F(ResourceTest, ABrokenBundleStaysEmptyUntilItIsClosed) {
    ASSERT_TRUE(Files::write(installedFile("a"), "half a bun"));
    // Keeps the expected complaint out of the test's output; the former sink is put back at the
    // end.
    const LogSink sink = setLogSink([](LogLevel, std::string_view) {});
    EXPECT_EQ(text("a"), "");
    install("a", "whole");
    // Unlike a missing bundle, a broken one is remembered as empty, so the whole file is not seen
    // until the bundle is closed.
    EXPECT_EQ(text("a"), "");
    // Closing takes the digest under which the bundle is installed, not the logical name that
    // text() takes.
    resources->UnloadAssetBundle(ZipManager::GetSHA256("a"));
    EXPECT_EQ(text("a"), "whole");
    setLogSink(sink);
}

TEST_F(ResourceTest, AnAtlasIsNoPictureOfItsOwn) {
    // The atlas names its own JSON as the picture of "icon". The entry must still be found, but
    // without a texture, as that asset is no picture.
    installBundle("a", "a.json", "atlas", R"({"icon": "a.json"})");
    const auto atlas = resources->getAssetBundle<SpriteAtlasPtr>("a", "");
    ASSERT_TRUE(atlas && atlas->find("icon"));
    EXPECT_FALSE(atlas->find("icon")->texture);
}

TEST_F(ResourceTest, AnswersLaterFromTheBackground) {
    install("a", "text");
    std::vector<std::string> answers;
    // Gets an answer in either case: an asset that holds no text, as for the missing bundle, is
    // noted as "none".
    const auto take = [&](const Asset& asset) {
        const auto* text = std::get_if<std::string>(&asset);
        answers.push_back(text ? *text : "none");
    };
    resources->run(resources->getAssetBundleAsync({nobody, take}, ZipManager::GetSHA256("a"), ""));
    resources->run(resources->getAssetBundleAsync({nobody, take}, "missing", ""));
    runUntil([&] { return answers.size() == 2; });
    // The two loads may finish in either order, so the answers are sorted before they are
    // compared.
    std::ranges::sort(answers);
    EXPECT_EQ(answers, (std::vector<std::string>{"none", "text"}));
}

TEST_F(ResourceTest, FindsPicturesById) {
    CResource& r = *resources;
    // Each case pairs a getter with the bundle and asset it has to look for. Some assets lie in a
    // folder named like the bundle, such as 7/top.png for an event, and one is written in
    // capitals.
    const struct {
        std::string bundle, asset;
        std::function<SpritePtr()> get;
    } cases[] = {
        {"images/chara_icon/7", "images/chara_icon/7.png", [&] { return r.getCharaIconSprite("7"); }},
        {"images/equip_icon/min/7", "images/equip_icon/min/7.png",
            [&] { return r.getEquipIconSprite("7", r.min); }},
        {"images/special_skill_name/7", "images/SPECIAL_SKILL_NAME/7.png",
            [&] { return r.getSpecialSkillNameSprite("7"); }},
        {"images/event/7", "images/event/7/top.png", [&] { return r.getEventSprite("7", "top"); }},
        {"images/home/banner/7", "images/home/banner/7/7.png", [&] { return r.getHomeBannerSprite("7"); }},
        {"images/scenario/image/12", "images/scenario/image/12.png", [&] { return r.getScenarioImage(12); }},
        {"images/item_icon/normal/7", "images/item_icon/normal/7.png",
            [&] { return r.getItemIcon("7", ITEM_TYPE::ITEM, r.normal); }},
    };
    for (const auto& [bundle, asset, get] : cases) {
        // Asked before the bundle exists as well, which proves that the picture comes from this
        // bundle and that the earlier miss does not stick.
        EXPECT_FALSE(get()) << bundle;
        installPicture(bundle, asset);
        EXPECT_TRUE(get()) << bundle;
    }
    // Left without the server, only what does not ship with the client comes from bundles.
    CData::USE_SERVER = false;
    EXPECT_FALSE(r.getCharaIconSprite("7"));
    EXPECT_FALSE(r.getHomeBannerSprite("7"));
    EXPECT_TRUE(r.getItemIcon("7", r.normal));
}

TEST_F(ResourceTest, KnowsTheBadges) {
    CResource& r = *resources;
    const auto name = [](const SpritePtr& sprite) { return sprite ? sprite->name : "none"; };
    EXPECT_EQ(name(r.getElemnetSprite(Element::FIRE, EQUIP_TYPE::SWORD)), "badge_fire_sword");
    EXPECT_EQ(name(r.getElemnetSprite(Element::DARK, EQUIP_TYPE::WAND)), "badge_dark_wand");
    EXPECT_EQ(name(r.getElemnetSprite(Element::NONE, EQUIP_TYPE::SWORD)), "none");
    EXPECT_EQ(name(r.getMoveTypeIconSprite(Element::AQUA, MOVE_TYPE::FLY)), "move_aqua_fly");
    EXPECT_EQ(name(r.getRaritySprite(UNIT_RARITY::SSR)), "rarity_ssr");
    EXPECT_EQ(name(r.getRaritySprite(UNIT_RARITY::NONE)), "none");
    // The id is empty here, so type and size alone choose the picture. Real money has none.
    EXPECT_EQ(name(r.getItemIcon("", ITEM_TYPE::PAID_STONE, r.min)), "gem_mini");
    EXPECT_EQ(name(r.getItemIcon("", ITEM_TYPE::STONE, r.normal)), "item_gem");
    EXPECT_EQ(name(r.getItemIcon("", ITEM_TYPE::REAL_MONEY, r.normal)), "none");
    // An unknown profile icon falls back to the dummy picture, where the other getters here give
    // null.
    EXPECT_EQ(name(r.getProfileIcon("nobody")), "chara_icon_dammy");
    EXPECT_FALSE(r.getEquipIconSpriteDefault(EQUIP_TYPE(0), r.min));
}

TEST_F(ResourceTest, AFigureAlwaysStands) {
    EXPECT_EQ(CResource::getLoginBonusBundleName("3", CResource::STAMP),
        std::pair(std::string("effect/login_bonus/3"), std::string("3_LoginBonus_Stamp")));
    installBundle("spriteplay/chara/battle/4_4", "spriteplay/chara/battle/4_4/4_4_Control.json", "template",
        R"({"name": "archer"})");
    EXPECT_EQ(resources->getMapCharaObject(MOVE_TYPE::FLY, EQUIP_TYPE::BOW, "", "")->name(), "archer");
    const Object* standIn = resources->getMapCharaObject(MOVE_TYPE::WALK, EQUIP_TYPE::BOW, "", "");
    ASSERT_TRUE(standIn);
    EXPECT_TRUE(standIn->getBelow<AnimationPlayer>());
}

TEST_F(ResourceTest, AnImageKeepsToItsLatestIcon) {
    for (const char* id : {"a", "b"}) installIcon(id);
    Image& image = Object::create("image").add<Image>();
    std::vector<SpritePtr> told;
    const CResource::onSprite tell{nobody, [&](SpritePtr icon) { told.push_back(icon); }};

    const SpritePtr placeholder = resources->getCharaIconDammySprite();
    // The placeholder is returned at once; the real icon reaches the image and the callback later.
    EXPECT_EQ(resources->getCharaIconSpriteAsync("a", 3, 5, &image, tell), placeholder);
    runUntil([&] { return told.size() == 1; });
    const SpritePtr a = told[0];
    EXPECT_EQ(image.sprite.get(), a);

    // The image asks for "b" and then for "a", which is loaded already and returned directly. When
    // "b" arrives its callback is told, but the image keeps "a", its latest wish.
    resources->getCharaIconSpriteAsync("b", 3, 5, &image, tell);
    EXPECT_EQ(resources->getCharaIconSpriteAsync("a", 3, 5, &image), a);
    runUntil([&] { return told.size() == 2; });
    EXPECT_NE(told[1], a);
    EXPECT_EQ(image.sprite.get(), a);
    EXPECT_EQ(resources->getCharaIconSpriteAsync("a", 4, 5), placeholder); // more stars, another icon

    // An image that is gone hinders nobody.
    installIcon("c");
    resources->getCharaIconSpriteAsync("c", 3, 5, &image, tell);
    // Destroyed while "c" is still loading: the callback must come all the same, and image must
    // not be touched from here on.
    image.object().destroy();
    runUntil([&] { return told.size() == 3; });
}

TEST_F(ResourceTest, ProtectedIconsHaveSixteenCells) {
    std::vector<SpritePtr> icons;
    // Icons 0 to 15 fill the sheet, so number 16 finds no cell and gets null.
    for (int i = 0; i < 17; ++i) {
        installIcon(std::to_string(i));
        icons.push_back(resources->getProtectCharaIcon(std::to_string(i)));
    }
    EXPECT_EQ(std::ranges::count(icons, nullptr), 1);
    EXPECT_FALSE(icons[16]);
    // Frees one cell, and the next icon moves into exactly that one. Without an id, as further
    // down, all are freed and filling starts again at the first.
    resources->deleteProtectCharaIcon("9");
    const SpritePtr last = resources->getProtectCharaIcon("16");
    ASSERT_TRUE(last);
    EXPECT_EQ(last->rect, icons[9]->rect);
    resources->deleteProtectCharaIcon();
    const SpritePtr first = resources->getProtectCharaIcon("16");
    EXPECT_EQ(first->rect, icons[0]->rect);
    EXPECT_EQ(resources->getProtectCharaIcon("16"), first); // held already
    // Eight cells of 116 pixels make a row 928 wide: x = 927 is the last red column, x = 928 lies
    // beyond the cells and is blank.
    EXPECT_EQ(first->texture->read(8 * 116 - 1, 0, 2, 1), (std::vector<Pixel>{{255, 0, 0, 255}, {}}));
}

TEST_F(ResourceTest, FloatingIconsKeepTheirCellsFromListToList) {
    for (const char* id : {"a", "b", "c"}) installIcon(id);
    resources->loadFloatCharaIcon({"a", "b"});
    const SpritePtr a = resources->getFloatCharaIcon("a"), b = resources->getFloatCharaIcon("b");
    // "b" is in both lists and keeps its very sprite, "a" is dropped, and "c" takes over the cell
    // that "a" had.
    resources->loadFloatCharaIcon({"b", "c"});
    EXPECT_FALSE(resources->getFloatCharaIcon("a"));
    EXPECT_EQ(resources->getFloatCharaIcon("b"), b);
    EXPECT_EQ(resources->getFloatCharaIcon("c")->rect, a->rect);
}
