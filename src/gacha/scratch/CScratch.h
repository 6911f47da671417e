// A scratch card: ten covered cells, of which the player opens as many as there are scratches. The first tap
// chooses a cell, the second one scratches it.
//
// A sheet is over with its jackpot, or when all cells are open; then it is renewed. If that fails, the card
// closes, and tries again when it is next opened. The scene "scratch" shows the card until all is scratched.
// Over the list of gachas it can be closed at any time.
#pragma once

#include "data/Gacha.h"
#include "engine/scene/Template.h"
#include "shell/overlay/CCommonAction.h"

#include <optional>

struct CSavePlayerScratch;

class CScratch : public CCommonAction {
public:
    // With `showResetPopup`, a sheet that is over is renewed at once. Without a colour, the one behind it stays.
    void ShowScratch(
        const std::string& scratchId, bool showResetPopup, std::optional<engine::Color> bgColor = {});
    void SetGachaId(const std::string& gachaId) { m_gachaId = gachaId; }

    void scratch(int id); // a tap on a cell, from 0
    void Back();
    void ShowRewardList();
    void ShowDetail();

    engine::Template rewardRow;
    REFLECT(CScratch, rewardRow, scratch, Back, ShowRewardList, ShowDetail)

private:
    // As the server sees it; none for a player who never drew it.
    std::shared_ptr<CSavePlayerScratch> sheet() const;
    const CTScratchInfo* prizeIn(int cell) const;
    bool CheckReset() const;
    int scratchesLeft() const;

    void showCell(int cell, bool canScratch);
    void choose(int cell);
    void tint(int cell, engine::Color color);

    void showPrize(int cell);
    void announce(const CTScratchInfo& prize);
    void goOn(); // after a prize
    void ShowResetPopup();
    void ResetSheet();
    void tellFailure(engine::Callback<void(int)> closed);

    int selected = -1;
    std::string m_scratchId = "0", m_gachaId = "0";
};
