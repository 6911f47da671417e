// A text in the world, around its object's place. A letter is fontSize × characterSize ÷ 10 units high.
#pragma once

#include "engine/text/Lettering.h"

namespace engine {

class TextMesh : public Lettering {
public:
    Watched<float> characterSize{changes_, 0.1f};
    // Which point of the text stands at the object's place.
    Watched<Anchor> anchor{changes_, Anchor::MiddleCenter};
    // How its lines stand among themselves.
    enum class Alignment { Left, Center, Right };
    REFLECT_NESTED_ENUM(Alignment, Left, Center, Right)
    Watched<Alignment> alignment{changes_, Alignment::Left};

    bool contains(Vec2 point) const override;

    REFLECT(TextMesh, characterSize, anchor, alignment)

protected:
    Layout arrange() const override;
};

} // namespace engine
