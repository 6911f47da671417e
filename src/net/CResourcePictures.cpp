// What the locator finds by id: pictures, badges, figures and effects.
#include "data/Battle.h"
#include "data/CData.h"
#include "data/Skill.h"
#include "data/Unit.h"
#include "engine/draw/Texture.h"
#include "engine/file/Resources.h"
#include "net/CResource.h"
#include "shell/character/CCharaSDObject.h"

using engine::SpritePtr;
using engine::Template;
using engine::TexturePtr;

namespace {

// A missing file gives an empty template, not an error.
Template builtInTemplate(const std::string& path) {
    const std::string file = path + ".json";
    return engine::Resources::find(file) ? Template::fromFile(file) : Template();
}

} // namespace

TexturePtr CResource::builtInTexture(const std::string& path) {
    const auto file = engine::Resources::find(path);
    return file ? engine::Texture::fromFile(file->string()) : nullptr;
}

engine::SpriteAtlasPtr CResource::builtInAtlas(const std::string& path) {
    engine::SpriteAtlasPtr atlas;
    // Without the text the atlas stays null. Its pictures are looked up through builtInTexture, so
    // they come from the built-in files too.
    if (const auto text = engine::Resources::text(path + ".json"))
        engine::guarded(path, [&] { atlas = engine::SpriteAtlas::read(*text, builtInTexture); });
    return atlas;
}

// The built-in file is used only when the game runs without a server and the place names one. In
// all other cases the bundle is asked, even without a server.
TexturePtr CResource::texture(const AssetPlace& place, Id first, Id second) {
    if (!CData::USE_SERVER && !place.builtIn.empty()) return builtInTexture(place.builtInPath(first, second));
    return getAssetBundle<TexturePtr>(place.bundleName(first, second), place.assetPath(first, second));
}

SpritePtr CResource::sprite(const AssetPlace& place, Id first, Id second) {
    return TextureToSprite(texture(place, first, second));
}

// Chooses between built-in file and bundle by the same condition as texture(); the two have to
// stay in step.
Template CResource::templateAt(const AssetPlace& place, Id first, Id second) {
    if (!CData::USE_SERVER && !place.builtIn.empty())
        return builtInTemplate(place.builtInPath(first, second));
    return getAssetBundle<Template>(place.bundleName(first, second), place.assetPath(first, second));
}

// --- pictures ---

SpritePtr CResource::getHomeBannerSprite(Id id) {
    // Without a server there is no banner to look for, so callers have to expect null.
    return CData::USE_SERVER ? sprite({"images/home/banner/%1", "%b/%1.png"}, id) : nullptr;
}

std::vector<SpritePtr> CResource::helpPages(const std::vector<std::string>& names) {
    std::vector<SpritePtr> pages;
    // Pages that are not found are left out. The order stays, but the result may be shorter than
    // the list of names, so an index into one does not fit the other.
    for (const std::string& name : names)
        if (SpritePtr page = sprite({"images/tutorial/help/%1", PNG, NONE}, name))
            pages.push_back(std::move(page));
    return pages;
}

std::vector<SpritePtr> CResource::GetFunctionalTutorialSprites(FUNCTIONAL_TUTORIAL_FLAG feature) {
    return helpPages(CData::I()->GetFunctionalTutorialImageNames(feature));
}

std::vector<SpritePtr> CResource::GetEventTutorialSprites(Id eventId, EVENT_TUTORIAL_POS place) {
    return helpPages(CData::I()->GetEventTutorialImageNames(eventId, place));
}

SpritePtr CResource::getProfileIcon(Id id) {
    // The order decides when an id fits both: the unit's icon goes before the item's. The dammy
    // icon comes last, when neither is found.
    if (SpritePtr unit = getCharaIconSprite(id)) return unit;
    if (SpritePtr item = getItemIcon(id, normal)) return item;
    return getCharaIconDammySprite();
}

SpritePtr CResource::getEquipIconSpriteDefault(EQUIP_TYPE type, ICON_SIZE size) {
    // The types count from 1 and the table from 0: type 1 takes entry 0. Type 0 and types past the
    // end of the table give null.
    const int index = int(type) - 1;
    if (index < 0 || index >= int(DefaultEquipSprite.size())) return nullptr;
    return getEquipIconSprite(DefaultEquipSprite[size_t(index)], size);
}

