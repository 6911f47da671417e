// A text in the world, around its object's place. A letter is a hundredth of its font size high, in units.
#pragma once

#include "engine/text/Lettering.h"

namespace engine {

class TextMesh : public Lettering {
public:
    // Which point of the text stands at the object's place.
    Watched<Anchor> anchor{changes_, Anchor::MiddleCenter};

    REFLECT(TextMesh, anchor)

protected:
    Layout arrange() const override;
};

} // namespace engine
