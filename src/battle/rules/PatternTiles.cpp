/*
 * Moves each point of the skill's area to the target, for NEAR after turning it.
 */
#include "battle/rules/PatternTiles.h"

std::vector<TilePos> patternTiles(const CTSkillData& skill, TilePos target, TilePos user) {
    const TilePos way = target - user;
    std::vector<TilePos> tiles;
    for (const CTRadiusPoint& point : skill.radius) {
        TilePos offset = tilePos(point);
        if (skill.radiusType == RADIUS_TYPE::NEAR) {
            // Way (1, 0) turns point (1, 2) into (2, -1). A zero way would put every point on the
            // target, so range 0 shifts them by one in y instead.
            if (way == TilePos{} && skill.range == 0)
                offset.y += 1;
            else
                offset = {point.x * way.y + point.y * way.x, point.y * way.y - point.x * way.x};
        }
        tiles.push_back(target + offset);
    }
    return tiles;
}
