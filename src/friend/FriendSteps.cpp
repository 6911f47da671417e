/*
 * Carries a step between two players from the question to the server, and words the notices about
 * its outcome. Known players go through a table that gives each step its texts and its server
 * call, while an offer to a stranger is sent by ID. Answers arrive after the asking function has
 * returned, so the lambdas hold copies of what they need.
 */
#include "friend/FriendSteps.h"

#include "engine/text/Markup.h"
#include "net/NetResult.h"
#include "shell/dialogs/Confirm.h"
#include "shell/overlay/UnderLoading.h"
#include "toolkit/CMSG.h"

namespace {

struct Step {
    const char *title, *question; // keys
    FRIEND_ACTION action;
    void (CNetwork::*send)(const CSaveFriend*, CNetwork::Done);
    const char *doneTitle, *done; // {0} is the other player
};

// By FriendStep.
const Step STEPS[] = {
    {"FRIEND_REQUESTED_TITLE", "FRIEND_REQUEST_ACCEPT", FRIEND_ACTION::ACCEPT, &CNetwork::ProcessRequest,
        "フレンド登録", "{0}さんとフレンドになりました"},
    {"FRIEND_REQUESTED_TITLE", "FRIEND_REQUEST_DECLINE", FRIEND_ACTION::DECLINE, &CNetwork::ProcessRequest,
        "フレンド登録", "{0}さんからの申請を断りました"},
    {"FRIEND_REQUEST_TITLE", "FRIEND_REQUEST_CNACEL", FRIEND_ACTION::DELETE, &CNetwork::CancelRequest,
        "フレンド登録", "申請を取り消しました"},
    {"FRIEND_DELETE_TITLE", "FRIEND_DELETE_MESSAGE", FRIEND_ACTION::DELETE, &CNetwork::DeleteFriend,
        "フレンド削除", "{0}さんをフレンドから削除しました"},
};

} // namespace

void askForStep(FriendStep step, const FriendRef& friend_, CNetwork::Done done) {
    const Step& asked = STEPS[int(step)];
    // Only the row is captured by reference, which is fine for a static table. The shared pointer
    // keeps the record alive until the player answers.
    const auto send = [&asked, friend_, done] {
        // Written only after a yes, so a refused question leaves the record as it was. It has to
        // precede the call: accepting and declining share ProcessRequest and differ only in this
        // field.
        friend_->action = asked.action;
        (CNetwork::I()->*asked.send)(friend_.get(), underLoading(done));
    };
    confirm(CMSG::T(asked.title), CMSG::T(asked.question, engine::asTyped(friend_->name), friend_->rank),
        {engine::nobody, send});
}

void tellOfStep(FriendStep step, const CSaveFriend& friend_) {
    const Step& over = STEPS[int(step)];
    // These texts are written out in the table, not looked up by key. The name is passed for each
    // step, though the text for CANCEL has no {0} to put it in.
    notice(over.doneTitle, CMSG::F(over.done, engine::asTyped(friend_.name)));
}

void askForFriendship(const CSaveFriend& stranger, const std::string& id, const std::string& lastLogin,
    engine::Callback<void()> sent) {
    const auto answered = [sent](int result) {
        if (result != NET_OK) return tellRequestError(result);
        notice(CMSG::T("FRIEND_SEARCH_TITLE"), "リクエストを送信しました");
        sent();
    };
    const auto send = [id, answered] {
        CNetwork::I()->FriendRequest(id, underLoading(CNetwork::Done(engine::nobody, answered)));
    };
    confirm(CMSG::T("FRIEND_REQUEST_TITLE"),
        CMSG::T("FRIEND_REQUEST_MESSAGE", engine::asTyped(stranger.name), stranger.rank, lastLogin),
        {engine::nobody, send});
}

void tellRequestError(int result) {
    // Stays for a result without a case below, such as an OK that found no player.
    const char* message = "FRIEND_SEARCH_MESSAGE";
    switch (result) {
    case NET_FRIEND_IS_ONESELF: message = "FRIEND_SEARCH_ERROR_SELF"; break;
    case NET_FRIENDS_FULL: message = "FRIEND_SEARCH_ERROR_FULL"; break;
    case NET_ALREADY_FRIENDS:
    case NET_ALREADY_FRIENDS_TOO: message = "FRIEND_SEARCH_ALREADY_FRIEND"; break;
    case NET_REQUEST_SENT:
    case NET_REQUEST_SENT_TOO: message = "FRIEND_SEARCH_ALREADY_REQUESTING"; break;
    case NET_REQUEST_RECEIVED:
    case NET_REQUEST_RECEIVED_TOO: message = "FRIEND_SEARCH_ALREADY_REQUESTED"; break;
    }
    notice(CMSG::T("FRIEND_SEARCH_TITLE"), CMSG::T(message));
}
