/*
 * Shows a profile on one of two pages, Self or Others, and carries out what the player does there.
 * Changes to the player's own go into CSave at once and are redrawn from there; opened_ keeps the
 * values from before, and leave() compares the two, sends the difference and takes it back if
 * refused. For another player m_friendProfile is set by the reply, and it also tells leave() that
 * there is nothing to send.
 */
#include "profile/CUserProfileDialog.h"

#include "data/Arena.h"
#include "data/CData.h"
#include "deck/CFriendSupportList.h"
#include "engine/device/Device.h"
#include "engine/text/Characters.h"
#include "friend/CFriendUI.h"
#include "net/CResource.h"
#include "net/NetResult.h"
#include "profile/IconChoice.h"
#include "shell/dialogs/Confirm.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CInnerManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"
#include "toolkit/DataStore.h"
#include "toolkit/Format.h"
#include "toolkit/Parts.h"
#include "toolkit/TimeAgo.h"

namespace {

constexpr float expGaugeWidth = 263;

} // namespace

void CSceneManager::showUserProfileDialog(int userId) {
    engine::Object* const dialog = GetUserProfileDialog();
    if (dialog) dialog->get<CUserProfileDialog>()->ShowUserData(userId);
}

void CUserProfileDialog::ShowUserData(int userId) {
    const bool isSelf = userId == CSave::I()->getUserId();
    Self->setActive(isSelf);
    Others->setActive(!isSelf);
    if (isSelf) {
        // Taken before anything can be edited, because leave() measures changes against it.
        opened_ = Profile::now();
        setSelf();
        return appear();
    }
    CNetwork::I()->GetFriendProfile(userId,
        underLoading(
            then([this](int, int friendStatus, const FriendRef& player, const CNetwork::Supporters& units) {
                // The dialog may have been closed while the request was under way.
                if (!isAlive()) return;
                m_friendProfile = player;
                m_friendUnits = units;
                if (player) return setOthers(friendStatus);
                // With no player to show, the dialog goes without ever having appeared.
                object().destroy();
                notice("ユーザーエラー", "対象のユーザーは見つかりませんでした");
            })));
}

// Both pages name these children alike, so the same code fills either.
void CUserProfileDialog::showCommon(const engine::Object& page, int rank, const std::string& name,
    const std::string& comment, const std::string& icon) {
    parts::write(page, "lv", std::to_string(rank));
    parts::write(page, "name", name);
    parts::write(page, "comment", comment);
    parts::setPicture(page, "icon", CResource::I()->getProfileIcon(icon));
}

// --- the player's own ---

void CUserProfileDialog::setSelf() {
    const CSave& save = *CSave::I();
    const CData& data = *CData::I();
    showCommon(*Self, save.getRank(), save.getName(), save.getMessage(), save.GetIconId());
    parts::write(*Self, "id", save.GetDisplayId());

    const CTArenaData* const arena = data.getArenaDataInType(CTArenaData::Type::PERMANENT);
    // Without a permanent arena, or without a record in it, both counts show "--".
    const auto record = arena ? save.getArenaDetail(arena->id) : nullptr;
    parts::write(*Self, "win", "勝利数：" + (record ? std::to_string(record->win_count) : "--"));
    parts::write(
        *Self, "maxWin", "最大勝利数：" + (record ? std::to_string(record->max_win_sequence) : "--"));

    const int needed = data.getNeedExpNextRank(save.getExp());
    parts::write(*Self, "next", "あと" + Vel::grouped(needed));
    // Progress is capped at 1, so the bar never grows beyond 263; a progress of 0.5 makes it 131.5
    // wide.
    parts::setWidth(*Self, "ExpGauge", expGaugeWidth * std::min(data.getExpProgress(save.getExp()), 1.f));
}

// What is entered later would never be sent.
bool CUserProfileDialog::canChange() const {
    return isAlive() && !isClosing();
}

void CUserProfileDialog::StartEditName() {
    const auto entered = [this](int dialog, const std::string& name) {
        // The input dialog goes whatever was entered, so after a refused name the player has to
        // open it again.
        CSceneManager::I()->hideTextInputDialog(dialog);
        if (!canChange()) return;
        if (name.empty()) return notice("注意", "名前は１文字以上１２文字以内で\n入力してください");
        if (engine::isBlank(name)) return notice("注意", "名前は空白にできません");
        // This changes the save only; the server hears of it in leave().
        CSave::I()->changeName(name);
        setSelf();
    };
    CSceneManager::I()->ShowTextInputDialog("ユーザー名変更", "名前を入力してください(最大12文字)",
        "※一部使用出来ない言葉があります", "", 12, true, then(entered), {}, CSave::I()->getName());
}

void CUserProfileDialog::StartEditComment() {
    const auto entered = [this](int dialog, const std::string& comment) {
        CSceneManager::I()->hideTextInputDialog(dialog);
        // An empty comment is dropped without a notice, and the old one stays.
        if (comment.empty() || !canChange()) return;
        CSave::I()->changeMessage(comment);
        setSelf();
    };
    CSceneManager::I()->ShowTextInputDialog("コメント変更", "コメントを入力してください(最大25文字)",
        "※一部使用出来ない言葉があります", "", 25, true, then(entered), {}, CSave::I()->getMessage());
}

void CUserProfileDialog::showIconList() {
    chooseIcon(CSave::I()->GetIconId(), then([this](const std::string& icon) {
        if (!canChange()) return;
        CSave::I()->ChangeIconId(icon);
        setSelf();
    }));
}

