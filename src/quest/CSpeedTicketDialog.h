// Asks how many speed tickets to use up on a battle: each is one run that the server settles without a fight,
// for the battle's stamina.
#pragma once

#include "data/Battle.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "shell/dialogs/Popup.h"
#include "shell/overlay/Panel.h"

inline constexpr Panel GetSpeedTicketDialogObject{"quest/speed_ticket", Panel::MODAL};

class CSpeedTicketDialog : public Popup {
public:
    // Calls back with the number once the player has agreed. Nothing shows for a battle that can't be
    // skipped.
    void ShowSpeedTicketPopup(
        const std::string& battleId, int difficulty, engine::Callback<void(int useTicketNum)> callback);
    // Adds to the number, or takes off it.
    void changeUseTickeNum(int num);
    // As many as the stamina lasts for, but one at least: the player then sees what is missing.
    void chooseMost();
    void Confirm();
    void Close() { close(); }

    engine::Ref<engine::Object> Tickets;
    engine::Ref<engine::Text> AP;
    engine::Ref<engine::Button> YesButton;

    REFLECT(CSpeedTicketDialog, Tickets, AP, YesButton, changeUseTickeNum, chooseMost, Confirm, Close)

private:
    void initialize();
    void setTicketInfo();

    std::string m_battleId;
    int m_difficulty = 0;
    const CTBattleDetail* battleDetailData = nullptr;
    int hasTicketNum = 0;
    int singleAp = 0; // for one run
    int maxUsableNum = 0;
    int useTickeNum = 0;
    engine::Callback<void(int)> chosen_;
};
