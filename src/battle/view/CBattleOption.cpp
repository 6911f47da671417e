#include "battle/view/CBattleOption.h"

#include "battle/rules/ToCome.h"

void CBattleOption::setMapData(
    const std::string&, const std::string&, const std::string&, const std::string&, int) {
    toCome();
}

void CBattleOption::closeButton() {
    toCome();
}

void CBattleOption::giveupButton() {
    toCome();
}

void CBattleOption::AutoButton() {
    toCome();
}

void CBattleOption::DeckCheckButton() {
    toCome();
}
