/*
 * Sets up the stage for a close-up, plays attacks on it and clears it away. The controller calls
 * reset() when an action begins, then enter(), attack() once for each attack of the exchange,
 * leave(), and clear() when the way out has been played. The methods that show something return
 * nodes and leave running them to the controller, in the order given. The figures made in enter()
 * are shared by all attacks and live until clear().
 */
#include "battle/view/attack/CloseUp.h"

#include "battle/field/CBattleUnitBase.h"
#include "battle/view/CBattleFooter.h"
#include "battle/view/attack/BCMD.h"
#include "battle/view/attack/CBattleController.h"
#include "data/Battle.h"
#include "data/CData.h"
#include "engine/draw/Canvas.h"
#include "net/CResource.h"
#include "shell/effects/CAudio.h"
#include "shell/effects/CEffectManager.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Shows.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

using namespace Vel;
using engine::Object;
using engine::Vec3;

namespace {

constexpr float APPEAR = 0.25f, SLIDE = 0.4f; // seconds
constexpr float BEFORE = 0.5f, AFTER = 0.5f;  // seconds around each attack
constexpr float CLOSE = 1.15f;                // the stage's scale when one fighter fills the view

// How much more of the stage a wide screen shows on each side than a phone does.
float besidePhone() {
    // Half the spare width in pixels becomes units, and then the stage's own units, as the stage
    // is scaled itself. With 200 spare pixels, 100 to a unit and a scale of 0.5, that is 100 / 100
    // / 0.5 = 2.
    return engine::Canvas::spare().x / 2 / CData::PIXEL_PER_UNIT / CloseUp::PARENT_SCALE_DOWN.x;
}

// Figures are drawn in pixels, and scaled to units here. Whoever stands on the right looks to the left.
Object* makeFighter(const Combatant* unit, Object& stage, bool isLeft) {
    // An action without a single defender has no figure on that side.
    if (!unit) return nullptr;
    const MOVE_TYPE move = unit->moveType ? unit->moveType->moveType : MOVE_TYPE{};
    Object* const figure =
        CResource::I()->getMapCharaObject(move, unit->weapon, unit->resourceId, unit->equipTid);
    if (!figure) return nullptr;
    figure->setParent(&stage);
    // Starts outside the view, and further out on a wide screen, where the figure would otherwise
    // be seen waiting.
    figure->setPosition(isLeft ? CloseUp::LeftPosOut - Vec3(besidePhone(), 0)
                               : CloseUp::RightPosOut + Vec3(besidePhone(), 0));
    figure->setScale(Vec3(isLeft ? 1 : -1, 1, 1) * (1 / CData::PIXEL_PER_UNIT));
    return figure;
}

} // namespace

// Undoes what the last script left behind: a moved or zoomed stage, a shifted camera, scenery
// hidden by "bg". It is not called between the attacks of one exchange.
void CloseUp::reset() {
    battleParent->setPosition(AT_REST);
    battleParent->setScale(PARENT_SCALE_DOWN);
    InnerCamera->object().setPosition({});
    bgAnim->object().setActive(true);
}

std::vector<NodeRef> CloseUp::enter(CBattleController& action) {
    CEffectManager::I()->setOnTouch({}); // taps do nothing while it plays
    battleParent->setActive(true);
    const bool isLeft = action.leftToRight;
    m_AttackerObject = makeFighter(action.m_AttackUnit, *battleParent, isLeft);
    m_DefencerObject = makeFighter(action.m_DefenceUnit, *battleParent, !isLeft);
    if (const CTBattleData* const battle = CData::I()->getActiveMapBattleData())
        bgAnim->showBG(battle->bg_image);

    const auto slideIn = [](engine::Ref<Object> figure, bool toLeft) {
        return MoveTo::create(figure, toLeft ? LeftPosIn : RightPosIn, SLIDE, Ease::QUAD_OUT);
    };
    // Made invisible at once; the stage is active already and would flash up before the fade
    // starts.
    battleParent->get<engine::CanvasGroup>()->alpha = 0;
    return {
        FadeTo::create(battleParent, 1, APPEAR),
        Spawn::create({slideIn(m_AttackerObject, isLeft), slideIn(m_DefencerObject, !isLeft)}),
    };
}

// Called anew for each attack, so the script gets the present roles and hits. The same script node
// is used twice: it plays first, and then its remaining movements run out for half a second while
// the footer's count changes.
std::vector<NodeRef> CloseUp::attack(CBattleController& action) {
    const auto script = AnimationByScript(action);
    return {
        getReady(action.leftToRight),
        script,
        Spawn::create({script->runOut(AFTER), CBattleFooter::I()->changeAllmysteryCount()}),
    };
}

