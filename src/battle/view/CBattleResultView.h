// The end of a quest battle that was won: stars, experience, rewards.
#pragma once

#include "engine/draw/Sprite.h"
#include "engine/scene/Template.h"
#include "net/CBattleResultData.h"
#include "toolkit/action/Action.h"

class Combatant;

class CBattleResultView : public Vel::Action {
public:
    // In this order: the first before the request, the others with its reply.
    void setOldPlayerData();
    void setData(CBattleResultData data, std::vector<Combatant*> userUnits);
    void ShowResult(const std::string& title, const std::string& info, bool star1, bool star2, bool star3,
        int difficulty);
    void startAnim(engine::Callback<void()> closable);

    void EndBattleResult();

    engine::Template stepRewardPopup;
    engine::SpritePtr rewardBase;
    REFLECT(CBattleResultView, stepRewardPopup, rewardBase, EndBattleResult)

private:
    bool m_star1 = false, m_star2 = false, m_star3 = false;
    CBattleResultData m_Data;
    std::vector<Combatant*> m_UserUnits;
    int m_nOldPlayerExp = 0, m_nOldPlayerRank = 0;
};
