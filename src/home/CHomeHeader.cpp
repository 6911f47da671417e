/*
 * Writes the player's figures from CSave into the named children of the bar. SetHomeHeader
 * refreshes all of it; UpdateMoney and UpdateOd go through countTo, which can let the number run.
 * frame() keeps a countdown going for each kind of stamina while its isHealing is set, and each
 * look redraws that stamina. The overlay manager's methods at the end find the bar by name and do
 * nothing when there is none.
 */
#include "home/CHomeHeader.h"

#include "data/CData.h"
#include "engine/Time.h"
#include "engine/draw/Image.h"
#include "engine/ui/Gauge.h"
#include "net/CResource.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CSceneManager.h"
#include "shop/CShopManager.h"
#include "state/CSave.h"
#include "toolkit/Format.h"
#include "toolkit/Parts.h"
#include "toolkit/action/Tweens.h"

void CHomeHeader::setGauge(std::string_view child, float rate) {
    if (engine::Object* gauge = object().find(child)) gauge->get<engine::Gauge>()->setRate(rate);
}

void CHomeHeader::SetHomeHeader() {
    CSave& save = *CSave::I();
    parts::write(object(), "Ruby/Text", Vel::grouped(save.getRuby()));
    parts::write(object(), "Rank/Text", std::to_string(save.getRank()));
    parts::write(object(), "Name/Text", save.getName());
    // Written at once: a full refresh doesn't let the numbers run.
    UpdateMoney(false);
    UpdateOd(false);

    // Recovery comes before the display for both kinds, so that the numbers and the isHealing
    // flags are taken from the recovered state.
    save.recoverArenaStamina();
    ArenaStaminaSet();
    save.recoverStamina();
    setStamina();

    parts::write(
        object(), "EXP/Text", "あと" + std::to_string(CData::I()->getNeedExpNextRank(save.getExp())));
    setGauge("ExpGauge", CData::I()->getExpProgress(save.getExp()));
    setCharacterIcon();
}

void CHomeHeader::setCharacterIcon() {
    if (engine::Object* icon = object().find("CharIcon"))
        icon->get<engine::Image>()->sprite = CResource::I()->getProfileIcon(CSave::I()->GetIconId());
}

void CHomeHeader::countTo(int& animation, std::string_view child, int value, bool animated) {
    // Even an update that isn't animated has to stop the running count, which would otherwise
    // write over the new value.
    stopAction(animation);
    engine::Object* const place = object().find(child);
    if (!place) return;
    if (!animated) return parts::write(object(), child, Vel::grouped(value));
    // Counting starts from what the text shows at this moment, also when an earlier count was cut
    // short. "1,250" loses its comma and gives 1250; a text that is no number gives 0.
    std::string shown = place->get<engine::Text>()->text;
    std::erase(shown, ',');
    const int from = engine::parseNumber<int>(shown).value_or(0);
    animation = runAction(Vel::NumberTo::create(place, from, value, 0.2f, "#,0"));
}

void CHomeHeader::UpdateMoney(bool animation) {
    countTo(animationId, "Money/Text", CSave::I()->getMoney(), animation);
}

void CHomeHeader::UpdateOd(bool animation) {
    countTo(odAnimationId, "Od/Text", CSave::I()->getOd(), animation);
}

void CHomeHeader::setStamina() {
    const int now = CSave::I()->getStamina(), most = CSave::I()->getMaxStamina();
    parts::write(object(), "Stamina/Text", std::to_string(now) + "/" + std::to_string(most));
    // frame() goes by this flag. At the maximum or above it the countdown rests.
    stamina_.isHealing = now < most;
    if (StaminaHealing) StaminaHealing->setActive(stamina_.isHealing);
    setStaminaGauge();
}

void CHomeHeader::setStaminaGauge() {
    const int now = CSave::I()->getStamina(), most = CSave::I()->getMaxStamina();
    // A maximum of 0 gives an empty gauge instead of a division by zero.
    setGauge("StaminaGauge", most > 0 ? float(now) / float(most) : 0);
}

