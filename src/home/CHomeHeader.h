// The bar at the top of the menu: who the player is and what the player has. It counts the seconds to the
// next point of stamina; everything else stands still until somebody asks for a refresh.
#pragma once

#include "engine/text/Text.h"
#include "toolkit/action/Action.h"

#include <chrono>

class CSave;

class CHomeHeader : public Vel::Action {
public:
    // Shows everything as it is now.
    void SetHomeHeader();
    // Show one value, at once or counting up.
    void UpdateMoney(bool animation);
    void UpdateOd(bool animation);

    void ShowStaminaRecoverDialog();
    void ShowArenaStaminaRecoverDialog();
    void showProfile(); // the player's own
    void BuyGem();      // opens the gem shop

    engine::Ref<engine::Object> StaminaHealing;            // shown while stamina recovers
    std::vector<engine::Ref<engine::Object>> ArenaStamina; // an icon a point
    engine::Ref<engine::Text> ArenaStaminaHealingText;

    void frame() override;

    REFLECT(CHomeHeader, StaminaHealing, ArenaStamina, ArenaStaminaHealingText, ShowStaminaRecoverDialog,
        ShowArenaStaminaRecoverDialog, showProfile, BuyGem)

private:
    void countTo(int& animation, std::string_view child, int value, bool animated);
    void setGauge(std::string_view child, float rate);
    void setCharacterIcon();
    void setStamina();
    void setStaminaGauge();
    void ArenaStaminaSet();

    // The time to the next point of one kind of stamina, looked at once a second.
    struct Countdown {
        bool isHealing = false;
        float elapsed = 1; // seconds since the last look; the first comes at once
        // Shows the time. True at each look: points may have come in while the game slept.
        bool tick(engine::Text& text, std::chrono::seconds (CSave::*left)() const);
    };
    Countdown stamina_, arenaStamina_;
    int animationId = 0, odAnimationId = 0;
};
