// A gacha in the list: its picture, the units that it features, its draws with what they cost now, until when
// it runs, and its scratch card.
#pragma once

#include "data/Gacha.h"
#include "engine/Component.h"

class CGachaPageNode : public engine::Component {
public:
    void initilizeGacha(const std::string& gachaId);

    void ShowGachaDetail();
    void ShowGachaRate();
    void ShowScratch();

    REFLECT(CGachaPageNode, ShowGachaDetail, ShowGachaRate, ShowScratch)

private:
    void showPickup(const CTGachaInfo& gacha);
    void showDraws();
    void showPeriod(const CTGachaInfo& gacha);
    void showScratchCard();

    std::string _gachaId, scratchId_;
};
