#include "friend/CFriendDataPopup.h"

#include "friend/CFriendListNode.h"

namespace {

engine::Ref<CFriendDataPopup> newestPopup;

} // namespace

CFriendDataPopup* CFriendDataPopup::I() {
    return newestPopup.get();
}

void CFriendDataPopup::created() {
    Action::created();
    newestPopup = this;
}

void CFriendDataPopup::SelectNode(int type) {
    if (CFriendListNode* node = CFriendListNode::I()) node->SelectNode(type);
}

void CFriendDataPopup::HideUserDataPop() {
    object().destroyLater();
}
