/*
 * Finds the campaign bonus of a battle and gives out the steps of reward tracks. reachSteps
 * records each newly reached step and has presentStep send its rewards. Those step_reward records
 * are what keeps a step from being given twice, and beginSteps deletes them to start a track anew.
 */
#include "Rewards.h"

int64_t campaignPercent(const World& world, Campaign kind, const std::string& battleId) {
    for (auto& campaign : world.table("campaign")) {
        if (campaign["type"].number() != int(kind) || !isOpen(campaign["start"], campaign["end"])) continue;
        // Each parameter is the beginning of battle ids. An empty one is skipped because every id
        // begins with the empty text. The first open campaign that matches decides; magnitudes are
        // not added up.
        for (auto place : {"param1", "param2", "param3"})
            if (!campaign[place].text().empty() && battleId.starts_with(campaign[place].text()))
                return campaign["magnitude"].number();
    }
    return 100;
}

std::vector<std::string> presentStep(Call& call, const Json& step, const std::string& why) {
    std::vector<std::string> given;
    for (std::string slot : {"1", "2", "3", "4", "5"}) {
        auto& reward = call.world.row("reward", step["reward" + slot].text());
        // A slot without a reward is passed over, so the filled slots need not be next to each
        // other.
        if (reward.isNull()) continue;
        call.player.addPresent(
            call.world, Kind(reward["type"].number()), reward["param"].text(), reward["num"].number(), why);
        given.push_back(reward["id"].text());
    }
    return given;
}

Json reachSteps(
    Call& call, const std::string& track, int64_t points, const std::string& why, int64_t category) {
    Json announced = Json::array();
    for (const Json& step : call.world.rows("step_reward", "id", track)) {
        int64_t index = step["idx"].number();
        // With steps at 100, 200 and 300, a call with 250 points gives the first two. A later call
        // with 320 finds their records and gives only the third.
        if (points < step["min"].number() ||
            call.player.find("step_reward", {{"stepRewardId", track}, {"stepRewardIndex", index}}))
            continue;
        call.player.record("step_reward", {{"stepRewardId", track}, {"stepRewardIndex", index},
                                              {"idx", index}, {"category", category}, {"isReceived", true}});
        // A step with two rewards is announced twice, with the same message and different ids.
        for (auto& reward : presentStep(call, step, why)) {
            Json entry;
            entry["id"] = reward;
            entry["message"] = step["min"].text() + "pt達成！\n報酬をプレゼントに送りました";
            announced.add(entry);
        }
    }
    return announced;
}

void beginSteps(Call& call, const Json& track) {
    std::erase_if(
        call.player.list("step_reward"), [&](const Json& step) { return step["stepRewardId"] == track; });
}
