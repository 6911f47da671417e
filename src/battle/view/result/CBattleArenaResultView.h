// The end of an arena battle, won or lost: the points that it brought, and how far they lead up.
#pragma once

#include "battle/view/result/LevelGauge.h"
#include "engine/scene/Template.h"
#include "toolkit/DataRef.h"
#include "toolkit/action/Action.h"

class Combatant;

class CBattleArenaResultView : public Vel::Action {
public:
    bool loseFlag = false;

    void storeOldData(const std::string& arenaId); // before the request
    // With its reply; the screen begins when it is shown.
    void setData(Vel::DataRef reply, const std::vector<Combatant*>& userUnits);
    void EndBattleResult();

    engine::Template rewardPopup;
    void start() override;
    REFLECT(CBattleArenaResultView, rewardPopup, EndBattleResult)

private:
    engine::Object& frameObject() const;
    LevelGauge floorGauge() const;

    void ShowResult();
    void showBanner();
    void showPoints();
    void showBonus(const char* row, bool isShown, const char* key);
    Vel::NodeRef makePointAnim();
    Vel::NodeRef makeFloorAnim(int topFloor);
    void showRewardPopup();

    int m_nOldPeriodPoint = 0, m_nOldAllPoint = 0, m_nOldFloor = 0, m_nOldSequence = 0;
    Vel::DataRef m_Data;
    std::string m_strArenaId;
};
