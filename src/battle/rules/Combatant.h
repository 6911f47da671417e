// One unit as the rules know it: a player's unit, an enemy, or an object on the map. It has no picture and
// takes no touch, so that every rule can be tried without a scene. What stands on the field is a
// CBattleUnitBase, which is a Combatant too and shows what changes here.
#pragma once

#include "battle/rules/Status.h"
#include "battle/rules/TilePos.h"
#include "battle/rules/UnitSkill.h"
#include "data/Enums.h"
#include "data/Skill.h"

#include <vector>

class BattleState;
class CBattleTeam;
struct CTAIType;

class Combatant {
public:
    using UnitSkill = ::UnitSkill;

    virtual ~Combatant() = default;

    // --- who it is ---

    BattleState* battle = nullptr; // where it fights
    int index = 0;                 // its place in the list that it was made from
    std::string cardId;            // its id in this battle; that of a map object begins with "o"
    std::string cId;               // by which bonuses name it as a target
    std::string characterId, resourceId;
    std::string equipTid; // master equipment of a player's unit
    int equipLevel = 0;
    std::string unitName;
    int level = 0, luck = 0;
    int exp = 0, addExp = 0; // before the battle, and earned in it
    Element element = Element::NONE;
    EQUIP_TYPE weapon{};
    UNIT_RARITY rare = UNIT_RARITY::NONE;
    AttackElement attack_element = AttackElement::PHYSIC;
    const CTMoveType* moveType = nullptr;
    std::string tribe, realm, job;
    int exp_in_battle = 0, exp_in_dead = 0; // the latter for the unit that defeats it
    bool userUnit = false;
    bool supportUnit = false; // the supporter
    bool isLeader = false;
    const CTMapObject* mapObjectData = nullptr;          // of map objects alone
    const CTAIType* AI = nullptr;                        // none: all weights are 0
    CBattleTeam *myTeam = nullptr, *enemyTeam = nullptr; // none for map objects

    bool isMapObject() const { return mapObjectData != nullptr; }
    bool isEnemy() const { return !userUnit && !isMapObject(); }

    // --- where it stands ---

    TilePos tilePosition;          // where it is shown
    TilePos preMoveTilePosition;   // where its move of this turn began, until ResetTilePos
    TilePos preDecideTilePosition; // where it has moved to for now; it acts from there
    TilePos deadPosition;          // where it died
    bool isLifted = false;         // the player drags it, so that it is nowhere but where its move began

    // Where it counts as standing when a battle is judged.
    TilePos judgedPosition() const { return isLifted ? preMoveTilePosition : tilePosition; }

    // The cost of entering; -1: it cannot.
    int getMoveCost(TILE_TYPE tile) const { return moveType ? moveType->getCost(tile) : -1; }

    // Goes to a tile, which it may still leave again in this turn.
    virtual void MoveToAimTappedTile(TilePos tile);
    // Its place becomes the one where its next move begins.
    void preMoveTileToNowTile() { preMoveTilePosition = preDecideTilePosition = tilePosition; }
    void ResetTilePos();

    // --- stats ---

    Status baseStatus, tileStatus;
    std::vector<Status> equipStatus, leaderSKillStatus;
    Vel::OrderedMap<std::string, Status> bufStatus; // the key: skill, effect and condition, joined by "_"
    TileEffects tileEffect;

    // The sum over all blocks, which may be below 0.
    int calcStatus(int Status::*stat) const;
    int maxhp() const; // never 0
    int atk() const { return calcStatus(&Status::atk); }
    int def() const { return calcStatus(&Status::def); }
    int mdef() const { return calcStatus(&Status::mdef); }
    int physic_guard() const { return calcStatus(&Status::physic_guard); }
    int physic_perforate() const { return calcStatus(&Status::physic_perforate); }
    int physic_mitig() const { return calcStatus(&Status::physic_mitig); }
    int physic_avoid() const { return calcStatus(&Status::physic_avoid); }
    int magic_guard() const { return calcStatus(&Status::magic_guard); }
    int magic_perforate() const { return calcStatus(&Status::magic_perforate); }
    int magic_mitig() const { return calcStatus(&Status::magic_mitig); }
    int magic_avoid() const { return calcStatus(&Status::magic_avoid); }
    int critical() const { return calcStatus(&Status::critical); }
    int poison_guard() const { return calcStatus(&Status::poison_guard); }
    int poison_resist() const { return calcStatus(&Status::poison_resist); }
    int sleep_resist() const { return calcStatus(&Status::sleep_resist); }
    int paralysis_resist() const { return calcStatus(&Status::paralysis_resist); }
    int silence_resist() const { return calcStatus(&Status::silence_resist); }
    int move() const { return calcStatus(&Status::move); }
    int element_intence() const { return calcStatus(&Status::element_intense); }

