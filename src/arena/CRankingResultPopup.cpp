/*
 * Opens the popup for the ranking arena's result and fills it from the ranking data in the save,
 * which the arena's top screen stores. Without that data start leaves the texts of the template as
 * they are.
 */
#include "arena/CRankingResultPopup.h"

#include "arena/StepRewards.h"
#include "data/Battle.h"
#include "data/CData.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/DataStore.h"
#include "toolkit/Format.h"
#include "toolkit/Parts.h"

namespace {

// Zero stands for no result: 0 with "pt" gives "--pt".
std::string figure(int number, const char* unit) {
    return (number == 0 ? "--" : Vel::grouped(number)) + unit;
}

// The last step that the rank lies in counts.
std::string rewardTitles(const std::string& track, int rank) {
    const CTStepRewardChild* reached = nullptr;
    if (const CTStepReward* steps = CData::I()->getStepReward(track))
        for (const CTStepRewardChild* step : steps->list)
            if (step->min <= rank && rank <= step->max) reached = step;
    // Stays empty when the track is unknown or no step holds the rank. Ids without reward data are
    // skipped, and each title ends its own line.
    std::string titles;
    if (!reached) return titles;
    for (const std::string& id : rewardsOf(*reached))
        if (const CTReward* reward = CData::I()->getRewardData(id)) titles += reward->title + "\n";
    return titles;
}

} // namespace

engine::Object* CSceneManager::showArenaRankingDialog() {
    return Popup::open(engine::Template("arena/ranking_result"));
}

void CRankingResultPopup::start() {
    const Vel::DataRef data = CSave::I()->getArenaRankingData();
    if (!data) return;
    const int rank = data->Int("rank"), point = data->Int("point");
    parts::write(object(), "frame/column_rank/resultNum", figure(rank, "位"));
    parts::write(object(), "frame/column_point/pointNum", figure(point, "pt"));
    // Rewards are listed only when both rank and points are above zero.
    parts::write(object(), "frame/column_reward/rewardItem",
        rank > 0 && point > 0 ? rewardTitles(data->String("reward", "0"), rank) : "");
}
