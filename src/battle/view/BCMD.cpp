/*
 * Both methods hand over to toCome(); create() has an empty pointer as its result.
 */
#include "battle/view/BCMD.h"

#include "battle/rules/ToCome.h"

std::shared_ptr<Vel::BCMD> Vel::BCMD::create(DataRef, Cast) {
    toCome();
    return {};
}

void Vel::BCMD::update(float) {
    toCome();
}