    // Works out anew what the ground does to the unit. To be called when its place has changed,
    // and once its record is set.
    void UpdateTileEffect();
    virtual void UpdateStatus() {}           // the base block, from its record
    virtual void UpdateTileEffectStatus() {} // the tile block, from its record and tileEffect

    // --- life and turn ---

    int hp = 0;
    bool activeTurn = false; // it has acted in this turn

    bool dead() const { return hp < 1; }
    // Alive, has not acted, and neither asleep nor paralysed.
    bool canAct() const;

    // The one way in which hit points change. Lethal: down to 0, or to 1 with FORBEAR; else never below 1. Of
    // a unit that has been removed nothing changes.
    void ApplyChangeHP(int changeValue, bool enableDead, bool deadAction);

    // Removes it from the field, once for each death.
    void removeDead();
    bool isRemoved() const { return isRemoved_; }
    // Brings it back onto the field; the caller gives it a place and hit points.
    void restore() { isRemoved_ = false; }

    // --- effects upon it ---

    bool isHaveBuf(CTBuf::Effect effect) const;
    // Count a phase, a turn or an exchange, and drop the effects that have lasted long enough.
    void CheckBufPhase() { countBufs(&Status::phaseCount, &CTBuf::phase); }
    void CheckBufTurn() { countBufs(&Status::turnCount, &CTBuf::turn); }
    void CheckBufBattle() { countBufs(&Status::battleCount, &CTBuf::battle); }
    void Damaged(); // wakes it

    // The block of an effect upon this unit, from its record; none for map objects, which hold no effects.
    virtual std::optional<Status> makeBufStatus(const CTBuf&) const { return std::nullopt; }
    // Lets it act once more in this turn.
    virtual void ApplyReactBuf();
    // An effect that changes hit points at once, lethally.
    virtual void changeHPByBuf(int changeValue) { ApplyChangeHP(changeValue, true, true); }

    // --- skills ---

    std::vector<UnitSkill> attackSkills, supportSkills, mysterySkills, passiveSkills, allMysterySkills;

    const CTSkillData* attackSkill() const { return first(attackSkills); }
    const CTSkillData* supportSkill() const { return first(supportSkills); }
    const CTSkillData* mysterySkill() const { return first(mysterySkills); }
    const CTSkillData* allMysterySkill() const { return first(allMysterySkills); }
    const CTSkillData* getPassive(int index) const;
    int range() const { return attackSkill() ? attackSkill()->range : 0; }
    int srange() const { return supportSkill() ? supportSkill()->range : 0; }

    // The skill with which it strikes back or follows up; none when it cannot.
    const CTSkillData* isEnableCounter(const Combatant& attacker) const;
    const CTSkillData* isEnableChaser(const Combatant& target) const;
    // The same for the counter to a blow that is yet to come, which will wake who sleeps.
    const CTSkillData* foreseeCounter(const Combatant& attacker) const;

    // --- the charge of its mystery ---

    int mysteryWait() const { return mysterySkills.empty() ? 0 : mysterySkills[0].count; }
    int mystery_count() const { return mysterySkills.empty() ? 0 : mysterySkills[0].c; }
    bool isEnableMystery() const { return mysterySkill() && mysterySkills[0].isCharged(); }

    void MysteryCountUp(int addCount);
    void TeamMysteryCountUp(); // one for each living unit of its side
    void MysteryCountFix();    // all its mysteries take the charge of the first
    void resetMysteryCount(std::string_view skillId);

    // --- pictures: nothing without a screen ---

    // What the slot still needs; none hides the number.
    virtual void setMysteryCountImage(bool /*animate*/, const UnitSkill*) {}
    virtual void hideMysteryCountImage() {}

protected:
    // What its death does. The places go off the map.
    virtual void deadAction();

private:
    static const CTSkillData* first(const std::vector<UnitSkill>& skills) {
        return skills.empty() ? nullptr : skills[0].data;
    }
    void enterTileEffect(const CTTileType* tile, bool isCombatEffect);
    void countBufs(int Status::*counter, int CTBuf::*limit);

    bool isRemoved_ = false;
};
