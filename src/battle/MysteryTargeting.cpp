/*
 * Each method is a single call of toCome(); no argument or member of the class is read or changed
 * here.
 */
#include "battle/MysteryTargeting.h"

#include "battle/rules/ToCome.h"

void MysteryTargeting::DoMystery(CBattleUserUnit*) {
    toCome();
}

void MysteryTargeting::cancelMystery() {
    toCome();
}

void MysteryTargeting::selectTileInMystery(TilePos) {
    toCome();
}

void MysteryTargeting::DecideMystery() {
    toCome();
}

void MysteryTargeting::DoAllMystery() {
    toCome();
}

void MysteryTargeting::hideMysteryCountImage() {
    toCome();
}
