#include "battle/field/Figure.h"

#include "battle/rules/ToCome.h"

void placeFigure(CBattleUnitBase&, bool) {
    toCome();
}
