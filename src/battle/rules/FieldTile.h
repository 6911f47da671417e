// A tile as the rules see it: its ground, and flags for who stands there and what it is marked for.
//
// Ranges are worked out by these flags. They are never changed one by one: FieldColors clears all tiles and
// marks them anew. CBattleMapTile draws them.
#pragma once

#include "battle/rules/TilePos.h"
#include "data/Map.h"

#include <array>
#include <string>

class FieldTile {
public:
    enum SHOW_TILE {
        NONE,
        USER_UNIT_FIRST,
        SUPPORT,
        MYSTERY_RANGE_SUPPORT,
        MYSTERY_RANGE_ATTACK,
        MYSTERY_RANGE,
        ATTACK,
        KEEPOUT,
        FRIEND,          // a player's unit that may still act
        FRIEND_INACTIVE, // one that has acted
        ENEMY,
        OBJECT,    // in the way
        OBJECT_ON, // to be walked onto
        MOVE,
        TILE_NUM
    };
    enum class SELECT_TYPE {
        NONE,
        USER_UNIT,
        CONTROLL_TARGET,
        ATTACK_TARGET,
        SUPPORT_TARGET,
        CHANGE_UNIT,
        CHANGE_TARGET
    };

    int x = 0, y = 0;
    std::string unitId;   // the cardId of the unit that was marked last
    std::string objectId; // the id of the map object that was marked last
    const CActiveMapData::CSingleMapData::CMapTileData* data = nullptr;

    FieldTile() = default;
    virtual ~FieldTile() = default;

    TilePos pos() const { return {x, y}; }

    // --- marking; each has the tile redrawn, which hides the select marker ---

    void showMoveColor() { turnOn(MOVE); }
    void showAttackColor() { turnOn(ATTACK); }
    void showSupportColor() { turnOn(SUPPORT); }
    void showMysteryRangeColor() { turnOn(MYSTERY_RANGE); }
    void showMysteryAttackColor() { turnOn(MYSTERY_RANGE_ATTACK); }
    void showMysterySupportColor() { turnOn(MYSTERY_RANGE_SUPPORT); }
    void showUserUnitFirstColor() { turnOn(USER_UNIT_FIRST); }
    void showKeepoutColor() { turnOn(KEEPOUT); }
    void showEnemyColor(const std::string& id);
    void showFriendColor(const std::string& id, bool active);
    void showObjectColor(const std::string& id);
    void showObjectOnColor(const std::string& id);
    void setUnitId(std::string id) { unitId = std::move(id); }

    // Nothing is marked any more, and no marker shown.
    void hide();

    // --- asking ---

    bool isOn(SHOW_TILE flag) const { return onoff[flag]; }
    bool isEnableMove() const { return onoff[MOVE]; }
    bool isEnableAttack() const { return onoff[ATTACK]; }
    bool isSupport() const { return onoff[SUPPORT]; }
    bool isInMysteryRange() const { return onoff[MYSTERY_RANGE]; }
    bool isEnableMysteryAttack() const { return onoff[MYSTERY_RANGE_ATTACK]; }
    bool isEnableMysterySupport() const { return onoff[MYSTERY_RANGE_SUPPORT]; }
    bool isKeepout() const { return onoff[KEEPOUT]; }
    bool isInFriendUnit() const { return onoff[FRIEND] || onoff[FRIEND_INACTIVE]; }
    bool isInEnemyUnit() const { return onoff[ENEMY]; }
    bool isInObjectUnit() const { return onoff[OBJECT]; }
    bool isInObjectOnUnit() const { return onoff[OBJECT_ON]; }
    bool isInOtherUnit() const { return isInEnemyUnit() || isInFriendUnit() || isInObjectUnit(); }

    // The flag whose colour is shown when several are on: the first in the order of SHOW_TILE. But where the
    // unit could both walk and strike, the tile shows that it could walk; and nothing when an ally stands
    // there that may still act.
    SHOW_TILE shownFlag() const;

    // --- pictures: nothing without a screen ---

    virtual void TileColorUpdate() {}
    virtual void showSelectTile(SELECT_TYPE) {}
    virtual void hideSelectTile() {}
    // A piece of the move arrow, from 1; 0 for none.
    virtual void setArrowTile(int /*piece*/) {}

protected:
    std::array<bool, TILE_NUM> onoff{};

private:
    void turnOn(SHOW_TILE flag);
};
