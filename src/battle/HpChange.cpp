/*
 * Calls toCome() and names a null sequence as its result.
 */
#include "battle/HpChange.h"

#include "battle/rules/ToCome.h"

std::shared_ptr<Vel::Sequence> unitChengeHpEffect(CBattleUnitBase*, int, bool, bool) {
    toCome();
    return {};
}
