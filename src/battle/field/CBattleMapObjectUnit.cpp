/*
 * Sets up a map object as a unit whose status comes from its own table instead of a character's.
 * init loads the table row that the status updates, the reward on death and the touch setting all
 * read later, so it must run before them. The usual display parts are hidden, and a tap selects
 * the object as an enemy.
 */
#include "battle/field/CBattleMapObjectUnit.h"

#include "battle/CBattleInnerManager.h"
#include "data/CData.h"
#include "engine/touch/BoxCollider.h"
#include "net/CResource.h"

void CBattleMapObjectUnit::init(int index, const std::string& id, const std::string& tid,
    const std::string& rid, TilePos firstPos, engine::Vec2 tileSize) {
    // Set first: placing the object on its tile needs these.
    mapObjectData = CData::I()->getMapObjectData(id);
    moveType = CData::I()->getMoveTypeData(mapObjectData->move);
    CBattleUnitBase::init(index, id, tid, rid, firstPos, tileSize);

    // After the base init, which stores the bare id here; object "12" becomes "o12".
    cardId = "o" + id;
    unitName = mapObjectData->name;
    level = 1;
    UpdateStatus();
    // Comes after UpdateStatus, so that the hit points start from the status just loaded.
    hp = maxhp();

    object().setName("Object" + id);
    if (engine::Object* const figure = CResource::I()->getMapObjectAnimation(rid).make(&object())) {
        figure->setPosition({0, 0, 0.1f});
        figure->setScale({0.01f, 0.01f, 0.01f});
        animationChild = figure;
    }
    // Parts are looked up by name, and those that the object lacks are skipped.
    for (const char* part : {"hp_base", "hp_bar", "hp", "element", "mysteryCount"})
        if (engine::Object* const shown = object().find(part)) shown->setActive(false);
    if (mapObjectData->action == CTMapObject::MAP_OBJECT_ACTION::RIDE) { // touches reach the tile below it
        interact = false;
        if (auto* const collider = object().get<engine::BoxCollider>()) collider->setEnabled(false);
    }
}

void CBattleMapObjectUnit::UpdateStatus() {
    baseStatus = Status(*mapObjectData);
}

void CBattleMapObjectUnit::UpdateTileEffectStatus() {
    tileStatus = Status(*mapObjectData, tileEffect);
}

void CBattleMapObjectUnit::deadAction() {
    using Reward = CTMapObject::MAP_OBJECT_REWARD;
    constexpr int CHIP_LAYER = 2, BROKEN_CHIP = 22;
    // The reward is given before the base class moves the object off the field and switches it
    // off.
    if (mapObjectData->reward_type == Reward::CHANGE_CHIP_BLOCK)
        manager().chengeChip(CHIP_LAYER, tilePosition, BROKEN_CHIP);
    if (mapObjectData->reward_type == Reward::ITEM) manager().setTresure();
    CBattleUnitBase::deadAction();
}

void CBattleMapObjectUnit::onSPRTap(engine::Vec2 position) {
    CBattleUnitBase::onSPRTap(position);
    manager().selection.SelectEnemyUnit(this);
}
