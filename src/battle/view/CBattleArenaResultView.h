// The end of an arena battle, won or lost.
#pragma once

#include "engine/scene/Template.h"
#include "toolkit/DataStore.h"
#include "toolkit/action/Action.h"

class Combatant;

class CBattleArenaResultView : public Vel::Action {
public:
    // False unless the owner sets it, and not among the names in REFLECT below.
    bool loseFlag = false;

    void storeOldData(const std::string& arenaId); // before the request
    // Takes the reply, so it belongs after storeOldData(), which is meant for the time before the
    // request.
    void setData(Vel::DataRef reply, const std::vector<Combatant*>& userUnits);
    void EndBattleResult();

    engine::Template rewardPopup;
    void start() override;
    REFLECT(CBattleArenaResultView, rewardPopup, EndBattleResult)

private:
    int m_nOldPeriodPoint = 0, m_nOldAllPoint = 0, m_nOldFloor = 0, m_nOldSequence = 0;
    Vel::DataRef m_Data;
    std::string m_strArenaId;
};
