/*
 * Each marking sets a flag, some with the id it stands for, and then calls TileColorUpdate, which
 * a derived tile can override; hide clears them all.
 */
#include "battle/rules/FieldTile.h"

#include <algorithm>

void FieldTile::turnOn(SHOW_TILE flag) {
    onoff[flag] = true;
    TileColorUpdate();
}

void FieldTile::showEnemyColor(const std::string& id) {
    unitId = id;
    turnOn(ENEMY);
}

void FieldTile::showFriendColor(const std::string& id, bool active) {
    unitId = id;
    turnOn(active ? FRIEND : FRIEND_INACTIVE);
}

void FieldTile::showObjectColor(const std::string& id) {
    objectId = id;
    turnOn(OBJECT);
}

void FieldTile::showObjectOnColor(const std::string& id) {
    objectId = id;
    onoff[OBJECT_ON] = true;
    // The flag counts at once for isInObjectOnUnit, but there is no redraw while FRIEND is on.
    if (!onoff[FRIEND]) TileColorUpdate();
}

void FieldTile::hide() {
    hideSelectTile();
    unitId.clear();
    objectId.clear();
    onoff.fill(false);
    TileColorUpdate();
}

FieldTile::SHOW_TILE FieldTile::shownFlag() const {
    // With ENEMY or FRIEND_INACTIVE on as well, the search below decides, and ATTACK comes before
    // both.
    if (onoff[MOVE] && onoff[ATTACK] && !onoff[SUPPORT]) {
        if (onoff[FRIEND]) return FRIEND;
        if (!onoff[FRIEND_INACTIVE] && !onoff[ENEMY]) return MOVE;
    }
    const auto lowest = std::ranges::find(onoff, true);
    return lowest == onoff.end() ? NONE : SHOW_TILE(lowest - onoff.begin());
}
