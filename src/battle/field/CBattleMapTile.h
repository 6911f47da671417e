// What is drawn of a tile: its colour, its marker and its piece of the move arrow.
#pragma once

#include "battle/rules/FieldTile.h"
#include "engine/draw/SpriteRenderer.h"

class CBattleMapTile : public engine::Component, public FieldTile {
public:
    // Hides the select marker, too.
    void TileColorUpdate() override;
    void showSelectTile(SELECT_TYPE type) override;
    void hideSelectTile() override;
    void setArrowTile(int piece) override;

    engine::SpritePtr spriteBaseAttack, spriteBaseFirstPosition, spriteBaseGoal, spriteBaseMove,
        spriteBaseMystery, spriteBaseSupport;
    engine::SpritePtr spriteCursorAttack, spriteCursorFirstPosition, spriteCursorGoal, spriteCursorMove,
        spriteCursorMystery, spriteCursorSupport;
    std::vector<engine::SpritePtr> spriteArrows; // the pieces, from 1
    engine::Ref<engine::SpriteRenderer> arrowTile, SelectTile, BaseTile;

    REFLECT(CBattleMapTile, spriteBaseAttack, spriteBaseFirstPosition, spriteBaseGoal, spriteBaseMove,
        spriteBaseMystery, spriteBaseSupport, spriteCursorAttack, spriteCursorFirstPosition, spriteCursorGoal,
        spriteCursorMove, spriteCursorMystery, spriteCursorSupport, spriteArrows, arrowTile, SelectTile,
        BaseTile)

private:
    engine::SpritePtr baseSprite(SHOW_TILE flag) const;
    engine::SpritePtr selectSprite(SELECT_TYPE type) const;
};
