// A unit's stats, counting from one level to another. Its template is battle/result/level_up; nothing shows it
// yet.
#pragma once

#include "data/Unit.h"
#include "toolkit/action/Action.h"

#include <optional>

class CBattleLevelUp : public Vel::Action {
public:
    // Before it starts.
    void setCharacter(int oldLevel, int newLevel, std::optional<CTCharacter> old,
        std::optional<CTCharacter> now, engine::Callback<void()> closed);
    void ClickFrame();

    void start() override;
    REFLECT(CBattleLevelUp, ClickFrame)

private:
    void setStatus();
    void startAction();

    std::optional<CTCharacter> oldData, newData;
    int m_nOldLevel = 0, m_nNewLevel = 0;
    engine::Callback<void()> m_Callback;
};
