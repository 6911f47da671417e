/*
 * Sets a text around a point, at a hundredth of its font size and without wrapping.
 */
#include "engine/text/TextMesh.h"

#include "engine/text/Typesetter.h"

namespace engine {

Layout TextMesh::arrange() const {
    return Typesetter(*this).set(fontSize / 100, {}, false, anchor);
}

} // namespace engine
