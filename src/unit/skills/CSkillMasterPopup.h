// What a unit needs to learn a skill.
#pragma once

#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "shell/dialogs/Popup.h"
#include "shell/overlay/Panel.h"
#include "unit/growth/Costs.h"

struct CSaveCard;

inline constexpr Panel GetSkillMasterPopup{"unit/skills/master", Panel::MODAL};

class CSkillMasterPopup : public Popup {
public:
    // The player can decide only when all that it costs is there.
    void SetInformation(
        const CSaveCard& card, const std::string& skillId, engine::Callback<void()> decideCallback);

    void Decide() { decided_(); }
    void Cancel() { close(); }

    CostSlots Items;
    engine::Ref<PriceBar> Money;
    engine::Ref<engine::Button> DecideButton;
    engine::Ref<engine::Text> Warning, conf;
    REFLECT(CSkillMasterPopup, Items, Money, DecideButton, Warning, conf, Decide, Cancel)

private:
    engine::Callback<void()> decided_;
};
