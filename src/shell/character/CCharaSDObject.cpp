/*
 * Keeps the ids it is given and leaves the work to the next frame, which textures the animation
 * players among the children and then starts the waiting motion.
 */
#include "shell/character/CCharaSDObject.h"

#include "net/CResource.h"

void CCharaSDObject::setCharacterData(std::string resourceId, std::string equipId, EQUIP_TYPE equipType) {
    m_resourceId = std::move(resourceId);
    m_equipId = std::move(equipId);
    m_equipType = equipType;
}

void CCharaSDObject::frame() {
    if (!root && !m_resourceId.empty()) dress();
    // Tried again in each frame until play reports success.
    if (root && !playInitAnim) playInitAnim = root->play("01_wait");
}

void CCharaSDObject::dress() {
    for (engine::Object* child : object().children()) {
        auto* const player = child->get<engine::AnimationPlayer>();
        if (!player) continue;
        // With several players, the last one found is the one that plays.
        root = player;
        // Without a picture of its own, it keeps the one of the figure.
        if (const auto look = CResource::I()->getCharaSDTexture(m_resourceId, m_equipId, m_equipType))
            player->setTexture(0, look);
    }
}
