// Asks how many challenge rights to spend on a fight: the more, the more points it brings.
#pragma once

#include "engine/text/Lettering.h"
#include "shell/dialogs/Popup.h"

class CArenaChallengeRightsPopup : public Popup {
public:
    using Decided = engine::Callback<void(int slot, int rights)>;
    // The rates are in percent, by the rights used. It stays open when the player has decided: there may be
    // too few.
    void SetInformation(int slot, std::vector<int> bonus, Decided callback);

    void AddUseStamina();
    void RemoveUseStamina();
    void buttonSelectBattle();

    engine::Ref<engine::Lettering> num, max, percent;

    void frame() override;

    REFLECT(CArenaChallengeRightsPopup, num, max, percent, AddUseStamina, RemoveUseStamina,
        buttonSelectBattle, close)

private:
    std::string rate() const;

    int useStaminas = 1;
    int index = 0; // of the rival
    std::vector<int> ticketBonus;
    Decided decideCallback;
};
