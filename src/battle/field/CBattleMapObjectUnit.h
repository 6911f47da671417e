// A thing on the map: in the way until it is destroyed, or to be walked onto.
#pragma once

#include "battle/field/CBattleUnitBase.h"

class CBattleMapObjectUnit : public CBattleUnitBase {
public:
    // The id must be that of a map object.
    void init(int index, const std::string& id, const std::string& tid, const std::string& rid,
        TilePos firstPos, engine::Vec2 tileSize) override;

    void UpdateStatus() override;
    void UpdateTileEffectStatus() override;
    void onSPRTap(engine::Vec2 position) override;

    REFLECT(CBattleMapObjectUnit)

protected:
    void deadAction() override; // gives what the object yields
};
