// The end of a quest battle that was won: stars, experience, rewards.
#pragma once

#include "battle/view/result/LevelGauge.h"
#include "engine/scene/Template.h"
#include "net/CBattleResultData.h"
#include "toolkit/action/Action.h"

#include <array>

class Combatant;
struct CTBattleData;
struct CTBattleDetail;
struct CTReward;

class CBattleResultView : public Vel::Action {
public:
    // In this order: the first before the request, the others with its reply.
    void setOldPlayerData();
    void setData(CBattleResultData data, std::vector<Combatant*> userUnits);
    void ShowResult(const std::string& title, const std::string& info, bool star1, bool star2, bool star3,
        int difficulty);
    void startAnim(engine::Callback<void()> closable);

    void EndBattleResult();

    engine::Template stepRewardPopup, rewardCell;
    REFLECT(CBattleResultView, stepRewardPopup, rewardCell, EndBattleResult)

private:
    engine::Object& frameObject() const;
    LevelGauge rankGauge() const;

    void setUnits(const CTBattleData& battleData, const CTBattleDetail& detail);
    void setRewardItems();
    void addRewardCell(int place, const CTReward& reward, const std::string& count);
    void showStepRewards();

    Vel::NodeRef makeStarAnim() const;
    Vel::NodeRef makeExpAnim(); // the player's rank
    bool hasFragment() const;
    void showNotice(bool isDue, const std::string& title, const std::string& message);

    std::array<bool, 3> stars_{};
    CBattleResultData m_Data;
    std::vector<Combatant*> m_UserUnits;
    int m_nOldPlayerExp = 0, m_nOldPlayerRank = 0;
};
