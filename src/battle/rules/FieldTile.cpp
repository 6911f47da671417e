#include "battle/rules/FieldTile.h"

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
    if (!onoff[FRIEND]) TileColorUpdate();
}

void FieldTile::hide() {
    hideSelectTile();
    unitId.clear();
    objectId.clear();
    onoff.fill(false);
    TileColorUpdate();
}
