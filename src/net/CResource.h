// The one locator of pictures, sounds and templates: screens ask for them by id, and it finds them in the
// installed bundles. A bundle is opened at its first use and stays open.
//
// For what is missing it returns none, without a word in the log: the screen decides what to show. While the
// server is left out, most pictures come from those that ship with the client.
#pragma once

#include "data/Enums.h"
#include "engine/Component.h"
#include "engine/draw/Image.h"
#include "net/AssetPlace.h"
#include "net/COffScreenBuffer.h"
#include "net/OpenBundle.h"

#include <array>
#include <optional>

struct CTReward;
struct CTSkillData;
enum class EVENT_TUTORIAL_POS;

class CResource : public engine::Component {
public:
    using Id = std::string_view;
    using SpritePtr = engine::SpritePtr;
    using TexturePtr = engine::TexturePtr;

    // The one locator, which outlives every scene; none before it woke.
    static CResource* I();

    enum ICON_SIZE { min, normal };
    enum COMMON_ITEM_INDEX { GEM, MANA, OD };
    enum LOGIN_BONUS_EFFECT_TYPE { MAIN, TODAY, NEXT, STAMP, BG };

    // --- pictures by id, each with the place where it lies (see AssetPlace.h) ---

    // Also "remove" and "select", the signs of deck slots.
    SpritePtr getCharaIconSprite(Id id) { return sprite({"images/chara_icon/%1"}, id); }
    SpritePtr getCharaStatusSprite(Id id) { return sprite({"images/chara_status/%1"}, id); }
    SpritePtr getEquipSprite(Id id) { return sprite({"images/equip/%1"}, id); }
    TexturePtr getEquipTexture(Id id) { return texture({"images/equip/%1"}, id); }
    SpritePtr getEquipIconSprite(Id id, ICON_SIZE size) {
        return sprite({"images/equip_icon/%2/%1"}, id, name(size));
    }
    SpritePtr getItemIcon(Id id, ICON_SIZE size) {
        return sprite({"images/item_icon/%2/%1", PNG, NONE}, id, name(size));
    }
    TexturePtr getItemIconTexture(Id id, ICON_SIZE size) {
        return texture({"images/item_icon/%2/%1", PNG, NONE}, id, name(size));
    }
    SpritePtr getShopItemIcon(Id id) { return sprite({"images/shop_icon/%1", PNG, NONE}, id); }

    SpritePtr getSkillIconSprite(Id id, ICON_SIZE size) {
        return sprite({"images/skill_icon/%2/%1", PNG, "asset/images/skill_icon/%1"}, id, name(size));
    }
    SpritePtr getSkillIcon(const CTSkillData* skill, ICON_SIZE size); // none without a skill
    SpritePtr getSpecialSkillNameSprite(Id skillId) { return sprite(SPECIAL_SKILL_NAME, skillId); }
    TexturePtr getSpecialSkillNameEffect(Id skillId) { return texture(SPECIAL_SKILL_NAME, skillId); }
    SpritePtr getAttackSkillNameSprite(Id skillId) { return sprite(ATTACK_SKILL_NAME, skillId); }
    TexturePtr getAttackSkillNameEffect(Id skillId) { return texture(ATTACK_SKILL_NAME, skillId); }

    SpritePtr getMainBGSprite(Id name) { return sprite({"images/bg/%1", PNG, "asset/images/%1/bg"}, name); }
    TexturePtr getMapChipTexture(Id mapId) { return texture({"images/battle/map_tile/%1"}, mapId); }
    TexturePtr getMapEffectTexture(Id mapId) { return texture({"images/battle/map_effect/%1"}, mapId); }
    SpritePtr getMidmapSprite(Id midmapId) { return sprite({"images/midmap/%1", PNG, NONE}, midmapId); }
    SpritePtr getQuestIconTitleSprite(Id id) { return sprite({"images/chapter_title/%1", PNG, NONE}, id); }
    SpritePtr getQuestBannerSprite(Id id) { return sprite({"images/quest_banner/%1", PNG, NONE}, id); }
    SpritePtr GetGlobalTitleSPrite(Id titleId) { return sprite({"images/title/%1", PNG, NONE}, titleId); }

