/*
 * Builds a transform from position, angles and scale, and takes a point back through the x and y
 * part of a matrix.
 */
#include "engine/Math.h"

namespace engine {

Matrix Matrix::placed(Vec3 position, Vec3 euler, Vec3 scale) {
    if (euler == Vec3{}) return {{scale.x, 0, 0}, {0, scale.y, 0}, {0, 0, scale.z}, position};
    constexpr float radians = 3.14159265f / 180;
    const float sx = std::sin(euler.x * radians), cx = std::cos(euler.x * radians);
    const float sy = std::sin(euler.y * radians), cy = std::cos(euler.y * radians);
    const float sz = std::sin(euler.z * radians), cz = std::cos(euler.z * radians);
    return {Vec3{cy * cz + sy * sx * sz, cx * sz, -sy * cz + cy * sx * sz} * scale.x,
        Vec3{-cy * sz + sy * sx * cz, cx * cz, sy * sz + cy * sx * cz} * scale.y,
        Vec3{sy * cx, -sx, cy * cx} * scale.z, position};
}

Vec2 Matrix::unproject(Vec2 p) const {
    const float determinant = x.x * y.y - x.y * y.x;
    // The plane is seen edge on, so no single point fits. Otherwise, with scale 2 and offset (10,
    // 0), p = (14, 6) gives (2, 3).
    if (determinant == 0) return {};
    const Vec2 d = p - t.xy();
    return {(d.x * y.y - d.y * y.x) / determinant, (x.x * d.y - x.y * d.x) / determinant};
}

} // namespace engine
