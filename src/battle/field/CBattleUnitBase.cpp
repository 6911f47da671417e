/*
 * Joins the rules' view of a unit with its figure on the field. The rules change tilePosition and
 * hp; the methods here then bring the figure, the gauge, the numbers and the touch area into line,
 * mostly by running actions. created finds the display parts, init places the unit, and start
 * fills the display. A move shuts the touch area until endMove opens it again, so whatever stops a
 * move early must call endMove itself. Parts that were not found stay empty, which is why they are
 * tested before use.
 */
#include "battle/field/CBattleUnitBase.h"

#include "battle/CBattleInnerManager.h"
#include "battle/field/CBattleResource.h"
#include "battle/field/CBattleUnitHPNumber.h"
#include "battle/field/CBattleUnitHpBar.h"
#include "battle/field/CUnitBaloon.h"
#include "battle/field/HpChange.h"
#include "battle/field/coords.h"
#include "battle/rules/FreeTile.h"
#include "battle/rules/Ranges.h"
#include "engine/touch/BoxCollider.h"
#include "net/CResource.h"
#include "shell/dialogs/CCardStatusView.h"
#include "toolkit/action/Shows.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

#include <algorithm>

using engine::Vec2;
using engine::Vec3;

namespace {

constexpr float GAUGE_HEIGHT = 0.2f; // in units; a full gauge is one unit long
constexpr Vec3 CHARGE_SCALE{0.5f, 0.5f, 1}, CHARGE_SCALE_CHANGING{0.75f, 0.75f, 1};
constexpr int FIELD_LAYER = 0, LIFTED_LAYER = 5;

// Those of lower rows stand in front.
Vec3 placeOn(TilePos tile) {
    const Vec3 middle = getTilePos(tile);
    return {middle.x, middle.y, float(tile.y) * 0.0005f};
}

} // namespace

CBattleInnerManager& CBattleUnitBase::manager() const {
    return *CBattleInnerManager::I();
}

// --- its beginning ---

void CBattleUnitBase::created() {
    TransformChildren();
}

void CBattleUnitBase::init(int index, const std::string& id, const std::string& tid, const std::string& rid,
    TilePos firstPos, Vec2 tileSize) {
    this->index = index;
    cardId = id;
    characterId = tid;
    resourceId = rid;
    object().setName("Unit" + id);
    ColliderSize = tileSize;
    resetColliderSize();
    tilePosition = firstPos;
    // Places the figure at once; ResetTilePos then lets the rules start from the same tile.
    placeOnTile(firstPos);
    ResetTilePos();
}

void CBattleUnitBase::start() {
    UpdateUnitStatusHUD();
    UpdateEffectRoot();
}

void CBattleUnitBase::frame() {
    LSPREventer::frame();
    // Tried again in each frame, because the figure may be attached after start.
    UpdateEffectRoot();
}

// --- moving ---

static Audio::SE stepsOf(const CTMoveType* type) {
    // A unit without a move type sounds like one that walks.
    switch (type ? type->moveType : MOVE_TYPE::WALK) {
    case MOVE_TYPE::EQUE:
    case MOVE_TYPE::EQUE2: return Audio::SE::HORSE;
    case MOVE_TYPE::FLY:
    case MOVE_TYPE::FLY2: return Audio::SE::PEGASUS;
    default: return Audio::SE::HEISI;
    }
}

void CBattleUnitBase::animateToTilePos(TilePos tile) {
    const Vec3 place = placeOn(tile);
    // A figure that is already there makes no sound of steps, yet the sequence still runs, so that
    // endMove and animateToTileEnd are reached.
    const bool isThere = (object().position() - place).xy().length() < 0.01f;
    stopAction(m_nTileAnimating);
    m_bAnimating = true;
    // Takes no touches while it moves; endMove gives the collider its size back.
    hideCollider();
    m_nTileAnimating = runAction(Vel::Sequence::create({
        Vel::Spawn::create({isThere ? nullptr : Vel::PlaySE::create(stepsOf(moveType)),
            Vel::MoveTo::create(&object(), place, 0.2f, Vel::Ease::QUAD_OUT)}),
        Vel::Callback::create(this,
            [this] {
                endMove();
                animateToTileEnd();
            }),
    }));
}

void CBattleUnitBase::endMove() {
    m_bAnimating = false;
    resetColliderSize();
}

void CBattleUnitBase::placeOnTile(TilePos tile) {
    stopAction(m_nTileAnimating);
    // A stopped move does not reach its callback, so its end is done here. animateToTileEnd is not
    // called on this path.
    endMove();
    object().setPosition(placeOn(tile));
}

void CBattleUnitBase::MoveToAimTappedTile(TilePos tile) {
    // The rules move first, then the figure follows to the same tile.
    Combatant::MoveToAimTappedTile(tile);
    animateToTilePos(tile);
}

