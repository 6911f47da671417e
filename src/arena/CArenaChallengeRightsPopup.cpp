/*
 * Keeps a count of challenge rights that the plus and minus buttons move between 1 and what the
 * player can use, and hands it to a callback with the rival's slot. The texts are written anew in
 * each frame, so a right that comes back while the popup is open shows up by itself.
 */
#include "arena/CArenaChallengeRightsPopup.h"

#include "data/CData.h"
#include "data/Item.h"
#include "net/CResource.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"

namespace {

int usableRights() {
    const int held = CSave::I()->getArenaStamina(); // settles what has come back
    // Rights held above the maximum can't be spent in one fight.
    return std::min(held, CSave::I()->getMaxArenaStamina());
}

} // namespace

engine::Object* CSceneManager::showArenaChallengeRightsDialog() {
    return Popup::open(engine::Template("arena/challenge_rights"));
}

void CArenaChallengeRightsPopup::SetInformation(int slot, std::vector<int> bonus, Decided callback) {
    index = slot;
    ticketBonus = std::move(bonus);
    decideCallback = std::move(callback);
    const auto items = CData::I()->GetItemListByType(ITEM_EFFECT_TYPE::ARENA_RECOVER);
    if (!items.empty())
        parts::setPicture(object(), "Dialog/Stamina/item",
            CResource::I()->getItemIcon(items.front()->id, CResource::normal));
}

void CArenaChallengeRightsPopup::frame() {
    Popup::frame();
    const int rights = usableRights();
    max->text = "/" + std::to_string(rights);
    // The count itself stays at 1 without any rights. Deciding then still calls back with 1, and
    // the arena screen offers recovery if the server finds too few.
    num->text = rights == 0 ? "0" : std::to_string(useStaminas);
    percent->text = rights == 0 ? "100%" : rate();
}

std::string CArenaChallengeRightsPopup::rate() const {
    if (ticketBonus.empty()) return "--%";
    // Entry 0 belongs to one right, and the last entry serves for higher counts. With 3 entries, 2
    // rights read entry 1 and 5 rights read entry 2.
    const size_t entry = std::min(size_t(useStaminas), ticketBonus.size()) - 1;
    return std::to_string(ticketBonus[entry]) + "%";
}

void CArenaChallengeRightsPopup::AddUseStamina() {
    if (useStaminas < usableRights()) ++useStaminas;
}

void CArenaChallengeRightsPopup::RemoveUseStamina() {
    if (useStaminas >= 2) --useStaminas;
}

void CArenaChallengeRightsPopup::buttonSelectBattle() {
    if (!isClosing()) decideCallback(index, useStaminas);
}
