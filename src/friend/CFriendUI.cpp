/*
 * Fills one panel from the saved friend lists: a tab picks the status to list or brings up the
 * search field. Switching tabs lets the shown rows leave first and builds the new ones afterwards.
 * An action chosen on a row goes through askForStep, and its answer comes back here to count and
 * list anew. The lit tab, the text for an empty list and the rows all follow m_type, so it is set
 * before they are refreshed.
 */
#include "friend/CFriendUI.h"

#include "engine/text/Characters.h"
#include "net/NetResult.h"
#include "shell/overlay/UnderLoading.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"
#include "toolkit/TimeAgo.h"

namespace {

// Where the next friend may come from.
std::string noFriends() {
    const bool isAsked = !CSave::I()->GetFriendList(FRIEND_STATUS::REQUESTED).empty();
    return std::string("フレンドはまだいません\n") +
           (isAsked ? "「届いた申請」を見てみましょう" : "「さがす」から申請できます");
}

std::string withHyphens(std::string id) {
    // Old hyphens go first, so text that already has some is grouped afresh: "123-4567" becomes
    // "1234567" and then "123-456-7". A hyphen is written only ahead of a further group, so none
    // is left at the end.
    std::erase(id, '-');
    std::string written;
    for (std::string_view rest = id; !rest.empty();) {
        const std::string_view part = engine::firstCharacters(rest, 3);
        written.append(written.empty() ? "" : "-").append(part);
        rest.remove_prefix(part.size());
    }
    return written;
}

} // namespace

void CFriendUI::created() {
    engine::Newest<CFriendUI>::set(*this);
    parts::write(*FriendSearch, "MyInfo/ID/text", CSave::I()->GetDisplayId());
    showCount();
    lightTab();
    showType();
}

void CFriendUI::showCount() {
    const CSave& save = *CSave::I();
    parts::write(object(), "friendNum/num",
        std::to_string(save.GetFriendList(FRIEND_STATUS::FRIEND).size()) + "/" +
            std::to_string(save.GetMaxFriendNum()));
}

// --- tabs ---

void CFriendUI::SwitchType(DISPLAY_TYPE type) {
    if (type != m_type) open(type);
}

void CFriendUI::UpdateList() {
    showCount();
    open(m_type);
}

void CFriendUI::open(DISPLAY_TYPE type) {
    // A tap while the rows still move is dropped before m_type changes, so the lit tab and the
    // list can't disagree.
    if (showingList.isMoving()) return;
    m_type = type;
    lightTab();
    FriendSearch->setActive(false);
    parts::show(object(), "nobody", false);
    showingList.leave([this] { showType(); });
}

void CFriendUI::lightTab() {
    // Tabs count from 0 and types from 1: tabs[0] is lit for LIST, tabs[3] for SEARCH.
    for (size_t i = 0; i < tabs.size(); ++i) parts::show(*tabs[i], "on", int(i) + 1 == m_type);
}

void CFriendUI::showType() {
    FriendSearch->setActive(m_type == SEARCH);
    if (m_type == SEARCH) return inputField->setText("");

    const FRIEND_STATUS status = m_type == LIST         ? FRIEND_STATUS::FRIEND
                                 : m_type == REQUESTING ? FRIEND_STATUS::REQUESTING
                                                        : FRIEND_STATUS::REQUESTED;
    const auto friends = CSave::I()->GetFriendList(status);
    parts::write(object(), "nobody", m_type == LIST ? noFriends() : "申請はありません");
    parts::show(object(), "nobody", friends.empty());
    showingList.show(*object().find("List"), FriendListNodeTemplate, friends,
        then([this](const ListItem& item) { process(item.as<CSaveFriend>()); }));
}

// A node has chosen the action.
void CFriendUI::process(const FriendRef& friend_) {
    // The status decides first. The chosen action matters only for a request that was received,
    // and there whatever isn't ACCEPT declines.
    const FriendStep step = friend_->status == FRIEND_STATUS::FRIEND       ? FriendStep::DELETE
                            : friend_->status == FRIEND_STATUS::REQUESTING ? FriendStep::CANCEL
                            : friend_->action == FRIEND_ACTION::ACCEPT     ? FriendStep::ACCEPT
                                                                           : FriendStep::DECLINE;
    askForStep(step, friend_, then([this](int) {
        // The answer comes after a dialog and a server call, and the panel may have gone by then.
        if (!isRunning()) return;
        showCount();
        showingList.drop();
        showType();
    }));
}

// --- search ---

void CFriendUI::OnValueChanged() {
    inputField->setText(withHyphens(inputField->text()));
    inputField->moveCaretToEnd();
}

void CFriendUI::Search() {
    const std::string id = inputField->text();
    if (id.empty()) return;
    // The ID is copied because the request goes to the player that was searched for, even if the
    // field has changed since.
    CNetwork::I()->SearchFriend(id, underLoading(then([this, id](int result, const FriendRef& stranger) {
        if (!isRunning()) return;
        // An OK without a player ends here too, and gets the general message.
        if (result != NET_OK || !stranger) return tellRequestError(result);
        askForFriendship(*stranger, id, Vel::timeAgo(stranger->LastLogin), {});
    })));
}