void CBattleUnitBase::MoveToOptimumForAttackTile(TilePos target) {
    // The tile is chosen by the attack range; the support version differs only in using srange().
    MoveToAimTappedTile(getOptimumTilefor(*battle, *this, target, range()));
}

void CBattleUnitBase::MoveToOptimumForSupportTile(TilePos target) {
    MoveToAimTappedTile(getOptimumTilefor(*battle, *this, target, srange()));
}

void CBattleUnitBase::returnToPreMoveTile() {
    MoveToAimTappedTile(preMoveTilePosition);
}

void CBattleUnitBase::returnToPreDecideTile() {
    // Set directly, without MoveToAimTappedTile; returnToTile then moves the figure and renews the
    // tile effect.
    tilePosition = preDecideTilePosition;
    returnToTile();
}

void CBattleUnitBase::returnToTile() {
    animateToTilePos(tilePosition);
    UpdateTileEffect();
}

// --- its turn ---

void CBattleUnitBase::showTurnState(bool hasActed, bool change) {
    activeTurn = hasActed;
    // The idle animation is remembered even when `change` is false, so a later getIdleAnimation
    // shows the right state.
    _idleAnimation = hasActed ? UNIT_ANIMATION::GRAY : UNIT_ANIMATION::IDLE;
    if (change) runAction(getIdleAnimation());
}

void CBattleUnitBase::ActiveTurnStart(bool change) {
    showTurnState(false, change);
}

void CBattleUnitBase::ActiveTurnEnd(bool change) {
    showTurnState(true, change);
}

void CBattleUnitBase::ifMovedEndTurn(bool animChange) {
    // A unit still on the tile where its move began keeps its turn.
    if (tilePosition == preMoveTilePosition) return;
    ActiveTurnEnd(animChange);
    UpdateTileEffect();
}

void CBattleUnitBase::ChangeIdleAnimation() {
    _idleAnimation = UNIT_ANIMATION::IDLE;
    runAction(getIdleAnimation());
}

Vel::NodeRef CBattleUnitBase::getIdleAnimation() {
    // The enum's number is the animation's number in the figure, so the order of UNIT_ANIMATION
    // must match the figures.
    return Vel::ChangeEffectAnim::create(animationChild, int(_idleAnimation), 0);
}

void CBattleUnitBase::playAnimation(UNIT_ANIMATION animation) {
    runAction(Vel::ChangeEffectAnim::create(animationChild, int(animation), 0));
}

void CBattleUnitBase::ApplyReactBuf() {
    Combatant::ApplyReactBuf();
    // The unit may act again, so the figure leaves its gray state at once.
    ActiveTurnStart(true);
}

void CBattleUnitBase::changeHPByBuf(int changeValue) {
    runAction(unitChengeHpEffect(this, changeValue, false, true));
}

// --- death and revival ---

void CBattleUnitBase::deadAction() {
    // The rules handle the death first. Then a running move is ended by hand, and the object is
    // put far off the field and switched off.
    Combatant::deadAction();
    stopAction(m_nTileAnimating);
    endMove();
    object().setPosition({1000, 1000, object().position().z});
    object().setActive(false);
}

void CBattleUnitBase::ContinueHeal() {
    // Tested before hp is refilled. A fallen unit needs a tile and must be entered there again,
    // while one that stands keeps its place and its effects.
    if (dead()) {
        tilePosition = freeTileNear(*battle, *this, deadPosition);
        if (FieldTile* tile = battle->getBattleTile(tilePosition)) tile->setUnitId(cardId);
        placeOnTile(tilePosition);
        bufStatus.clear(); // what lay on it has not run out since, and it could rise asleep
        restore();
    }
    hp = maxhp();
    if (!mysterySkills.empty()) {
        // c counts up to count, so making them equal leaves a remaining charge of 0.
        mysterySkills[0].c = mysterySkills[0].count;
        MysteryCountFix();
    }
    // Makes the present tile the starting point for the next move, also for a unit that has just
    // risen.
    ResetTilePos();
    UpdateUnitStatusHUD();
    object().setActive(true);
    runAction(getIdleAnimation()); // it had fallen
}

// --- what is shown of it ---

void CBattleUnitBase::TransformChildren() {
    const auto child = [this]<class T>(const char* name, engine::Ref<T>& part) {
        // A missing child leaves the reference empty.
        if (const engine::Object* found = object().find(name)) part = found->get<T>();
    };
    child("element", elementImage);
    child("hp_bar", hpGauge);
    child("hp", hpText);
    child("baloon", baloon);
    child("mysteryCount", mysteryCount);
}

void CBattleUnitBase::UpdateEffectRoot() {
    // Once the player is found, this returns early, so the first animation is not started over.
    if (m_EffectRoot || !animationChild) return;
    m_EffectRoot = animationChild->getBelow<engine::AnimationPlayer>();
    if (m_EffectRoot) m_EffectRoot->play(0);
}

