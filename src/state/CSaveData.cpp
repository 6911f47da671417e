/*
 * Takes amounts from the player's local balances: with 30 held and 50 asked, 30 is taken and 0
 * stays.
 */
#include "state/CSaveData.h"

#include <algorithm>

namespace {

int take(int& value, int wanted) {
    const int taken = std::min(value, wanted);
    value -= taken;
    return taken;
}

} // namespace

int CSaveData::useMoney(int useNum) {
    return take(money, useNum);
}
int CSaveData::useOd(int useNum) {
    return take(od, useNum);
}
