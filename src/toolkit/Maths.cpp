#include "toolkit/Maths.h"

namespace Vel {

// Seen from inside, the corners go once all the way round.
bool C::collisionPolygon(engine::Vec2 point, std::span<const engine::Vec2> pos) {
    float degrees = 0;
    for (std::size_t i = 0; i < pos.size(); ++i) {
        const engine::Vec2 a = pos[i] - point, b = pos[(i + 1) % pos.size()] - point;
        degrees += acos((a.x * b.x + a.y * b.y) / (a.length() * b.length())) * 180 / PI;
    }
    return round(degrees) == 360;
}

float C::EdgePointLength(engine::Vec2 edge1, engine::Vec2 edge2, engine::Vec2 point) {
    const engine::Vec2 v = edge2 - edge1, w = point - edge1;
    return abs((w.y * v.x - w.x * v.y) / (v.x * v.x + v.y * v.y));
}

} // namespace Vel
