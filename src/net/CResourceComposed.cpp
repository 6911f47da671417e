// What the locator puts together from several pictures.
#include "data/CData.h"
#include "data/Equip.h"
#include "engine/draw/Texture.h"
#include "net/CResource.h"

#include <algorithm>
#include <cmath>

using engine::Pixel;
using engine::Texture;
using engine::TexturePtr;

namespace {

// What a figure holds that has no known equipment.
std::string_view plainWeapon(EQUIP_TYPE type) {
    static constexpr std::string_view ids[] = {
        "1000000", "2000000", "3000000", "4000000", "5000000", "6000000", "7000000"};
    // The types count from 1, so 3 gives "3000000". Outside 1 to 7 the id is empty, and
    // getCharaSDTexture then returns none.
    const int index = int(type) - 1;
    return index >= 0 && index < 7 ? ids[index] : "";
}

// Blends colours that are not premultiplied, hence the division by the resulting alpha.
// Half-transparent white (alpha 128) over opaque black gives grey 128 with alpha 255; over a fully
// transparent pixel it stays white with alpha 128. Two transparent pixels leave early, as they
// would divide by zero.
Pixel over(Pixel above, Pixel below) {
    const float a = float(above.a) / 255, b = float(below.a) / 255 * (1 - a), whole = a + b;
    if (whole <= 0) return {};
    const auto mix = [&](int x, int y) { return uint8_t((float(x) * a + float(y) * b) / whole + 0.5f); };
    return {mix(above.r, below.r), mix(above.g, below.g), mix(above.b, below.b), uint8_t(whole * 255 + 0.5f)};
}

} // namespace

// --- standing pictures ---

engine::SpriteAtlasPtr CResource::getCharacterSpriteAtlas(Id resourceId, CHARA_FACE) {
    const std::string bundle = "images/character/" + std::string(resourceId);
    // An installed bundle goes before the atlas that ships with the client.
    if (const auto atlas = getAssetBundle<engine::SpriteAtlasPtr>(bundle, bundle + ".json")) return atlas;
    return builtInAtlas("asset/" + bundle);
}

TexturePtr CResource::getCharacterTexture(Id resourceId, CHARA_FACE face) {
    const std::string cacheId = "c_" + std::string(resourceId) + "_" + std::string(engine::enumName(face));
    if (const TexturePtr cached = getCacheTexture(cacheId)) return cached;
    const auto atlas = getCharacterSpriteAtlas(resourceId, face);
    if (!atlas) return nullptr;

    const TexturePtr picture = Texture::createTarget(CHARACTER_IAMGE_SIZE, CHARACTER_IAMGE_SIZE);
    // Ids that end in 1 get the body alone. The empty sprite in the place of the face is skipped
    // when the job is drawn.
    const bool hasFace = !resourceId.ends_with('1');
    // The job keeps its default size of 1024x1024, which has to match CHARACTER_IAMGE_SIZE. The
    // body comes first, so the face covers it.
    OffScreenBuffer->addOffsetCroutine({
        .sprites = {{atlas->find(BODY_SPRITE)}, {hasFace ? atlas->find(faceSprite(face)) : nullptr}},
        .texture = picture,
    });
    // Cached before its pixels exist: a second request in the meantime shares this texture and
    // queues no second job.
    addTextureCache(cacheId, picture);
    return picture;
}

engine::SpritePtr CResource::getCharacterSprite(Id resourceId, CHARA_FACE face) {
    return TextureToSprite(getCharacterTexture(resourceId, face));
}

// --- battles ---

TexturePtr CResource::getCharaSDTexture(Id resourceId, Id equipId, EQUIP_TYPE weapon) {
    // Replaced before the cache id is built, so all unknown equipment of one type shares a single
    // texture per figure.
    if (!CData::I()->getEquipData(equipId)) equipId = plainWeapon(weapon);
    if (equipId.empty()) return nullptr;
    const std::string cacheId = "sd_" + std::string(resourceId) + "_" + std::string(equipId);
    if (const TexturePtr cached = getCacheTexture(cacheId)) return cached;

    const TexturePtr body = texture({"images/chara_sd/%1"}, resourceId);
    if (!body) return nullptr;
    const TexturePtr held = texture({"images/equip_sd/%1"}, equipId);
    // The weapon ends at row 1020 whatever its height: one of 300 rows starts at 720. It may be
    // missing, hence the check before its height is read.
    const TexturePtr dressed = Texture::composed(
        body->width(), body->height(), {{body}, {held, 4, 1020 - (held ? held->height() : 0)}});
    addTextureCache(cacheId, dressed);
    return dressed;
}