void CHomeHeader::ArenaStaminaSet() {
    const int now = CSave::I()->getArenaStamina(), most = CSave::I()->getMaxArenaStamina();
    // Points above the maximum have no icon and are written as a number: 7 of 5 lights five icons
    // and shows "+2".
    parts::write(object(), "ArenaStamina/stock", now > most ? "+" + std::to_string(now - most) : "");
    for (int i = 0; i < int(ArenaStamina.size()); ++i) {
        // Icons beyond the maximum are hidden; those within it that hold no point are grey. With 3
        // of 5, icons 0 to 2 are bright, 3 and 4 grey.
        ArenaStamina[i]->setActive(i < most);
        ArenaStamina[i]->get<engine::Image>()->color =
            i < now ? engine::Color() : engine::Color{0.5f, 0.5f, 0.5f, 1};
    }
    arenaStamina_.isHealing = now < most;
    if (ArenaStaminaHealingText) ArenaStaminaHealingText->object().setActive(arenaStamina_.isHealing);
}

// left names the method of CSave that gives the remaining time, so both kinds of stamina share
// this code.
bool CHomeHeader::Countdown::tick(engine::Text& text, std::chrono::seconds (CSave::*left)() const) {
    elapsed += engine::Time::frameStep();
    if (elapsed < 1) return false;
    // What goes beyond a second is dropped. That shifts when the next look comes, but not the time
    // shown, which is read anew from CSave.
    elapsed = 0;
    const int seconds = int((CSave::I()->*left)().count());
    // 3725 seconds become 01:02:05.
    text.text = Vel::format("{0:00}:{1:00}:{2:00}", {seconds / 3600, seconds / 60 % 60, seconds % 60});
    return true;
}

void CHomeHeader::frame() {
    // This override replaces the frame() of the base, so that one has to be called here.
    Action::frame();
    // The child is looked up only while stamina recovers. setStamina() sets isHealing again after
    // each look, and so ends the countdown when the maximum is reached.
    if (engine::Object* time = stamina_.isHealing ? object().find("Healing/Time") : nullptr)
        if (stamina_.tick(*time->get<engine::Text>(), &CSave::getStaminaRecoverTime)) setStamina();
    if (arenaStamina_.isHealing && ArenaStaminaHealingText)
        if (arenaStamina_.tick(*ArenaStaminaHealingText, &CSave::getArenaStaminaRecoverTime))
            ArenaStaminaSet();
}

void CHomeHeader::ShowStaminaRecoverDialog() {
    CSceneManager::I()->showStaminaRecoverDialog();
}
void CHomeHeader::ShowArenaStaminaRecoverDialog() {
    CSceneManager::I()->showArenaStaminaRecoverDialog();
}
void CHomeHeader::showProfile() {
    CSceneManager::I()->showUserProfileDialog(CSave::I()->getUserId());
}
void CHomeHeader::BuyGem() {
    CShopManager::openShop(CData::DEFAULT_SHOP_ID);
}

// --- through the overlay manager ---

namespace {

// None when the headers have no "home" child or it carries no CHomeHeader; the callers below check
// for that.
CHomeHeader* shownIn(const engine::Object& headers) {
    const engine::Object* const home = headers.find("home");
    return home ? home->get<CHomeHeader>() : nullptr;
}

} // namespace

void COverlayManager::UpdateHomeHeader() {
    if (CHomeHeader* header = shownIn(*Header)) header->SetHomeHeader();
}
void COverlayManager::UpdateHeaderMoney(bool animation) {
    if (CHomeHeader* header = shownIn(*Header)) header->UpdateMoney(animation);
}
void COverlayManager::UpdateHeaderOd(bool animation) {
    if (CHomeHeader* header = shownIn(*Header)) header->UpdateOd(animation);
}
