// A unit's experience, running through its levels. It goes when it is done. Nothing shows it yet.
#pragma once

#include "toolkit/action/Action.h"

#include <string>

class CBattleExpGauge : public Vel::Action {
public:
    // Before it starts.
    void setData(int nowExp, int addExp, std::string characterId, engine::Callback<void()> done);

    engine::Ref<engine::Object> expBar, expRemain, levelUp;
    void start() override;
    REFLECT(CBattleExpGauge, expBar, expRemain, levelUp)

private:
    void showAnimation();

    int m_NowExp = 0, m_AddExp = 0;
    std::string m_CharacterId;
    engine::Callback<void()> m_Callback;
};
