// The locator's names against the bundles that world/build has packed.
#include "data/CData.h"
#include "engine/World.h"
#include "engine/animation/AnimationPlayer.h"
#include "net/CResource.h"
#include "net/ZipManager.h"
#include "shell/effects/CEffectManager.h"
#include "state/AssetFolder.h"

#include <gtest/gtest.h>

namespace fs = std::filesystem;
using namespace engine;

// Builds a data folder in which each packed bundle lies under the name the game looks for, then
// asks the locator for one example of each kind. Needs the packed bundles and is skipped without
// them.
TEST(LocatorTest, FindsEveryKindOfPicture) {
    // Must be absolute: a symbolic link with a relative target is resolved from the folder of the
    // link, not from the working directory.
    const fs::path bundles = fs::absolute("build/bundles");
    if (!exists(bundles)) GTEST_SKIP() << "world/build has not run";
    // The process id keeps runs at the same time out of each other's folder.
    const fs::path folder = fs::path(testing::TempDir()) / ("locator" + std::to_string(getpid()));
    Files::setDataFolder(folder);
    fs::create_directories(AssetFolder::path());
    for (const fs::path& file : Files::list(bundles)) {
        const std::string name = file.lexically_relative(bundles).generic_string();
        // The hash is taken from the path relative to the bundles' folder, with forward slashes on
        // every platform. A different separator or prefix would give another hash, and the bundle
        // would not be found.
        fs::create_symlink(file, AssetFolder::path() / ZipManager::GetSHA256(name));
    }
    CData::USE_SERVER = true;
    Object::create("data").add<CData>();
    CResource& r = *Template("net/locator").make(&World::root())->get<CResource>();

    // The macro stores each call's source text beside its result, so a failure names the exact
    // call. All calls are made before the first check, and one failure does not hide the others.
    const std::pair<const char*, bool> found[] = {
#define FOUND(call) {#call, bool(r.call)}
        FOUND(getCharaIconSprite("1311000110")),
        FOUND(getCharaIconSprite("remove")),
        FOUND(getCharaStatusSprite("9005000010")),
        FOUND(getEquipSprite("1001003")),
        FOUND(getEquipIconSprite("1001003", r.min)),
        FOUND(getEquipIconSpriteDefault(EQUIP_TYPE::WAND, r.normal)),
        FOUND(getItemIcon("100100", r.normal)),
        FOUND(getItemIconTexture("0000000010", r.min)),
        FOUND(getPresentIcon(6, "")),
        FOUND(getShopItemIcon("gem_s")),
        FOUND(getSkillIconSprite("all_mystery", r.min)),
        FOUND(getSpecialSkillNameSprite("301100")),
        FOUND(getAttackSkillNameEffect("101100")),
        FOUND(getMainBGSprite("questMenu")),
        FOUND(getMapChipTexture("100020")),
        FOUND(getMapEffectTexture("100030")),
        FOUND(getMidmapSprite("200_010")),
        FOUND(getQuestIconTitleSprite("100_010_020")),
        FOUND(getQuestBannerSprite("400_010_010_g")),
        FOUND(GetGlobalTitleSPrite("2018071700")),
        FOUND(getEventSprite("2018071700", "top_g")),
        FOUND(getGachaSprite("1001", "merit_1")),
        FOUND(getScratchBanner("1001")),
        FOUND(getShopBannerSprite("1010")),
        FOUND(getLimitedShopBannerSprite("1000")),
        FOUND(getHomeBannerSprite("2002")),
        FOUND(getScenarioBG("100040")),
        FOUND(getMidmapEffect("100_010")),
        FOUND(getMapObjectAnimation("crate")),
        FOUND(getMapBGAnimation("100010")),
        FOUND(getMapFrontAnimation("100010")),
        FOUND(GetLoginBonusTexture("1")),
        FOUND(getAnimationObject("effect/login_bonus/1", "1_LoginBonus_Stamp")),
        FOUND(getCharacterTexture("1311000110", CHARA_FACE::FAN)),
        FOUND(getCharaSDTexture("9001000010", "", EQUIP_TYPE::SWORD)),
        FOUND(getDamageNumberApplyed("damage_critical", "critical", 12)),
        FOUND(getDamageNumber("heal", 9)),
        FOUND(getDamageNumber("", -1)),
#undef FOUND
    };
    for (const auto& [call, isFound] : found) EXPECT_TRUE(isFound) << call;

    auto& effects = Object::create("effects").add<CEffectManager>();
    // Relies on the effects being numbered from 0 to NUM - 1 without gaps.
    for (int i = 0; i < CEffectManager::NUM; ++i)
        EXPECT_TRUE(effects.create(CEffectManager::E(i), {}, nullptr))
            << engine::enumName(CEffectManager::E(i));

    const Object* figure = r.getMapCharaObject(MOVE_TYPE::WALK, EQUIP_TYPE::SWORD, "0000000010", "1001003");
    // Both assertions guard the pointers that the next lines dereference.
    ASSERT_TRUE(figure);
    ASSERT_TRUE(figure->getBelow<AnimationPlayer>());
    EXPECT_TRUE(figure->getBelow<AnimationPlayer>()->animation);
    // The objects made from the bundles go first, and only then the folder they were loaded from.
    World::clear();
    Files::remove(folder);
}
