// Dresses the small figure on the battle map as its unit, and has it stand there.
#pragma once

#include "data/Enums.h"
#include "engine/animation/AnimationPlayer.h"

class CCharaSDObject : public engine::Component {
public:
    // Once; it shows from the next frame on.
    void setCharacterData(std::string resourceId, std::string equipId, EQUIP_TYPE equipType);

    void frame() override;

    REFLECT(CCharaSDObject)

private:
    void dress();

    std::string m_resourceId, m_equipId;
    EQUIP_TYPE m_equipType = EQUIP_TYPE::SWORD;
    engine::Ref<engine::AnimationPlayer> root; // none until it is dressed
    bool playInitAnim = false;
};
