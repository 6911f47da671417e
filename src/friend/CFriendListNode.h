// Another player in a list of friends, with the actions that fit the list.
#pragma once

#include "engine/Component.h"
#include "engine/Newest.h"
#include "shell/lists/IListNode.h"

struct CSaveFriend;

class CFriendListNode : public engine::Component, public IListNode {
public:
    // The one that was made last.
    static CFriendListNode* I() { return engine::Newest<CFriendListNode>::get(); }

    void created() override;
    void UpdateData(const ListItem& item) override;
    // 1 accepts a request; 2 declines it, takes back the player's own, or ends the friendship.
    void SelectNode(int type);
    void showUserDataPop(); // the player's profile
    REFLECT(CFriendListNode, SelectNode, showUserDataPop)

private:
    std::shared_ptr<CSaveFriend> m_Data;
};
