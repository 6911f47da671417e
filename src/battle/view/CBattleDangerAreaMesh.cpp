/*
 * Both methods hand over to toCome(); neither sizes nor danger tiles are read.
 */
#include "battle/view/CBattleDangerAreaMesh.h"

#include "battle/rules/ToCome.h"

void CBattleDangerAreaMesh::init(int, int) {
    toCome();
}

void CBattleDangerAreaMesh::ApplyDangerArea(int, int, const std::vector<std::vector<bool>>&) {
    toCome();
}
