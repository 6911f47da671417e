#include "battle/view/Banner.h"

#include "battle/rules/ToCome.h"

Vel::NodeRef playBanner(std::string) {
    toCome();
    return {};
}