Vec3 CBattleUnitBase::screenPosition() const {
    return getMapTilePos2ScreenPos(object().position().xy(), manager().mapObjParent->getPosition());
}

void CBattleUnitBase::UpdateUnitStatusHUD() {
    if (elementImage) elementImage->sprite = CResource::I()->getElemnetSprite(element, weapon);
    if (hpText) hpText->setNumber(hp);
    if (!hpGauge) return;
    if (const auto* bars = hpGauge->object().get<CBattleUnitHpBar>())
        hpGauge->sprite = isEnemy() ? bars->enemy : bars->user;
    hpGauge->setSize(gaugeSize());
}

Vec2 CBattleUnitBase::gaugeSize() const {
    // Divided as floats: 30 of 120 hit points make a gauge 0.25 units long.
    return {float(hp) / float(maxhp()), GAUGE_HEIGHT};
}

Vel::NodeRef CBattleUnitBase::makeHPAnimation() {
    // From the number that is shown by then: an earlier change may still wait to be seen.
    const auto count = [this, hp = hp] { runAction(hpText->AnimationTo(hp, 0.4f)); };
    return Vel::Spawn::create({
        hpText ? Vel::Callback::create(this, count) : nullptr,
        hpGauge ? Vel::SizeTo::create(&hpGauge->object(), gaugeSize(), 0.4f) : nullptr,
    });
}

void CBattleUnitBase::showBaloon(int type) {
    const auto kind = CUnitBaloon::UNIT_BALOON(type);
    if (baloon) baloon->showBaloon(kind);
    // The marker lies on the tile, not on the unit, so hideBaloon has to clear it there as well.
    // Every kind other than ATTACK gets the support marker.
    if (FieldTile* tile = battle->getBattleTile(tilePosition))
        tile->showSelectTile(kind == CUnitBaloon::ATTACK ? FieldTile::SELECT_TYPE::ATTACK_TARGET
                                                         : FieldTile::SELECT_TYPE::SUPPORT_TARGET);
}

void CBattleUnitBase::hideBaloon() {
    if (baloon) baloon->hideBaloon();
    if (FieldTile* tile = battle->getBattleTile(tilePosition)) tile->hideSelectTile();
}

void CBattleUnitBase::setMysteryCountImage(bool animate, const UnitSkill* slot) {
    // Comes before the early returns, so an old animation cannot go on and change the number after
    // it was hidden.
    stopAction(m_nMysteryCountActionId);
    if (!mysteryCount) return;
    if (!slot) return hideMysteryCountImage();

    // The remaining charge is taken now, not when the animation gets to it: count 4 with c 1 shows
    // 3.
    const auto show = [this, remaining = slot->count - slot->c] {
        mysteryCount->sprite = CBattleResource::I()->getMysteryCountSprite(remaining);
    };
    engine::Object* const number = &mysteryCount->object();
    number->setScale(CHARGE_SCALE); // the old animation may have been stopped half-way
    if (!animate) return show();
    number->setActive(true);
    m_nMysteryCountActionId = runAction(Vel::Sequence::create({
        Vel::ScaleTo::create(number, CHARGE_SCALE_CHANGING, 0.2f),
        Vel::Callback::create(this, show),
        Vel::ScaleTo::create(number, CHARGE_SCALE, 0.2f),
    }));
}

void CBattleUnitBase::hideMysteryCountImage() {
    if (mysteryCount) mysteryCount->object().setActive(false);
}

void CBattleUnitBase::UpdateIsInDisplay() {
    // A stored result: it does not follow later scrolling or moves until this is called again.
    _isInDisplay = visibility(tilePosition, manager().mapObjParent->getPosition());
}

// --- touch ---

void CBattleUnitBase::setCollider(Vec2 size, int layer) {
    if (auto* collider = object().get<engine::BoxCollider>()) collider->size = size;
    // The layer goes to the whole tree, so the figure and the display change together with the
    // collider.
    object().setLayerOfTree(layer);
}

// So far that a quick finger cannot leave it between two frames, which would drop the unit.
void CBattleUnitBase::expandColliderSize() {
    setCollider(ColliderSize * 32, LIFTED_LAYER);
}

void CBattleUnitBase::resetColliderSize() {
    setCollider(ColliderSize, FIELD_LAYER);
}

void CBattleUnitBase::hideCollider() {
    // Only the size is cleared and the layer stays; resetColliderSize undoes it from ColliderSize.
    if (auto* collider = object().get<engine::BoxCollider>()) collider->size = {};
}

void CBattleUnitBase::onSPRTap(Vec2) {
    CCardStatusView::ChangeStatusSingle(myTeam, this);
}
