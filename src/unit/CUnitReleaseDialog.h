// Asks whether a unit of whom the player has collected the fragments is to join.
#pragma once

#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "shell/dialogs/Popup.h"
#include "shell/overlay/Panel.h"
#include "unit/growth/Costs.h"

struct CTCharacter;

inline constexpr Panel GetUnitReleaseDialog{"unit/release", Panel::MODAL};

class CUnitReleaseDialog : public Popup {
public:
    void SetInformation(const CTCharacter& character, engine::Callback<void()> decideCallback);

    void Decide() { decided_(); }
    void Cancel() { close(); }

    engine::Ref<CostSlot> Fragment;
    engine::Ref<engine::Button> DecideButton;
    engine::Ref<engine::Text> Warning;
    REFLECT(CUnitReleaseDialog, Fragment, DecideButton, Warning, Decide, Cancel)

private:
    engine::Callback<void()> decided_;
};
