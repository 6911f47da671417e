#include "battle/view/attack/HitReaction.h"

#include "battle/field/CBattleUnitBase.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Shows.h"
#include "toolkit/action/Steps.h"

using namespace Vel;
using engine::Object;

namespace {

NodeRef pose(Object* figure, std::string_view animation) {
    return ChangeEffectAnim::create(figure, std::string(animation), 0);
}

// `whole` is what disappears with the fallen figure.
NodeRef fall(Object* figure, Object* whole) {
    return Sequence::create(
        {pose(figure, "09_knockout"), Wait::create(0.3f), SetActive::create(whole, false)});
}

} // namespace

NodeRef reactOnMap(CBattleUnitBase& unit, std::string_view reaction) {
    Object* const figure = unit.getAnimationObject();
    return Sequence::create({
        pose(figure, reaction),
        Spawn::create({unit.makeHPAnimation(), Wait::create(0.5f)}),
        unit.dead() ? fall(figure, &unit.object()) : unit.getIdleAnimation(),
    });
}

NodeRef reactInCloseUp(Object* figure, std::string_view reaction, bool isDead) {
    return Sequence::create({
        pose(figure, reaction),
        Wait::create(0.5f),
        isDead ? fall(figure, figure) : pose(figure, "01_wait"),
    });
}