void CUserProfileDialog::CopyId() {
    engine::Device::copyText(CSave::I()->GetDisplayId());
}

void CUserProfileDialog::ShowSupportList() {
    // Going through leave() sends pending changes first; the deck screen opens only when the
    // dialog has closed.
    leave(then([] {
        CInnerManager::OpenScreen("deck", sceneParams({{"menu", std::string("SupportDeck")}}), true);
    }));
}

// --- closing ---

CUserProfileDialog::Profile CUserProfileDialog::Profile::now() {
    const CSave& save = *CSave::I();
    return {save.getName(), save.getMessage(), save.GetIconId()};
}

// Whatever a reply has brought meanwhile stays.
void CUserProfileDialog::Profile::restoreWhere(const Profile& refused) const {
    // Each field is judged alone. If the name was A and B was refused, a save that still says B
    // goes back to A, but one that says C by now keeps C.
    CSave& save = *CSave::I();
    if (save.getName() == refused.name) save.changeName(name);
    if (save.getMessage() == refused.message) save.changeMessage(message);
    if (save.GetIconId() == refused.icon) save.ChangeIconId(icon);
}

void CUserProfileDialog::Close() {
    leave({});
}

void CUserProfileDialog::leave(engine::Callback<void()> gone) {
    if (isClosing()) return;
    const Profile changed = Profile::now();
    // Another player's profile, or an unchanged one, closes without a request.
    if (m_friendProfile || changed == opened_) return closeAnd(gone);

    // The old and the new values are copied in, because the answer may come after the dialog is
    // gone; past the isAlive() line nothing here may touch a member.
    const auto answered = [this, gone, changed, before = opened_](int result) {
        // Closes on failure too; the notice then follows on its own.
        if (isAlive()) closeAnd(gone);
        if (result == NET_OK) {
            if (COverlayManager* overlay = COverlayManager::I()) overlay->UpdateHomeHeader();
            return;
        }
        // Undone before either notice, so that the save no longer holds the refused values.
        before.restoreWhere(changed);
        if (result == NET_FORBIDDEN_WORD)
            return notice(CMSG::T("INPUT_TEXT_ERROR"), CMSG::T("INPUT_TEXT_NOT_ALLOWED"));
        notice("プロフィール変更失敗", "プロフィールの変更に失敗しました");
    };
    // All three fields are sent, even if only one differs.
    CNetwork::I()->ChangeProfile(
        Vel::C::makeDict("name", changed.name, "message", changed.message, "icon", changed.icon),
        underLoading(then(answered)));
}

// --- another player's ---

void CUserProfileDialog::setOthers(int friendStatus) {
    // Needs m_friendProfile, which ShowUserData has checked before the call.
    const CSaveFriend& player = *m_friendProfile;
    showCommon(*Others, player.rank, player.name, player.message, player.icon);
    parts::write(*Others, "win", "勝利数： " + std::to_string(player.arenaWinCount));
    parts::write(*Others, "maxWin", "最大連勝数： " + std::to_string(player.arenaMaxWin));
    parts::write(*Others, "lastLogin", "最終ログイン：" + Vel::timeAgo(player.LastLogin));

    const auto isAny = [friendStatus](std::initializer_list<int> codes) {
        return std::ranges::find(codes, friendStatus) != codes.end();
    };
    // The status is a result code: NET_OK offers a request, and the other states have two codes
    // each. A code that is not listed leaves all five hidden.
    FriendRequest->setActive(isAny({NET_OK}));
    FriendCancel->setActive(isAny({NET_REQUEST_SENT, NET_REQUEST_SENT_TOO}));
    FriendDecline->setActive(isAny({NET_REQUEST_RECEIVED, NET_REQUEST_RECEIVED_TOO}));
    FriendAccept->setActive(isAny({NET_REQUEST_RECEIVED, NET_REQUEST_RECEIVED_TOO}));
    FriendDelete->setActive(isAny({NET_ALREADY_FRIENDS, NET_ALREADY_FRIENDS_TOO}));
    appear();
}

void CUserProfileDialog::ShowFriendSupport() {
    // The units came with the profile, so no further request is needed.
    if (auto* dialog = Popup::open<CFriendSupportList>(engine::Template("deck/friend_support")))
        dialog->SetDeck(m_friendUnits, "", m_friendProfile->message);
}

void CUserProfileDialog::Request() {
    if (!m_friendProfile) return;
    const CSaveFriend& player = *m_friendProfile;
    askForFriendship(player, player.displayId, player.lastLogin, then([this] {
        // The friend list is refreshed even if this dialog has gone; only closing needs it alive.
        if (CFriendUI* friends = CFriendUI::I()) friends->UpdateList();
        if (isAlive()) Close();
    }));
}

void CUserProfileDialog::take(FriendStep step) {
    if (!m_friendProfile) return;
    // The callback keeps its own reference to the player, since tellOfStep may run after the
    // dialog has gone.
    askForStep(step, m_friendProfile, then([this, step, player = m_friendProfile](int result) {
        if (result == NET_OK) {
            if (CFriendUI* friends = CFriendUI::I()) friends->UpdateList();
            tellOfStep(step, *player);
        } else {
            notice(CMSG::T("NETWORK_ERROR_TITLE"), CMSG::T("NETWORK_ERROR_MESSAGE", result));
        }
        // A failed step closes the dialog as well.
        if (isAlive()) Close();
    }));
}