// The weapon goes up while the view comes near.
NodeRef CloseUp::getReady(bool isLeft) {
    const Vec3 home = isLeft ? LeftPosIn : RightPosIn;
    // Looks at a point 0.6 units from the attacker's place towards the middle, and 2.4 above its
    // feet.
    const auto ready =
        lookAt(battleParent.get(), home + Vec3(isLeft ? 0.6f : -0.6f, 2.4f), CLOSE, BEFORE, Ease::QUAD_OUT);
    // Added to the Spawn, so it plays during the zoom and not after it.
    ready->addAction(ChangeEffectAnim::create(m_AttackerObject, int(UNIT_ANIMATION::SET_UP), 1));
    return ready;
}

// Brings the point to the origin of the stage's parent. With the point at (3, 2) and a scale of 2
// it would lie at (6, 4), so the stage moves to (-6, -4). Both targets are absolute, so repeated
// calls do not add up.
std::shared_ptr<Spawn> CloseUp::lookAt(Object* stage, Vec3 point, float scale, float seconds, Ease ease) {
    return Spawn::create({
        MoveTo::create(stage, point * -scale, seconds, ease),
        ScaleTo::create(stage, {scale, scale, scale}, seconds, ease),
    });
}

std::shared_ptr<BCMD> CloseUp::AnimationByScript(CBattleController& action) {
    const DataRef script = CData::I()->getSkillEffectData(action.m_UseSkillData->skillEffectId);
    // The cast has its own copies of the lists, but db points into the controller's m_Defencer and
    // is good only until the controller's leave() resets it.
    const BCMD::Cast cast{
        .battleParent = battleParent,
        .innerCamera = &InnerCamera->object(),
        .bg = &bgAnim->object(),
        .ago = m_AttackerObject,
        .dgo = m_DefencerObject,
        .db = action.m_Defencer ? &*action.m_Defencer : nullptr,
        .au = action.m_AttackUnit,
        .du = action.m_DefenceUnit,
        .dl = action.m_DefenceUnitList,
        .battleProcessList = action.m_BattleProcessList,
        .targetTile = action.m_TargetTile,
        .leftToRight = action.leftToRight,
        .cutin = CutinTemplate,
    };
    // A skill without script data gets an empty store, and BCMD then ends by itself.
    return BCMD::create(script ? *script : DataStore(), cast);
}

NodeRef CloseUp::leave(CBattleController& action) {
    CEffectManager::I()->setOffTouch();
    // Each fighter goes out on its own side: from left to right the attacker moves by -away and
    // the defender by +away. The extra width takes them out of view on wide screens too.
    const float away = (action.leftToRight ? 1.0f : -1.0f) * (10 + besidePhone());
    auto together = Spawn::create({
        MoveTo::create(battleParent, AT_REST, SLIDE, Ease::QUAD_OUT),
        ScaleTo::create(battleParent, PARENT_SCALE_DOWN, SLIDE, Ease::QUAD_OUT),
        FadeTo::create(battleParent, 0, SLIDE),
        MoveBy::create(m_AttackerObject, {-away, 0, 0}, SLIDE, Ease::QUAD_OUT),
    });
    auto* const defender = CBattleUnitBase::of(action.m_DefenceUnit);
    // The map object is still there, as the controller removes the dead only after these nodes.
    if (defender && defender->dead()) {
        // It has fallen on the stage, and does so now on the map.
        if (m_DefencerObject) m_DefencerObject->setActive(false);
        together->addAction(ChangeEffectAnim::create(defender->animationChild, "09_knockout", 0));
    } else if (defender)
        together->addAction(MoveBy::create(m_DefencerObject, {away, 0, 0}, SLIDE, Ease::QUAD_OUT));
    return together;
}

// Comes after the nodes of leave() have run, since they still move the figures and fade the stage
// that are taken away here.
void CloseUp::clear() {
    battleParent->setActive(false);
    bgAnim->hideBG();
    for (auto* figure : {&m_AttackerObject, &m_DefencerObject})
        if (*figure) (*figure)->destroy();
    // Goes back to the battle's main music, whatever was played during the scene.
    if (const CTBattleData* const battle = CData::I()->getActiveMapBattleData())
        CAudio::I()->playBGM(battle->main_bgm, true, true);
}
