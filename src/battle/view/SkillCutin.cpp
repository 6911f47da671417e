/*
 * Calls toCome() at the start of the component and of a cut-in, whose arguments are ignored.
 */
#include "battle/view/SkillCutin.h"

#include "battle/rules/ToCome.h"

void SkillCutin::cutinStart(const std::string&, const std::string&, const std::string&, Element, bool) {
    toCome();
}

void SkillCutin::start() {
    toCome();
}
