/*
 * Draws a unit from two sprites of one atlas, which is looked up by unit and face. Setting the
 * unit fetches the atlas and then goes through the face change, which finds both sprites anew and
 * hands them to the two children. The atlas is kept, so a later face change looks only in that
 * one.
 */
#include "shell/character/CharacterImageController.h"

#include "data/CData.h"
#include "data/Unit.h"
#include "engine/Log.h"
#include "engine/draw/Image.h"
#include "engine/draw/SpriteRenderer.h"
#include "net/CResource.h"

namespace {

// A body and its face come together, or the face would lie on the body of the unit before.
engine::SpritePtr withPart(const engine::SpritePtr& part, const engine::SpritePtr& other) {
    if (!part || !other) return part;
    // A copy, because the atlas shares its sprites and the link to the other part must not stay on
    // them.
    auto whole = std::make_shared<engine::Sprite>(*part);
    whole->with = other->texture;
    return whole;
}

} // namespace

void CharacterImageController::setResource(std::string resourceId, CHARA_FACE face) {
    ResourceId = std::move(resourceId);
    Face = face;
    UpdateResource();
}

void CharacterImageController::UpdateResource() {
    spriteAtlas = CResource::I()->getCharacterSpriteAtlas(ResourceId, Face);
    if (!spriteAtlas) {
        for (const char* part : {"body", "face"}) object().find(part)->setActive(false);
        return;
    }
    object().find("body")->setActive(true);
    ChangeFace(Face);
}

void CharacterImageController::ChangeFace(CHARA_FACE face) {
    if (!spriteAtlas) return;
    Face = face;
    engine::log("ChangeFace:" + std::string(engine::enumName(face)));
    const auto body = spriteAtlas->find(CResource::BODY_SPRITE);
    const auto sprite = spriteAtlas->find(CResource::faceSprite(face));
    // The link goes both ways; if either sprite is missing, the other is shown without one.
    show(*object().find("body"), withPart(body, sprite));
    show(*object().find("face"), withPart(sprite, body));
    // A unit with a single face has it on its body.
    const bool hasFaces = bool(spriteAtlas->find(CResource::faceSprite(CHARA_FACE::FAN)));
    // FAN stands for all the extra faces: without it in the atlas the face child is off, whichever
    // face was asked for.
    object().find("face")->setActive(sprite && hasFaces);
}

engine::Vec3 CharacterImageController::centred(std::string_view resourceId) {
    const CTCharacterImage* const picture = CData::I()->getCharacterImageData(resourceId);
    // A centre of (12, -30) gives the position (-12, 30).
    return picture ? engine::Vec3{-float(picture->center_x), -float(picture->center_y)} : engine::Vec3{};
}

void CharacterImageController::show(engine::Object& part, const engine::SpritePtr& sprite) {
    if (SprType == CANVAS)
        part.get<engine::Image>()->sprite = sprite;
    else
        part.get<engine::SpriteRenderer>()->sprite = sprite;
}

void CharacterImageController::setColor(engine::Color color) {
    for (const char* part : {"body", "face"}) object().find(part)->get<engine::Drawable>()->color = color;
}
