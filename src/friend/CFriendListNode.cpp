/*
 * Shows one player of a friend list and turns a pressed button into an action. The status decides
 * which button is visible and what SelectNode() means; the chosen action is written into the
 * shared record, which is then sent up to the list's owner.
 */
#include "friend/CFriendListNode.h"

#include "net/CResource.h"
#include "shell/scenes/CSceneManager.h"
#include "state/PlayerRecords.h"
#include "toolkit/Parts.h"
#include "toolkit/TimeAgo.h"

void CFriendListNode::created() {
    engine::Newest<CFriendListNode>::set(*this);
}

void CFriendListNode::UpdateData(const ListItem& item) {
    const auto friend_ = item.as<CSaveFriend>();
    // Compares pointers, so a record that was changed in place is not drawn again.
    if (!friend_ || friend_ == m_Data) return;
    m_Data = friend_;
    parts::write(object(), "Status/lv", std::to_string(friend_->rank));
    parts::write(object(), "Status/lastLogin", "最終ログイン" + Vel::timeAgo(friend_->LastLogin));
    parts::write(object(), "Status/name", friend_->name);
    parts::write(object(), "Status/comment", friend_->message);
    parts::setPicture(object(), "Character/charaIcon", CResource::I()->getProfileIcon(friend_->icon));
    parts::show(object(), "delete", friend_->status == FRIEND_STATUS::FRIEND);
    parts::show(object(), "cancel", friend_->status == FRIEND_STATUS::REQUESTING);
    parts::show(object(), "denial", friend_->status == FRIEND_STATUS::REQUESTED);
}

void CFriendListNode::SelectNode(int type) {
    if (!m_Data) return;
    const bool isRequest = m_Data->status == FRIEND_STATUS::REQUESTED;
    // Only a received request can be accepted. Any type other than 1 declines such a request, and
    // otherwise becomes DELETE, also for a request of the player's own.
    if (type == 1 && !isRequest) return;
    m_Data->action = type == 1   ? FRIEND_ACTION::ACCEPT
                     : isRequest ? FRIEND_ACTION::DECLINE
                                 : FRIEND_ACTION::DELETE;
    object().sendUp("SelectListNodeCallback", ListItem(m_Data));
}

void CFriendListNode::showUserDataPop() {
    if (m_Data) CSceneManager::I()->showUserProfileDialog(m_Data->friendId);
}
