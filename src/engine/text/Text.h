// A text in the rectangle of an interface object.
#pragma once

#include "engine/text/Lettering.h"

namespace engine {

class Text : public Lettering {
public:
    Watched<Anchor> align{changes_, Anchor::MiddleCenter};
    // Breaks lines that are too long for the rectangle, by the Japanese rules; otherwise they stand out.
    Watched<bool> wraps{changes_, true};

    // The largest size from minSize to maxSize with which the text fits into the rectangle.
    Watched<bool> bestFit{changes_, false};
    Watched<int> minSize{changes_, 10};
    Watched<int> maxSize{changes_, 40};

    // What it needs in one line for each of its own breaks, at its font size.
    float preferredWidth() const;

    REFLECT(Text, align, wraps, bestFit, minSize, maxSize)

protected:
    Layout arrange() const override;
};

} // namespace engine
