/*
 * Reading, changing and updating the values all hand over to toCome(); getParam() has 0 as its
 * result, whatever the name.
 */
#include "battle/view/CBattlerData.h"

#include "battle/rules/ToCome.h"

void CBattlerData::UpdateStatusTo(std::string_view, int, float) {
    toCome();
}

int CBattlerData::getParam(std::string_view) const {
    toCome();
    return {};
}

void CBattlerData::changeParam(std::string_view, int) {
    toCome();
}

void CBattlerData::UpdateStatus() {
    toCome();
}