// The id matters for items, equipment and units; the currencies have fixed icons. The size has no
// effect on units.
SpritePtr CResource::getItemIcon(Id id, ITEM_TYPE type, ICON_SIZE size) {
    const bool isMini = size == min;
    switch (type) {
    case ITEM_TYPE::STONE:
    // Paid and other stones look the same to the player.
    case ITEM_TYPE::PAID_STONE: return isMini ? getGemMiniIcon() : getGemIcon();
    case ITEM_TYPE::MONEY: return isMini ? getManaMiniIcon() : getManaIcon();
    case ITEM_TYPE::OD: return isMini ? getOdMiniIcon() : getOdIcon();
    case ITEM_TYPE::ITEM: return getItemIcon(id, size);
    case ITEM_TYPE::EQUIPMENT: return getEquipIconSprite(id, size);
    case ITEM_TYPE::UNIT: return getCharaIconSprite(id);
    // These two have no picture and end at the null below.
    case ITEM_TYPE::REAL_MONEY:
    case ITEM_TYPE::NONE: break;
    }
    return nullptr;
}

SpritePtr CResource::getReceivedIcon(Id id, ITEM_TYPE type) {
    // Unit icons are found by resource id, while the id that comes in is a character's. A unit
    // without data is tried with the id as it stands.
    const CTCharacter* const unit = type == ITEM_TYPE::UNIT ? CData::I()->getCharacterData(id) : nullptr;
    return getItemIcon(unit ? Id(unit->resourceId) : id, type, normal);
}

SpritePtr CResource::getSkillIcon(const CTSkillData* skill, ICON_SIZE size) {
    return skill ? getSkillIconSprite(skill->resourceId, size) : nullptr;
}

SpritePtr CResource::getRewardSprite(const CTReward* reward) {
    if (!reward) return nullptr;
    // A unit's reward carries the id of its icon in a field of its own; for the other types the
    // parameter is the id.
    return getItemIcon(
        reward->type == ITEM_TYPE::UNIT ? reward->iconId : reward->param, reward->type, normal);
}

// An id without reward data may pass null on, which the overload above answers with null.
SpritePtr CResource::getRewardSprite(Id rewardId) {
    return getRewardSprite(CData::I()->getRewardData(rewardId));
}

// Here the type is a plain number with its own meaning, not an ITEM_TYPE. Types 1, 2 and 6 stand
// for fixed items and ignore the id, 3 and 5 show the item with that id, and 4 a piece of
// equipment.
SpritePtr CResource::getPresentIcon(int type, Id id) {
    const auto item = [this](Id itemId) { return sprite({"images/item_icon/normal/%1"}, itemId); };
    switch (type) {
    case 1: return item("10000");
    case 2: return item("20000");
    case 3:
    case 5: return item(id);
    case 4: return getEquipIconSprite(id, normal);
    case 6: return item("30000");
    default: return nullptr;
    }
}

// --- figures and effects ---

Template CResource::getAnimationObject(Id bundle, Id asset) {
    return templateAt(
        {"spriteplay/%1", "%b/%2_Control.json", "asset/SpritePlay/%1/%2_Control"}, bundle, asset);
}

Template CResource::getInBuildAnimationObject(Id bundle, Id asset) {
    // Goes straight to the built-in files, whether or not there is a server. bundleName() serves
    // just to fill the ids into the path.
    return builtInTemplate(AssetPlace{"templates/SpritePlay/%1/%2_Control"}.bundleName(bundle, asset));
}

Template CResource::getMapObjectAnimation(Id id) {
    // The id is both the last folder and the file name: 0_0 leads to chara/battle/0_0 and there to
    // 0_0_Control.
    return getAnimationObject("chara/battle/" + std::string(id), id);
}

Template CResource::getMidmapEffect(Id id) {
    // Built like the figures above, so an effect's folder and its control file must share the id.
    return getAnimationObject("effect/worldmap/" + std::string(id), id);
}

