// The end of a battle, once it is decided: the last banner, the request to the server, the result, and the
// way back to the menu.
//
// A result is shown only when the server has answered with one. Otherwise the player may send it again, or
// leave: then the device keeps a quest's battle, which the title offers to go on with. An arena's is lost.
#pragma once

#include "engine/Object.h"
#include "engine/Routine.h"

#include <array>
#include <functional>
#include <string>

class CBattleArenaResultView;
class CBattleInnerManager;
class CBattleResultView;
struct CBattleResultData;

class BattleEnd {
public:
    explicit BattleEnd(CBattleInnerManager& battle) : battle(battle) {}

    // The banner, which stays until it is touched.
    void toEndAnimation(bool win);
    // It was touched.
    void EndWinView();
    void EndLoseView();

    void PhaseShowResult();
    void PhaseShowResultLose();
    void PhaseShowArenaResult() { endArena(true); }
    void PhaseEndBattle();

    void DecideButtonInResult(); // the result was read

    // Which missions the player has achieved, now or before.
    std::array<bool, 3> earnedStars() const;

    // Leaves without forgetting a quest's battle: it is offered again at the next start.
    void toMenu();

private:
    void leaveBanner();

    void sendVictory();
    void victorySent(int result, const CBattleResultData& data);
    void showVictory(const CBattleResultData& data);

    bool isRankingArena() const; // else the permanent one
    void endArena(bool win);
    void sendArena(bool win);

    // Asks the player whether to send the result again or to leave without it.
    void offerToSendAgain(std::function<void()> send);
    // Leaves once the player has read what went wrong, if anything did.
    engine::Routine leaveWhenRead();

    int WinLoseAnimationIndex = 0; // the effect that loops until it is touched
    std::array<bool, 3> stars_{};
    engine::Ref<CBattleResultView> view_;
    engine::Ref<CBattleArenaResultView> arenaView_;
    CBattleInnerManager& battle;
};
