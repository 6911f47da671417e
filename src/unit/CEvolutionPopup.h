// What a unit needs for its next rarity.
#pragma once

#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "shell/dialogs/Popup.h"
#include "shell/overlay/Panel.h"
#include "unit/growth/Costs.h"

struct CSaveCard;

inline constexpr Panel GetEvolutionPopup{"unit/evolution", Panel::MODAL};

class CEvolutionPopup : public Popup {
public:
    // The player can decide only with all materials, and with a unit that has grown as far as it can.
    void SetInformation(const CSaveCard& card, engine::Callback<void()> decideCallback);

    void Decide() { decided_(); }
    void Cancel() { close(); }

    engine::Ref<CostSlot> Fragment;
    CostSlots Items;
    engine::Ref<engine::Button> DecideButton;
    engine::Ref<engine::Text> Warning, SubText, Conf;

    void start() override;
    REFLECT(CEvolutionPopup, Fragment, Items, DecideButton, Warning, SubText, Conf, Decide, Cancel)

private:
    engine::Callback<void()> decided_;
};
