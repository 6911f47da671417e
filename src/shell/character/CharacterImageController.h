// A unit's standing picture: its body, and over it a face that can change. Its object has the children "body"
// and "face"; the template character/standing is one for canvases.
#pragma once

#include "data/Enums.h"
#include "engine/draw/Drawable.h"
#include "engine/draw/Sprite.h"

class CharacterImageController : public engine::Component {
public:
    // A unit without pictures shows nothing.
    void setResource(std::string resourceId, CHARA_FACE face);
    void UpdateResource(); // after a change of the fields

    // Nothing happens before there is a unit.
    void ChangeFace(CHARA_FACE face);

    // The position that brings the middle of the unit, rarely that of its picture, to the parent's origin.
    // The origin itself for a unit that the tables don't know.
    static engine::Vec3 centred(std::string_view resourceId);

    // Tints it; other units and faces keep the colour.
    void setColor(engine::Color color);

    enum SPR_TYPE { SPRITE_RENDERER, CANVAS };
    REFLECT_NESTED_ENUM(SPR_TYPE, SPRITE_RENDERER, CANVAS)
    SPR_TYPE SprType = SPRITE_RENDERER; // what the two children draw with
    std::string ResourceId;
    CHARA_FACE Face = CHARA_FACE::NONE;

    REFLECT(CharacterImageController, SprType, ResourceId, Face, UpdateResource, ChangeFace)

private:
    void show(engine::Object& part, const engine::SpritePtr& sprite);

    engine::SpriteAtlasPtr spriteAtlas;
};