    SpritePtr getEventSprite(Id eventId, Id name) {
        return sprite({"images/event/%1", INSIDE, "asset/%b/%2"}, eventId, name);
    }
    SpritePtr getGachaSprite(Id gachaId, Id name) {
        return sprite({"images/gacha/%1", INSIDE, "asset/%b/%2"}, gachaId, name);
    }
    SpritePtr getScratchBanner(Id id) {
        return sprite({"images/scratch/%1", PNG, "asset/images/gacha/sccratch/%1/banner"}, id);
    }
    SpritePtr getShopBannerSprite(Id id) {
        return sprite({"images/shop/banner/%1", PNG, "asset/images/gacshopha/%1"}, id);
    }
    SpritePtr getLimitedShopBannerSprite(Id id) {
        return sprite({"images/shop/limited/%1", PNG, "asset/images/gacshopha/%1"}, id);
    }
    SpritePtr getHomeBannerSprite(Id id); // none while the server is left out
    SpritePtr getScenarioImage(int number) {
        return sprite({"images/scenario/image/%1", PNG, NONE}, std::to_string(number));
    }
    SpritePtr getScenarioBG(Id id) { return sprite({"images/scenario/bg/%1", PNG, NONE}, id); }
    SpritePtr getScenarioStill(int) { return nullptr; }

    // The pages that explain a feature or an event.
    std::vector<SpritePtr> GetFunctionalTutorialSprites(FUNCTIONAL_TUTORIAL_FLAG feature);
    std::vector<SpritePtr> GetEventTutorialSprites(Id eventId, EVENT_TUTORIAL_POS place);

    // --- pictures by what they stand for ---

    SpritePtr getCharaIconDammySprite() { return engine::Sprite::named("chara_icon_dammy"); }
    SpritePtr getProfileIcon(Id id); // of a unit or an item, or else the placeholder
    SpritePtr getEquipIconSpriteDefault(EQUIP_TYPE type, ICON_SIZE size);
    SpritePtr getItemIcon(Id id, ITEM_TYPE type, ICON_SIZE size);
    SpritePtr getReceivedIcon(Id id, ITEM_TYPE type); // a unit is given by its own id, not by its picture's
    SpritePtr getRewardSprite(const CTReward* reward);
    SpritePtr getRewardSprite(Id rewardId);

    SpritePtr getGemIcon() const { return at(CommonItemSprite, GEM); }
    SpritePtr getManaIcon() const { return at(CommonItemSprite, MANA); }
    SpritePtr getOdIcon() const { return at(CommonItemSprite, OD); }
    SpritePtr getGemMiniIcon() const { return at(CommonItemMiniSprite, GEM); }
    SpritePtr getManaMiniIcon() const { return at(CommonItemMiniSprite, MANA); }
    SpritePtr getOdMiniIcon() const { return at(CommonItemMiniSprite, OD); }

    SpritePtr getElemnetSprite(Element element, EQUIP_TYPE weapon) const {
        return at(ElementSprite, (int(element) - 1) * 7 + int(weapon) - 1);
    }
    SpritePtr getMoveTypeIconSprite(Element element, MOVE_TYPE move) const {
        return at(MoveTypeSprite, (int(element) - 1) * 4 + int(move) - 1);
    }
    SpritePtr getRaritySprite(UNIT_RARITY rarity) const { return at(RaritySprite, int(rarity)); }
    SpritePtr getVoidElementSprite() const { return VoidElementSprite; }

    // --- icons of many units at once ---

    // Returns the icon if it was asked for before. Otherwise it returns the placeholder, and gives the image
    // the icon some frames later, unless the image has asked for another one by then. The callback gets the
    // icon too; it does not come for a missing one.
    using onSprite = engine::Callback<void(SpritePtr)>;
    SpritePtr getCharaIconSpriteAsync(Id characterId, engine::Image* image = nullptr, onSprite callback = {});
    SpritePtr getCharaIconSpriteAsync(
        Id resourceId, int star, int maxStar, engine::Image* image = nullptr, onSprite callback = {});

    // In cells of one texture. Protected ones stay until they are released. While all 16 cells are taken it
    // returns none, even for an icon that is in one of them.
    SpritePtr getProtectCharaIcon(Id resourceId);
    void deleteProtectCharaIcon(Id resourceId = ""); // without an id: all
    // Floating ones stay until the next list, which keeps what both have. The cells suffice for 48.
    void loadFloatCharaIcon(const std::vector<std::string>& resourceIds);
    SpritePtr getFloatCharaIcon(Id resourceId) const;

    void resetCharacterIconCache() { m_CharaIconCache.clear(); }

    // --- pictures that are put together ---
    //
    // They are returned at once, and their pixels come some frames later. The texture cache keeps standing
    // pictures, figures and cut-ins.

    // A unit's body and its faces.
    static constexpr std::string_view BODY_SPRITE = "body_01";
    static std::string faceSprite(CHARA_FACE face) { return "face_0" + std::to_string(int(face)); }
    engine::SpriteAtlasPtr getCharacterSpriteAtlas(Id resourceId, CHARA_FACE face = CHARA_FACE::NORMAL);
    // The standing picture.
    TexturePtr getCharacterTexture(Id resourceId, CHARA_FACE face);
    SpritePtr getCharacterSprite(Id resourceId, CHARA_FACE face);

