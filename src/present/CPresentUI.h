// The present box: what the server has granted waits here until the player receives it, one by one or all at
// once.
#pragma once

#include "engine/Newest.h"
#include "engine/ui/Button.h"
#include "shell/lists/SlidingList.h"
#include "shell/overlay/CCommonAction.h"
#include "shell/overlay/Panel.h"
#include "toolkit/DataRef.h"

struct CSavePresent;

inline constexpr Panel GetPresentObject{"present/box"};

class CPresentUI : public CCommonAction {
public:
    // The box that was opened last; none when it is gone.
    static CPresentUI* I() { return engine::Newest<CPresentUI>::get(); }

    // Asks the server for what has come meanwhile, calls back, and shows it.
    void setPresentList(engine::Callback<void()> callback);
    // Shows what is in the box now.
    void UpdatePresent();

    void receive(const std::shared_ptr<CSavePresent>& present);
    void getAll_Button();

    // What was received before: nothing keeps it so far, and no button leads there.
    void switchList();
    void showRewardPresentList() { switchList(); }
    void showPresentRecordList();

    engine::Template PresentListNodeTemplate;
    engine::Ref<engine::Button> AllReceiveButton;

    void created() override;
    REFLECT(CPresentUI, PresentListNodeTemplate, AllReceiveButton, getAll_Button, switchList,
        showRewardPresentList, showPresentRecordList)

private:
    using Received = std::optional<std::vector<Vel::DataRef>>;
    void ask(const std::vector<std::string>& ids, std::function<void(const std::vector<Vel::DataRef>&)> got);
    void showState();

    SlidingList showingList{*this};
    std::vector<std::shared_ptr<CSavePresent>> recordList;
};
