// The character and the skill's name that sweep over a close-up.
#pragma once

#include "data/Enums.h"
#include "engine/Component.h"

#include <string>

class SkillCutin : public engine::Component {
public:
    // `name`: "normal" or "ougi".
    void cutinStart(const std::string& name, const std::string& resourceId, const std::string& skillId,
        Element element, bool leftToRight);

    engine::Ref<engine::Object> cutin, body, face, bodyAdd, faceAdd, skillname;
    void start() override;
    REFLECT(SkillCutin, cutin, body, face, bodyAdd, faceAdd, skillname)
};