    // What the figure on the battle map wears, with its weapon; the plain one of its kind when there is no
    // such equipment.
    TexturePtr getCharaSDTexture(Id resourceId, Id equipId, EQUIP_TYPE weapon);

    // The whole map: its tiles below, its lights above.
    TexturePtr getMapBGTexture(Id mapId);

    // An effect's texture with a number in it, the units first. The effect turns them round.
    TexturePtr getDamageNumberApplyed(Id effectName, Id digitSet, int number);
    TexturePtr getDamageNumber(Id digitSet, int digit); // -1: an empty one

    // --- figures and effects of the sprite-animation player ---

    // Templates, which the caller makes objects of.
    engine::Template getAnimationObject(Id bundle, Id asset);
    engine::Template getInBuildAnimationObject(Id bundle, Id asset); // from those that ship with the client
    engine::Template getMapObjectAnimation(Id id);
    engine::Template getMidmapEffect(Id id);
    engine::Template getMapBGAnimation(Id id);
    engine::Template getMapFrontAnimation(Id id);

    TexturePtr GetGachaMainTexture();
    TexturePtr GetScratchMainTexture();
    TexturePtr GetLoginBonusTexture(Id loginBonusId);

    // The bundle and the asset that getAnimationObject takes.
    static std::pair<std::string, std::string> getLoginBonusBundleName(
        Id loginBonusId, LOGIN_BONUS_EFFECT_TYPE type);

    // A unit's figure on the battle map: a new object. A plain one stands in where the figure is missing.
    engine::Object* getMapCharaObject(MOVE_TYPE move, EQUIP_TYPE weapon, Id resourceId, Id equipId);

    // --- any asset of any bundle ---

    // The asset at a path in a bundle, or the bundle's main asset for the empty path. One of another kind
    // counts as missing.
    //
    //     auto sound = getAssetBundle<engine::SoundClipPtr>("sound/se/" + name, "sound/se/" + name + ".wav");
    template <class T>
    T getAssetBundle(std::string_view bundleName, std::string_view assetPath, bool loadAll = false) {
        const T* asset = std::get_if<T>(&getAssetBundle(bundleName, assetPath, loadAll));
        return asset ? *asset : T();
    }
    const Asset& getAssetBundle(
        std::string_view bundleName, std::string_view assetPath, bool loadAll = false);
    SpritePtr getSpriteByAsset(std::string_view bundleName, std::string_view assetPath);

    // None for no texture.
    static SpritePtr TextureToSprite(TexturePtr texture);

    // --- closing bundles ---

    void UnloadAssetBundle(const std::string& fileName);
    void UnloadAllAssetBundle() { m_LoadedAssetBundle.clear(); }

    // Between start and end, the bundles that are opened are noted; ClearAssetBundle closes all of them.
    void startReserveUnloadAsset() { m_bOnReserveUnloadAsset = true; }
    void endReserveUnloadAsset() { m_bOnReserveUnloadAsset = false; }
    void ClearAssetBundle();

    // --- composed textures ---

    void addTextureCache(const std::string& cacheId, TexturePtr texture);
    TexturePtr getCacheTexture(std::string_view cacheId) const;
    void ResetTextureCache() { m_TextureCache.clear(); }

    engine::Ref<COffScreenBuffer> OffScreenBuffer;

    // What ships with the client: badges by element and weapon (or way of moving), by rarity, and the
    // currencies.
    SpritePtr VoidElementSprite;
    std::vector<SpritePtr> ElementSprite, MoveTypeSprite, RaritySprite, CommonItemSprite,
        CommonItemMiniSprite;
    std::vector<std::string> DefaultEquipSprite; // the equipment whose icon stands for each type

    // --- operations that nothing in the game calls yet ---

