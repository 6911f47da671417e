// Shows a row of the quest menu: its banner, and how long a quest still runs.
#pragma once

#include "engine/text/Text.h"
#include "quest/CBattleMenuObject.h"
#include "shell/lists/IListNode.h"
#include "toolkit/action/Action.h"

class CBattleMenuNode : public Vel::BaseBehaviour, public IListNode {
public:
    void setChildren() override;
    void UpdateData(const ListItem& item) override;
    void SelectNode() { object().sendUp("SelectListNodeCallback", m_data); }

    REFLECT(CBattleMenuNode, SelectNode)

private:
    engine::Ref<engine::Text> information;
    engine::Ref<engine::Object> time;
    ListItem m_data;
};
