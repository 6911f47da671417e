/*
 * Plays the login bonus scene from fixed tables and reads the outcome back from the pixels of its
 * sheet. The constructor fills the tables and creates the managers the scene works with, open
 * hands in the player's pending records and adds the scene, and next taps it onward. A bonus takes
 * two taps; after the last one the records are emptied together and the home scene is asked for.
 * The last test needs no scene and calls nextDay directly.
 */
#include "engine/draw/Texture.h"
#include "home/login/CLoginBonusManager.h"
#include "toolkit/DataStore.h"

#include "data/CData.h"
#include "data/Mission.h"
#include "engine/Log.h"
#include "engine/World.h"
#include "engine/file/Files.h"
#include "engine/scene/Scenes.h"
#include "shell/effects/CAudio.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "support/InstallBundle.h"
#include "support/Tap.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// The scene on a device without bundles, where every animation ends at once. Its gifts are currencies, whose
// icons ship with the client.
struct LoginBonusTest : testing::Test {
    // The process id keeps test programs that run side by side out of each other's folders.
    const Files::Path folder = Files::Path(testing::TempDir()) / ("bonus" + std::to_string(getpid()));
    CLoginBonusManager* scene = nullptr;

    LoginBonusTest() {
        setLogSink([](LogLevel, std::string_view) {});
        Files::setDataFolder(folder);
        Object& lasting = Object::create("lasting");
        auto& data = lasting.add<CData>();
        // "30" has neither a resourceId nor a gift in the table below, so it stands for a bonus
        // that cannot be shown.
        data.loadTable("loginBonus", R"({"loginBonus": [
            {"id": "100", "resourceId": "1", "type": 1, "dayNum": 3},
            {"id": "20", "resourceId": "1", "type": 2, "dayNum": 3}, {"id": "30", "type": 1, "dayNum": 3}]})");
        data.loadTable("loginBonusItem", R"({"loginBonusItem": [
            {"id": "100", "day": 1, "type": 1}, {"id": "100", "day": 2, "type": 2},
            {"id": "100", "day": 3, "type": 6}, {"id": "20", "day": 1, "type": 2},
            {"id": "20", "day": 2, "type": 6}, {"id": "20", "day": 3, "type": 7}]})");
        lasting.add<CSave>();
        lasting.add<CAudio>();
        lasting.add<CSceneManager>();
        Template("net/locator").make(&lasting);
    }
    ~LoginBonusTest() override {
        // The world goes first, so that the scene and the managers are gone before the folder and
        // the log sink they were given.
        World::clear();
        Files::remove(folder);
        setLogSink({});
    }

    void open(const std::string& records) {
        // The argument is the inside of a JSON array: several records are divided by commas, and
        // no text at all gives an empty list.
        const auto userData = std::make_shared<Vel::DataStore>(
            Vel::DataStore{{"PlayerLoginBonus", R"({"list": [)" + records + "]}"}});
        CSave::I()->run(CSave::I()->ApplySaveData(userData, {}));
        World::frame(0.02f);
        Scenes::add("overlay");
        scene = Scenes::add("login_bonus")->getBelow<CLoginBonusManager>();
        run();
    }
    static void run() {
        for (int i = 0; i < 10; ++i) World::frame(0.02f);
    }
    static void next() { tap(*CEffectManager::I()->m_ScreenTouch); }
    // The currency whose icon stands on the sheet there; none for an empty place.
    std::optional<ITEM_TYPE> iconAt(Vec2 place) const {
        // The comparison is pixel by pixel, so an icon must lie on the sheet unscaled and exactly
        // at its place. Whatever is neither one of the three icons nor blank fails here, instead
        // of passing for an empty place.
        const auto pixels = scene->sheet()->read(int(place.x), int(place.y), 116, 116);
        for (const ITEM_TYPE type : {ITEM_TYPE::STONE, ITEM_TYPE::MONEY, ITEM_TYPE::OD})
            if (pixels == CResource::I()->getItemIcon("", type, CResource::normal)->texture->readAll())
                return type;
        EXPECT_EQ(pixels, std::vector<Pixel>(116 * 116));
        return {};
    }
};

} // namespace

TEST_F(LoginBonusTest, ShowsOneAfterAnotherAndThenTheMenu) {
    // Of these four only "20" and "100" can be shown: "gone" is not in the table.
    open(
        R"({"id": "20", "day": 2}, {"id": "30", "day": 1}, {"id": "gone", "day": 1}, {"id": "100", "day": 3})");
    EXPECT_EQ(iconAt(CLoginBonusManager::todayItemPos), ITEM_TYPE::OD);   // that of "100", which comes first
    EXPECT_EQ(iconAt(CLoginBonusManager::nextItemPos), ITEM_TYPE::STONE); // its cycle begins again
    // Among the gifts of "100" only that of day 3 is OD, so this place holds that gift.
    EXPECT_EQ(iconAt(CLoginBonusManager::iconPlace(5)), ITEM_TYPE::OD);
    // Two taps lead from "100" to "20", whose day 2 gives OD and whose day 3 gives a gift of type
    // 7.
    next();
    next();
    EXPECT_EQ(iconAt(CLoginBonusManager::todayItemPos), ITEM_TYPE::OD);
    EXPECT_EQ(iconAt(CLoginBonusManager::nextItemPos), std::nullopt); // a gift without an icon
    next();
    EXPECT_EQ(CSave::I()->GetPlayerLoginBonusList().size(), 4u); // seen only when all are
    // The fourth tap ends "20". The two bonuses that could not be shown took no tap of their own,
    // yet their records go with the rest.
    next();
    EXPECT_TRUE(CSave::I()->GetPlayerLoginBonusList().empty());
    EXPECT_TRUE(CSceneManager::I()->getShowingLoad());
    EXPECT_EQ(CSceneManager::I()->getSceneParams()->text("startActiveName"), "home");
}

TEST_F(LoginBonusTest, GoesOnWhenTheStampCannotPlay) {
    // The bundle for resourceId 1 exists, but the AnimationPlayer in it has nothing set. The scene
    // must not wait for it: the same two taps as without a bundle end the bonus.
    installBundle("spriteplay/effect/login_bonus/1", "spriteplay/effect/login_bonus/1/1_Control.json",
        "template", R"({"children": [{"AnimationPlayer": {}}]})");
    open(R"({"id": "100", "day": 3})");
    next();
    next();
    EXPECT_TRUE(CSave::I()->GetPlayerLoginBonusList().empty());
}

TEST_F(LoginBonusTest, LeavesAtOnceWhenNothingIsPending) {
    // There is no tap here: the frames that open runs must be enough to ask for home.
    open("");
    EXPECT_EQ(CSceneManager::I()->getSceneParams()->text("startActiveName"), "home");
}

TEST(LoginBonus, AnnouncesTheNextDayOfACycleButNoneAfterTheEnd) {
    // Days count from 1 to dayNum. Of seven days, day 6 leads to 7 for both types; after day 7 the
    // continuous bonus begins again at 1, while the limited one has no next day.
    CTLoginBonus bonus{.type = LOGIN_BONUS_TYPE::CONTINUOUS, .dayNum = 7};
    EXPECT_EQ(CLoginBonusManager::nextDay(bonus, 6), 7);
    EXPECT_EQ(CLoginBonusManager::nextDay(bonus, 7), 1);
    bonus.type = LOGIN_BONUS_TYPE::LIMITED;
    EXPECT_EQ(CLoginBonusManager::nextDay(bonus, 6), 7);
    EXPECT_EQ(CLoginBonusManager::nextDay(bonus, 7), std::nullopt);
}
