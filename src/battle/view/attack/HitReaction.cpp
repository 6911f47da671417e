/*
 * Builds the sequences in which a struck or healed figure takes a pose, holds it and then idles or
 * falls, and picks the sounds of a hit. The map and the close-up share react() and fall(), but
 * differ in what vanishes: the whole unit on the map, the figure alone in a close-up. These
 * sequences and playHit() are nodes to be run later, whereas soundDefence() plays at once.
 */
#include "battle/view/attack/HitReaction.h"

#include "battle/field/CBattleUnitBase.h"
#include "shell/effects/CAudio.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Shows.h"
#include "toolkit/action/Steps.h"

using namespace Vel;
using engine::Object;

namespace {

NodeRef pose(Object* figure, std::string_view animation) {
    return ChangeEffectAnim::create(figure, std::string(animation), 0);
}

// Whoever falls was struck, though the last of several blows may miss.
NodeRef react(Object* figure, std::string_view reaction, bool falls) {
    return pose(figure, falls && reaction == "12_avoid" ? "08_damage" : reaction);
}

// `whole` is what disappears with the fallen figure.
NodeRef fall(Object* figure, Object* whole) {
    return Sequence::create({Spawn::create({pose(figure, "09_knockout"), PlaySE::create(Audio::SE::SIBOU)}),
        Wait::create(0.3f), SetActive::create(whole, false)});
}

} // namespace

NodeRef reactOnMap(CBattleUnitBase& unit, std::string_view reaction, bool falls) {
    Object* const figure = unit.getAnimationObject();
    // The Wait holds the pose for half a second even if the hit points finish sooner.
    return Sequence::create({
        react(figure, reaction, falls),
        Spawn::create({unit.makeHPAnimation(), Wait::create(0.5f)}),
        falls ? fall(figure, &unit.object()) : unit.getIdleAnimation(),
    });
}

NodeRef reactInCloseUp(Object* figure, std::string_view reaction, bool falls) {
    return Sequence::create({
        react(figure, reaction, falls),
        Wait::create(0.5f),
        falls ? fall(figure, figure) : pose(figure, "01_wait"),
    });
}

NodeRef playHit(EFFECT_TYPE type) {
    // A miss is tested first and gives null. What is neither a miss nor a heal sounds like damage.
    if (has(type, EFFECT_TYPE::AVOID)) return nullptr;
    return PlaySE::create(has(type, EFFECT_TYPE::HEAL) ? Audio::SE::HEAL : Audio::SE::HIDAME);
}

void soundDefence(std::string_view reaction) {
    if (reaction == "12_avoid") CAudio::I()->playSE(Audio::SE::KAIHI);
    if (reaction == "11_guard") CAudio::I()->playSE(Audio::SE::BOUGYO);
}