    TexturePtr getCutinSerif1Effect(Id id) {
        return texture({"images/selif1/%1", "images/SELIF1/%1.png", "asset/images/SELIF1/%1"}, id);
    }
    TexturePtr getCutinSerif2Effect(Id id) {
        return texture({"images/selif2/%1", "images/SELIF2/%1.png", "asset/images/SELIF2/%1"}, id);
    }
    SpritePtr getQuestIconSprite(Id id) { return sprite({"images/quest_icon/%1", PNG, NONE}, id); }
    SpritePtr getQuestMiddleSprite(Id id) { return sprite({"images/quest/middle/%1"}, id); }
    SpritePtr getShopItemSprite(Id itemName, Id partsName) {
        return sprite({"images/shop/item/%1", INSIDE, "asset/images/gacshopha/%1"}, itemName, partsName);
    }
    SpritePtr getScenarioStillToAlbum(Id) { return nullptr; }
    SpritePtr getPresentIcon(int type, Id id);
    // A skill's name over the one who uses it.
    TexturePtr getCutinTexture(Id resourceId, Id skillId, bool isSpecial);
    // Writes one sprite of an atlas into a texture, or blends it over what is there.
    static void ApplyAtlasSpriteToTexture(
        engine::Texture& target, const engine::SpriteAtlas& atlas, Id spriteName, bool blend);
    engine::Template getGachaNodeTemplate(Id gachaId);
    engine::Template getBannerNodeTemplate(Id bannerId);
    engine::Object* getBattleCharaObject(Id characterId, Id equipId);
    engine::Template getTemplateByAsset(std::string_view bundleName, std::string_view assetPath);
    // These read the bundle in the background, and take the name of the installed file itself. The second does not
    // call back when there is no such picture.
    engine::Routine getAssetBundleAsync(engine::Callback<void(const Asset&)> callback, std::string fileName,
        std::string assetPath, bool loadAll = false);
    engine::Routine getSpriteByAssetAsync(
        engine::Callback<void(SpritePtr)> callback, std::string fileName, std::string assetPath);
    void DeleteTextureCache(const std::string& cacheId) { m_TextureCache.erase(cacheId); }

    void created() override;

    REFLECT(CResource, OffScreenBuffer, VoidElementSprite, ElementSprite, MoveTypeSprite, RaritySprite,
        CommonItemSprite, CommonItemMiniSprite, DefaultEquipSprite)

private:
    static constexpr std::string_view PNG = AssetPlace::PNG, INSIDE = AssetPlace::INSIDE,
                                      NONE = AssetPlace::NONE;
    static constexpr AssetPlace SPECIAL_SKILL_NAME{"images/special_skill_name/%1",
        "images/SPECIAL_SKILL_NAME/%1.png", "asset/images/SPECIAL_SKILL_NAME/%1"};
    static constexpr AssetPlace ATTACK_SKILL_NAME{"images/attack_skill_name/%1",
        "images/ATTACK_SKILL_NAME/%1.png", "asset/images/ATTACK_SKILL_NAME/%1"};

    static constexpr int CHARACTER_IAMGE_SIZE = 1024;

    SpritePtr sprite(const AssetPlace& place, Id first, Id second = "");
    TexturePtr texture(const AssetPlace& place, Id first, Id second = "");
    engine::Template templateAt(const AssetPlace& place, Id first, Id second = "");

    static std::string_view name(ICON_SIZE size) { return size == min ? "min" : "normal"; }
    static std::string installedName(std::string_view bundleName);
    static TexturePtr builtInTexture(const std::string& path);
    static engine::SpriteAtlasPtr builtInAtlas(const std::string& path);
    static SpritePtr at(const std::vector<SpritePtr>& table, int index) {
        return index >= 0 && index < int(table.size()) ? table[size_t(index)] : nullptr;
    }
    std::vector<SpritePtr> helpPages(const std::vector<std::string>& names);

    enum T {
        CHARA_ICON_TEXTURE_SIZE = 1024,
        CHARA_ICON_SIZE = 116,
        CHARA_ICON_GRID = 8,     // cells in a row
        CHARA_ICON_GRID_DIV = 2, // rows of protected cells; the others float
        ICON_TYPE_PROTECT = 11,
        ICON_TYPE_FLOAT = 12
    };
    int findCharaIconIndex(T type) const; // the first free cell; -1: none
    SpritePtr get_chara_icon(T type, int index, Id resourceId);
    void deleteCharaIconCache(T type, Id resourceId);

    struct IconRequest {
        std::string key;
        engine::Ref<engine::Image> image;
        onSprite callback;
    };
    void forgetIconRequest(const engine::Image* image);
    engine::Routine loadCharaIcon(std::string resourceId, std::string key);

    TexturePtr m_charaIconTexture;
    std::array<std::string, CHARA_ICON_GRID * CHARA_ICON_GRID> m_CharaIconIndex; // whose icon each cell holds
    std::map<std::string, SpritePtr, std::less<>> m_CharaIconCache;
    std::vector<IconRequest> m_iconRequests; // under way

    std::map<std::string, OpenBundle> m_LoadedAssetBundle; // by installed file
    std::map<std::string, TexturePtr, std::less<>> m_TextureCache;
    std::vector<std::string> m_listReserveUnloadAsset;
    bool m_bOnReserveUnloadAsset = false;
};
