// A popup with the actions for another player, those of the row that was made last. No scene of the game uses
// it yet.
#pragma once

#include "engine/Newest.h"
#include "toolkit/action/Action.h"

class CFriendDataPopup : public Vel::Action {
public:
    // The newest one.
    static CFriendDataPopup* I() { return engine::Newest<CFriendDataPopup>::get(); }

    void SelectNode(int type); // as CFriendListNode::SelectNode
    void HideUserDataPop();

    void created() override;
    REFLECT(CFriendDataPopup, SelectNode, HideUserDataPop)
};
