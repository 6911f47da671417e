#include "engine/text/TextMesh.h"

#include "engine/text/Typesetter.h"

namespace engine {

Layout TextMesh::arrange() const {
    const float units = fontSize * characterSize / 10;
    return Typesetter(*this).set(units, {}, false, anchor, float(int(alignment.get())) / 2);
}

bool TextMesh::contains(Vec2 point) const {
    const Vec2 size = layout().size;
    const int place = int(anchor.get());
    return Rect{-size.x * float(place % 3) / 2, -size.y * (1 - float(place / 3) / 2), size.x, size.y}
        .contains(point);
}

} // namespace engine