TexturePtr CResource::getMapBGTexture(Id mapId) {
    const TexturePtr map =
        Texture::composed(2048, 2048, {{getMapChipTexture(mapId)}, {getMapEffectTexture(mapId), 0, 1024}});
    // The layers are needed for this one composition only. These names have to match the places in
    // getMapChipTexture and getMapEffectTexture, or the bundles stay open. The map itself is not
    // cached here, so another call composes it again.
    for (const char* layer : {"images/battle/map_tile/", "images/battle/map_effect/"})
        UnloadAssetBundle(installedName(layer + std::string(mapId)));
    return map;
}

TexturePtr CResource::getDamageNumber(Id digitSet, int digit) {
    if (digit < 0)
        return texture({"images/battle/damage_number", "%b/damage_null.png", "asset/%b/damage_null"}, "");
    return texture(
        {"images/battle/damage_number", "%b/%1_%2.png", "asset/%b/%1_%2"}, digitSet, std::to_string(digit));
}

TexturePtr CResource::getDamageNumberApplyed(Id effectName, Id digitSet, int number) {
    if (effectName.empty() || digitSet.empty()) return nullptr;
    const TexturePtr base = texture(
        {"spriteplay/effect/battle/%1", "%b/Texture/%2.png", "asset/SpritePlay/effect/battle/%1/Texture/%2"},
        effectName, digitSet);
    if (!base) return nullptr;

    std::vector<Texture::Piece> pieces{{base}};
    // At least five cells are filled, and more for longer numbers: 120 gives 0, 2, 1 and two empty
    // ones. Zero needs its own case, since no rest is left to show its single digit.
    for (int cell = 0, rest = number; cell < 5 || rest > 0; ++cell, rest /= 10) {
        const bool isDigit = rest > 0 || (number == 0 && cell == 0);
        // The place follows from the cell, so a missing picture leaves a gap and does not shift
        // the others. That relies on digits of equal width: at 40 pixels they start at 4, 44, 84.
        if (const TexturePtr digit = getDamageNumber(digitSet, isDigit ? rest % 10 : -1))
            pieces.push_back({digit, 4 + digit->width() * cell, base->height() - 4 - digit->height()});
    }
    return Texture::composed(base->width(), base->height(), pieces);
}

TexturePtr CResource::getCutinTexture(Id resourceId, Id skillId, bool isSpecial) {
    const std::string cacheId = "sk_" + std::string(resourceId);
    TexturePtr cutin = getCacheTexture(cacheId);
    if (!cutin) {
        TexturePtr ground =
            getAssetBundle<TexturePtr>("images/battle/skill_cutin", "images/battle/skill_cutin.png");
        if (!ground) ground = builtInTexture("asset/images/battle/skill_cutin");
        cutin = Texture::createTarget(1024, 2048);
        // getCharacterSprite runs before this job is queued, so a standing picture that is not
        // cached yet gets its own job ahead of this one. The size has to match the texture created
        // above.
        OffScreenBuffer->addOffsetCroutine({
            .sprites = {{TextureToSprite(ground)}, {getCharacterSprite(resourceId, CHARA_FACE::NORMAL)}},
            .offscreen = COffScreenBuffer::SIZE1024x2048,
            .texture = cutin,
        });
        addTextureCache(cacheId, cutin);
    }
    TexturePtr plate = isSpecial ? getSpecialSkillNameEffect(skillId) : nullptr;
    // A special skill without a plate of its own takes the one for attack skills.
    if (!plate) plate = getAttackSkillNameEffect(skillId);
    if (plate) cutin->write(0, cutin->height() - (isSpecial ? 1079 : 1024) - plate->height(), *plate);
    return cutin;
}

void CResource::ApplyAtlasSpriteToTexture(
    Texture& target, const engine::SpriteAtlas& atlas, Id spriteName, bool blend) {
    const engine::SpritePtr sprite = atlas.find(spriteName);
    if (!sprite || !sprite->texture) return;
    // An atlas may give fractional sizes; rounding up keeps the last partial column and row, so
    // 99.5 becomes 100.
    const int width = int(std::ceil(sprite->rect.w)), height = int(std::ceil(sprite->rect.h));
    std::vector<Pixel> block = sprite->texture->read(int(sprite->rect.x), int(sprite->rect.y), width, height);
    // The sprite is the upper layer and the target's pixels the lower one. Without blending, its
    // transparent pixels replace what was there.
    if (blend) std::ranges::transform(block, target.read(0, 0, width, height), block.begin(), over);
    target.write(0, 0, width, height, block);
}
