/*
 * Lets the player pick a number of speed tickets and hands it to the caller. ShowSpeedTicketPopup
 * stores the battle and the callback, has initialize fetch the tickets held and the price of one
 * run, then sets the limit of plays. Later changes pass through changeUseTickeNum, which keeps the
 * number in range and has setTicketInfo redraw it together with the stamina.
 */
#include "quest/CSpeedTicketDialog.h"

#include "data/CData.h"
#include "net/CResource.h"
#include "quest/CQuestManager.h"
#include "quest/OpenBattles.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"

#include <algorithm>

void CSpeedTicketDialog::ShowSpeedTicketPopup(
    const std::string& battleId, int difficulty, engine::Callback<void(int)> callback) {
    m_battleId = battleId;
    m_difficulty = difficulty;
    chosen_ = std::move(callback);
    initialize();
    if (!battleDetailData || battleDetailData->ticket_num <= 0) return;

    // A quest without a daily limit falls back on the battle's own ticket_num.
    maxUsableNum = playsLeft(battleDetailData->questId).value_or(battleDetailData->ticket_num);
    parts::write(*Tickets, "UseNum/hasNum", std::to_string(hasTicketNum));
    parts::write(*Tickets, "Num", std::to_string(maxUsableNum));
    setTicketInfo();
    appear();
}

void CSpeedTicketDialog::initialize() {
    hasTicketNum = CSave::I()->GetHasItemNum(CQuestManager::SKIP_TICKET_ID);
    useTickeNum = 0;
    battleDetailData = CData::I()->GetBattleDetail(m_battleId, m_difficulty);
    parts::setPicture(
        *Tickets, "item", CResource::I()->getItemIcon(CQuestManager::SKIP_TICKET_ID, CResource::normal));
    // This runs before the caller checks for a missing detail, hence the substitute of 100; the
    // dialog doesn't appear in that case.
    singleAp = staminaCost(battleDetailData ? battleDetailData->ap : 100,
        campaignFor(CData::I()->GetCampaingData(CAMPAIGN_TYPE::AP), m_battleId));
}

void CSpeedTicketDialog::setTicketInfo() {
    parts::write(*Tickets, "UseNum/currentNum", std::to_string(useTickeNum));
    const int needed = useTickeNum * singleAp, held = CSave::I()->getStamina();
    std::string shown = std::to_string(held);
    if (held < needed) shown = "<color=#ba2f4a>" + shown + "</color>";
    AP->text = shown + " / " + std::to_string(needed);
    YesButton->setInteractable(useTickeNum >= 1 && held >= needed);
}

void CSpeedTicketDialog::changeUseTickeNum(int num) {
    if (!battleDetailData || battleDetailData->ticket_num < 1) return;
    // The inner max keeps the upper bound at zero or above, as std::clamp requires. With 3 tickets
    // held and 5 plays left, adding 10 to 1 gives 3.
    useTickeNum = std::clamp(useTickeNum + num, 0, std::max(0, std::min(maxUsableNum, hasTicketNum)));
    setTicketInfo();
}

void CSpeedTicketDialog::chooseMost() {
    // With 50 stamina at 16 a run this is 3, so a choice of 1 changes by 2. A run that costs
    // nothing is bounded by the tickets alone, which also avoids dividing by zero.
    const int affordable = singleAp > 0 ? CSave::I()->getStamina() / singleAp : hasTicketNum;
    changeUseTickeNum(std::max(1, affordable) - useTickeNum);
}

void CSpeedTicketDialog::Confirm() {
    if (isClosing()) return;
    chosen_(useTickeNum);
    close();
}
