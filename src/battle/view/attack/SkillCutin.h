// The character and the skill's name that sweep over a close-up.
#pragma once

#include "data/Enums.h"
#include "engine/animation/AnimationPlayer.h"

#include <string>

class SkillCutin : public engine::Component {
public:
    // `name`: "normal", or "ougi" for a mystery, which has the colours of the element.
    void cutinStart(const std::string& name, const std::string& resourceId, const std::string& skillId,
        Element element, bool leftToRight);

    engine::Ref<engine::AnimationPlayer> cutin;

    void created() override;
    REFLECT(SkillCutin, cutin)
};
