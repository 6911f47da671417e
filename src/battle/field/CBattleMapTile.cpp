/*
 * Turns the state of a tile into three sprites: the colour, the select marker and the arrow piece.
 * The two private functions map states to pictures, and a null sprite stands for nothing to show.
 */
#include "battle/field/CBattleMapTile.h"

void CBattleMapTile::TileColorUpdate() {
    hideSelectTile();
    BaseTile->sprite = baseSprite(shownFlag());
}

// Mystery ranges for attack and support share the pictures of the plain ones; flags without a case
// clear the colour.
engine::SpritePtr CBattleMapTile::baseSprite(SHOW_TILE flag) const {
    switch (flag) {
    case USER_UNIT_FIRST: return spriteBaseFirstPosition;
    case SUPPORT:
    case MYSTERY_RANGE_SUPPORT: return spriteBaseSupport;
    case ATTACK:
    case MYSTERY_RANGE_ATTACK: return spriteBaseAttack;
    case MYSTERY_RANGE: return spriteBaseMystery;
    case MOVE: return spriteBaseMove;
    default: return nullptr;
    }
}

void CBattleMapTile::showSelectTile(SELECT_TYPE type) {
    SelectTile->sprite = selectSprite(type);
}

engine::SpritePtr CBattleMapTile::selectSprite(SELECT_TYPE type) const {
    switch (type) {
    case SELECT_TYPE::NONE: return nullptr;
    case SELECT_TYPE::CONTROLL_TARGET: return spriteCursorMove;
    case SELECT_TYPE::ATTACK_TARGET: return spriteCursorAttack;
    case SELECT_TYPE::SUPPORT_TARGET: return spriteCursorSupport;
    case SELECT_TYPE::USER_UNIT:
    case SELECT_TYPE::CHANGE_UNIT:
    case SELECT_TYPE::CHANGE_TARGET: return spriteCursorFirstPosition;
    }
    return nullptr;
}

void CBattleMapTile::hideSelectTile() {
    SelectTile->sprite = nullptr;
}

void CBattleMapTile::setArrowTile(int piece) {
    // Pieces count from 1, so piece 3 takes spriteArrows[2]; 0 or a number past the end clears the
    // arrow.
    arrowTile->sprite =
        piece >= 1 && piece <= int(spriteArrows.size()) ? spriteArrows[size_t(piece - 1)] : nullptr;
}
