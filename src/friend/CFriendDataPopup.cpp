/*
 * Hands a chosen action to the newest friend row, if there is one, and removes itself when told
 * to.
 */
#include "friend/CFriendDataPopup.h"

#include "friend/CFriendListNode.h"

void CFriendDataPopup::created() {
    engine::Newest<CFriendDataPopup>::set(*this);
}

void CFriendDataPopup::SelectNode(int type) {
    if (CFriendListNode* node = CFriendListNode::I()) node->SelectNode(type);
}

void CFriendDataPopup::HideUserDataPop() {
    object().destroyLater();
}
