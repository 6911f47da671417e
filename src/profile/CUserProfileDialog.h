// A player's profile. The player's own can be changed: everything at once goes to the server when the dialog
// closes. Another player's offers what fits the friendship.
#pragma once

#include "friend/FriendSteps.h"
#include "shell/dialogs/Popup.h"
#include "shell/overlay/Panel.h"

inline constexpr Panel GetUserProfileDialog{"profile/dialog", Panel::MODAL};

class CUserProfileDialog : public Popup {
public:
    // Another player's profile opens when the server has told it.
    void ShowUserData(int userId);
    void Close();

    // --- the player's own ---
    void StartEditName();
    void StartEditComment();
    void showIconList();
    void CopyId();
    void ShowSupportList(); // leaves for the editor of the support deck

    // --- another player's ---
    void ShowFriendSupport(); // the units that the player lends
    void Request();
    void Accept() { take(FriendStep::ACCEPT); }
    void Decline() { take(FriendStep::DECLINE); }
    void Cancel() { take(FriendStep::CANCEL); }
    void Delete() { take(FriendStep::DELETE); }

    engine::Ref<engine::Object> Self, Others;
    engine::Ref<engine::Object> FriendRequest, FriendDecline, FriendAccept, FriendCancel, FriendDelete;

    REFLECT(CUserProfileDialog, Self, Others, FriendRequest, FriendDecline, FriendAccept, FriendCancel,
        FriendDelete, Close, StartEditName, StartEditComment, showIconList, CopyId, ShowSupportList,
        ShowFriendSupport, Request, Accept, Decline, Cancel, Delete)

private:
    // What the player can change.
    struct Profile {
        std::string name, message, icon;
        static Profile now();
        void restoreWhere(const Profile& refused) const;
        bool operator==(const Profile&) const = default;
    };

    bool canChange() const;
    void setSelf();
    void setOthers(int friendStatus);
    void showCommon(const engine::Object& page, int rank, const std::string& name, const std::string& comment,
        const std::string& icon);
    void leave(engine::Callback<void()> gone);
    void take(FriendStep step);

    FriendRef m_friendProfile;          // none for the player's own
    CNetwork::Supporters m_friendUnits; // that the other player lends
    Profile opened_;
};
