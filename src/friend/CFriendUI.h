// The player's friends, the requests that were sent and received, and the search for others by their ID.
#pragma once

#include "engine/Newest.h"
#include "engine/ui/InputField.h"
#include "friend/FriendSteps.h"
#include "shell/lists/SlidingList.h"
#include "shell/overlay/CCommonAction.h"
#include "shell/overlay/Panel.h"

inline constexpr Panel GetFriendObject{"friend/panel"};

class CFriendUI : public CCommonAction {
public:
    // The one that was opened last; none when it is gone.
    static CFriendUI* I() { return engine::Newest<CFriendUI>::get(); }

    enum DISPLAY_TYPE { LIST = 1, REQUESTING, REQUESTED, SEARCH };
    REFLECT_NESTED_ENUM(DISPLAY_TYPE, LIST, REQUESTING, REQUESTED, SEARCH)
    void SwitchType(DISPLAY_TYPE type);
    // Shows what has changed.
    void UpdateList();

    void Search();
    void OnValueChanged(); // puts hyphens into the ID that is being typed

    engine::Template FriendListNodeTemplate;
    engine::Ref<engine::Object> FriendSearch;
    engine::Ref<engine::InputField> inputField;
    std::vector<engine::Ref<engine::Object>> tabs; // by type; the child "on" marks the one that is shown

    void created() override;
    REFLECT(
        CFriendUI, FriendListNodeTemplate, FriendSearch, inputField, tabs, SwitchType, Search, OnValueChanged)

private:
    void open(DISPLAY_TYPE type);
    void lightTab();
    void showType();
    void showCount();
    void process(const FriendRef& friend_);

    SlidingList showingList{*this};
    DISPLAY_TYPE m_type = LIST;
};
