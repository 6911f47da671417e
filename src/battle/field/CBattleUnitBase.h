// A unit on the field: a Combatant with a figure, a small display over it, and touches.
#pragma once

#include "battle/rules/Combatant.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/draw/SpriteRenderer.h"
#include "toolkit/touch/LSPREventer.h"

class CBattleInnerManager;
class CBattleUnitHPNumber;
class CUnitBaloon;

// The animations of every figure, by their numbers.
enum class UNIT_ANIMATION {
    NONE,
    IDLE,
    MOVE_TO_ENEMY,
    SET_UP,
    SET_UP_IDLE,
    ATTACK1,
    ATTACK1_1,
    ATTACK2,
    ATTACK2_1,
    ATTACK3,
    ATTACK3_1,
    DAMAGED,
    DEATH,
    SKILL,
    GUARD,
    AVOID,
    GRAY, // it has acted
    ALERT,
    MYSTERY_AVAILABLE,
    MYSTERY_READY
};

class CBattleUnitBase : public LSPREventer, public Combatant {
public:
    // The unit on the field that a rule speaks of; none for none.
    static CBattleUnitBase* of(Combatant* unit) { return static_cast<CBattleUnitBase*>(unit); }
    static CBattleUnitBase& of(Combatant& unit) { return static_cast<CBattleUnitBase&>(unit); }

    // Sets its ids and places it on its first tile. Each kind of unit extends this with what its tables say.
    virtual void init(int index, const std::string& id, const std::string& tid, const std::string& rid,
        TilePos firstPos, engine::Vec2 tileSize);

    // --- moving, with an animation of 0.2 s; a new move stops the old one ---

    bool isTileAnimating() const { return m_bAnimating; }
    void animateToTilePos(TilePos tile); // the figure alone: tilePosition stays
    void placeOnTile(TilePos tile);      // the same without an animation
    void MoveToAimTappedTile(TilePos tile) override;
    // To where it can act on the tile with its first attack or support skill.
    void MoveToOptimumForAttackTile(TilePos target);
    void MoveToOptimumForSupportTile(TilePos target);
    void returnToPreMoveTile();
    void returnToPreDecideTile();
    void returnToTile();

    // --- its turn ---

    // With `change`, the figure shows it too.
    void ActiveTurnStart(bool change);
    void ActiveTurnEnd(bool change);
    void attackedEndTurn(bool animChange) { ActiveTurnEnd(animChange); }
    void ifMovedEndTurn(bool animChange); // only when it has left its first tile
    void ChangeIdleAnimation();
    Vel::NodeRef getIdleAnimation(); // a node that shows what it does when it does nothing
    void ApplyReactBuf() override;
    void changeHPByBuf(int changeValue) override;

    // Heals it and charges its mystery. One that has fallen rises on a free tile near its death.
    void ContinueHeal();

    // --- what is shown of it ---

    engine::Vec3 screenPosition() const; // where effects over it play
    void UpdateUnitStatusHUD();
    Vel::NodeRef makeHPAnimation(); // number and gauge run to its present hit points
    void showBaloon(int type);      // a CUnitBaloon::UNIT_BALOON; its tile is marked too
    void hideBaloon();
    void setMysteryCountImage(bool animate, const UnitSkill* slot) override;
    void hideMysteryCountImage() override;
    engine::Object* getAnimationObject() const { return animationChild.get(); }
    // Plays one of the figure's animations, without end.
    void playAnimation(UNIT_ANIMATION animation);

    // 1: in the window; -1: right beside it; 0: further away. As it was at the last update.
    int inDisplay() const { return _isInDisplay; }
    void UpdateIsInDisplay();

    // --- touch ---

    void expandColliderSize(); // while it is dragged
    void resetColliderSize();
    void hideCollider();
    void onSPRTap(engine::Vec2 position) override;

    engine::Ref<engine::Object> animationChild; // its figure
    engine::Ref<CUnitBaloon> baloon;
    engine::Ref<CBattleUnitHPNumber> hpText;

    void created() override;
    void start() override;
    void frame() override;

    REFLECT(CBattleUnitBase)

protected:
    void deadAction() override;
    virtual void animateToTileEnd() {}

    // The scene of the running battle; `battle` is the same, as the rules know it.
    CBattleInnerManager& manager() const;

private:
    void TransformChildren(); // finds the parts of its display
    void UpdateEffectRoot();  // begins to play its figure
    void endMove();
    void showTurnState(bool hasActed, bool change);
    void setCollider(engine::Vec2 size, int layer);
    engine::Vec2 gaugeSize() const;

    UNIT_ANIMATION _idleAnimation = UNIT_ANIMATION::IDLE;
    int _isInDisplay = 0;
    bool m_bAnimating = false;
    int m_nTileAnimating = 0;
    int m_nMysteryCountActionId = -1;
    engine::Vec2 ColliderSize;
    engine::Ref<engine::AnimationPlayer> m_EffectRoot;
    engine::Ref<engine::SpriteRenderer> elementImage, hpGauge, mysteryCount;
};