Template CResource::getMapBGAnimation(Id id) {
    // Background and front differ in their folder alone; a change to the form of one path most
    // likely concerns the other.
    return templateAt(
        {"spriteplay/effect/battle/battle_bg/%1", "SpritePlay/effect/battle/battle_bg/%1/%1_Control.json",
            "asset/SpritePlay/effect/battle/battle_bg/%1/%1_Control"},
        id);
}

Template CResource::getMapFrontAnimation(Id id) {
    return templateAt({"spriteplay/effect/battle/battle_front/%1",
                          "SpritePlay/effect/battle/battle_front/%1/%1_Control.json",
                          "asset/SpritePlay/effect/battle/battle_front/%1/%1_Control"},
        id);
}

Template CResource::getGachaNodeTemplate(Id gachaId) {
    // The file has the same name for each gacha, so the id picks the bundle and nothing else.
    return templateAt({"images/gacha/%1", "%b/GachaNode.json", "asset/%b/GachaNode"}, gachaId);
}

Template CResource::getBannerNodeTemplate(Id bannerId) {
    // As with the banner's picture, the answer without a server is an empty template.
    return CData::USE_SERVER ? templateAt({"images/home/banner/%1", "%b/%1.json"}, bannerId) : Template();
}

TexturePtr CResource::GetGachaMainTexture() {
    // Part of the game itself, so no bundle is asked even when there is a server.
    return builtInTexture("templates/SpritePlay/effect/home/gacha/Texture/gacha");
}

TexturePtr CResource::GetScratchMainTexture() {
    // The paths have no %1 to fill, hence the empty id.
    return texture({"spriteplay/effect/scratch_get", "%b/Texture/scratch_get.png",
                       "spritePlay/effect/scratch_get/Texture/scratch_get"},
        "");
}

TexturePtr CResource::GetLoginBonusTexture(Id loginBonusId) {
    // The id names both the bundle and the picture in it.
    return texture({"spriteplay/effect/login_bonus/%1", "%b/Texture/%1.png",
                       "spritePlay/effect/login_bonus/%1/Texture/%1"},
        loginBonusId);
}

// Gives the two names in the form that getAnimationObject() takes. For id 7 and a type of value 2
// they are effect/login_bonus/7 and 7_login_next.
std::pair<std::string, std::string> CResource::getLoginBonusBundleName(
    Id loginBonusId, LOGIN_BONUS_EFFECT_TYPE type) {
    // The type is the index, so the endings must keep the order of the enum's values, and a new
    // type needs its ending here.
    static constexpr const char* endings[] = {
        "", "_login_today", "_login_next", "_LoginBonus_Stamp", "_login_bg"};
    const std::string id(loginBonusId);
    // A type outside the range gets an empty asset name instead of reading past the table; the
    // bundle is still named.
    return {"effect/login_bonus/" + id, type >= MAIN && type <= BG ? id + endings[type] : ""};
}

engine::Object* CResource::getMapCharaObject(MOVE_TYPE move, EQUIP_TYPE weapon, Id resourceId, Id equipId) {
    // Figures are shared by all units with the same movement and weapon: move 0 and weapon 1 give
    // 0_1. What sets a unit apart is added by setCharacterData() below.
    const std::string key = std::to_string(int(move)) + "_" + std::to_string(int(weapon));
    engine::Object* const figure = getAnimationObject("chara/battle/" + key, key).make();
    // The built-in figure stands in when the wanted one cannot be made. It is returned as it is,
    // without the unit's look.
    if (!figure) return getInBuildAnimationObject("chara/battle/0_0", "0_0").make();
    auto* look = figure->get<CCharaSDObject>();
    // A template may bring the component along; a second one is not added then.
    if (!look) look = &figure->add<CCharaSDObject>();
    look->setCharacterData(std::string(resourceId), std::string(equipId), weapon);
    return figure;
}

engine::Object* CResource::getBattleCharaObject(Id characterId, Id equipId) {
    // For an unknown character a walking figure with a sword still appears. It gets fixed ids, and
    // the caller's equipment is not used.
    const CTCharacter* unit = CData::I()->getCharacterData(characterId);
    return unit ? getMapCharaObject(unit->move, unit->weapon, unit->resourceId, equipId)
                : getMapCharaObject(MOVE_TYPE::WALK, EQUIP_TYPE::SWORD, "13000010", "1");
}
