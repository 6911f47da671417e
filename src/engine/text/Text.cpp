/*
 * Sets a text into its object's rectangle, at its font size or at one searched for between two
 * limits.
 */
#include "engine/text/Text.h"

#include "engine/text/Typesetter.h"

namespace engine {

Layout Text::arrange() const {
    Typesetter setter(*this);
    const Rect area = object().rect();
    const float size =
        bestFit ? float(setter.largestFit(minSize, maxSize, {area.w, area.h}, wraps)) : fontSize.get();
    // The search leaves the lines of its last trial, so they are broken anew here.
    return setter.set(size, area, wraps, align);
}

float Text::preferredWidth() const {
    return Typesetter(*this).measure(fontSize, Typesetter::unlimited).x;
}

} // namespace engine
