// Shows a unit's picture over the whole screen, until it is closed.
#pragma once

#include "engine/Component.h"

#include <string>

class CCharacterViewer : public engine::Component {
public:
    // Opens it; an unknown unit leaves it as it is.
    void SetCharacter(const std::string& characterId);
    void CloseSelf();

    engine::Ref<engine::Object> Character;

    REFLECT(CCharacterViewer, Character, CloseSelf)
};
