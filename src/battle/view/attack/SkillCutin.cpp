/*
 * Dresses one prepared animation with the pictures of a character and a skill, and plays the clip
 * that fits the kind of skill and the side. The textures are exchanged before the clip starts, so
 * it shows the new ones from its first picture.
 */
#include "battle/view/attack/SkillCutin.h"

#include "net/CResource.h"

using engine::SpritePtr;

namespace {
enum Picture { BODY = 1, FACE, SKILL_NAME }; // the animation's textures
}

void SkillCutin::created() {
    object().setScale({1.3f, 1.3f, 1});
    object().setPosition({0, 0, -90}); // in front of the close-up
}

void SkillCutin::cutinStart(const std::string& name, const std::string& resourceId,
    const std::string& skillId, Element element, bool leftToRight) {
    const auto show = [this](Picture picture, const SpritePtr& sprite) {
        // A picture that is not found leaves the texture that is already in the animation.
        if (sprite) cutin->setTexture(picture, sprite->texture);
    };
    CResource& pictures = *CResource::I();
    if (const auto atlas = pictures.getCharacterSpriteAtlas(resourceId)) {
        show(BODY, atlas->find(CResource::BODY_SPRITE));
        // A character with a single face has it in the body's picture.
        if (atlas->find(CResource::faceSprite(CHARA_FACE::FAN)))
            show(FACE,
                atlas->find(CResource::faceSprite(name == "ougi" ? CHARA_FACE::ANGRY : CHARA_FACE::NORMAL)));
    }
    const std::string side = leftToRight ? "chara" : "enemy";
    const auto play = [this](const std::string& animation) {
        cutin->play(animation, 1, then([this] { cutin->stop(); })); // its last picture would stay
    };
    if (name == "normal") {
        show(SKILL_NAME, pictures.getAttackSkillNameSprite(skillId));
        play("cutin_normal_" + side);
    }
    if (name == "ougi") {
        show(SKILL_NAME, pictures.getSpecialSkillNameSprite(skillId));
        // An enemy with element number 3 plays "cutin_skill_enemy3". A name other than the two
        // handled here plays nothing.
        play("cutin_skill_" + side + std::to_string(int(element)));
    }
}
