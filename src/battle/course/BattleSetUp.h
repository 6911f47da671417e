// Builds a battle: the map, what stands on it, both sides, and the banners that open it.
#pragma once

#include "battle/rules/BattleState.h"
#include "engine/Object.h"
#include "engine/Routine.h"

class CBattleInnerManager;
class CBattleEnemyUnit;
struct CSaveCard;
struct CSaveSingleDeck;

class BattleSetUp {
public:
    explicit BattleSetUp(CBattleInnerManager& battle) : battle(battle) {}

    // From the scene's start hook: reads the parameters and opens the overlay's views.
    void start();
    // The whole set-up, once, over some frames: the field is still covered. Leaves the phase INITIAL at once.
    void PhaseInitial();

    // One more enemy in a running battle; none without such an enemy.
    CBattleEnemyUnit* AddEnemyUnit(int index, const std::string& enemyId, TilePos pos);

private:
    // One of the player's side: its frame in the deck, and its card.
    struct Member {
        int frame;
        std::shared_ptr<CSaveCard> card;
        bool isFriend = false;
    };

    void SetOverlayView();
    engine::Routine make();
    void begin(); // once all is there

    void setMapInit();
    void makeMapPicture();
    void makeTiles(const CActiveMapData& map);
    template <class Unit>
    Unit& makeUnit();
    void makeMapObjectUnits();
    std::vector<Member> members();
    void giveFirstEquipment(CSaveSingleDeck& deck);
    engine::Routine makeUserUnits();
    void makeEnemyUnits();
    void makeUserLeaderSkill();
    void makeComputerPlayers(const std::string& enemyWeights);
    void prepareFooter();

    std::optional<BattleState::PHASE> firstPhase();
    engine::Routine open(std::string winCondition, BattleState::PHASE first);
    void playOpening(const std::string& winCondition, BattleState::PHASE afterwards);
    bool isComplete() const; // there is something to fight
    void leave();

    bool isResumed_ = false;                    // it goes on after an interruption
    std::string wantedMap_;                     // empty: the one that is there
    engine::Ref<engine::Object> m_OverlayBlack; // hides the field while it is built
    CBattleInnerManager& battle;
};
