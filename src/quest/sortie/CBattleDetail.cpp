/*
 * Fills the popup that tells what a battle holds at one difficulty. ShowQuestDetailPopup looks up
 * the battle and the player's progress, fills the fixed parts and opens the popup; the enemies and
 * their drops follow, from data at hand or from a reply. Progress may be null, which counts as
 * nothing cleared or achieved. A mission, drop or reward that isn't found has its place hidden or
 * left without a count.
 */
#include "quest/sortie/CBattleDetail.h"

#include "data/CData.h"
#include "data/Enemy.h"
#include "data/Quest.h"
#include "data/TableTexts.h"
#include "net/CNetwork.h"
#include "net/CResource.h"
#include "quest/Campaigns.h"
#include "quest/RewardIcon.h"
#include "shell/overlay/UnderLoading.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"

#include <set>

using engine::Object;

namespace {

constexpr float ENEMY_PITCH = 110, DROP_PITCH = 100, MARGIN = 5, DROP_Y = -16;

// Also called with a null reward, by setFirstClearReward and setMission, so rewardIcon has to
// accept one.
engine::SpritePtr iconOf(const CTReward* reward) {
    return rewardIcon(reward, RewardPlace::DETAIL);
}

void setWidth(Object& content, float width) {
    content.setSize({width, content.size().y});
}

} // namespace

void CBattleDetail::ShowQuestDetailPopup(const std::string& battleId, int difficulty) {
    const CTBattleData* const battle = CData::I()->getBattleData(battleId);
    const CTBattleDetail* const detail = CData::I()->GetBattleDetail(battleId, difficulty);
    if (!battle || !detail) return;
    // Held here because the setters only borrow the bare pointer.
    const auto progress = CSave::I()->GetQuestBattleProgress(battleId, difficulty);
    setFirstClearReward(*detail, progress.get());
    setBattleInfo(*battle, *detail);
    setMission(*detail, progress.get());
    setMapReward(*detail);
    appear();
    // Comes after appear, so the popup doesn't wait for a request.
    setRewardList(battleId, difficulty);
}

void CBattleDetail::setFirstClearReward(
    const CTBattleDetail& detail, const CSavePlayerQuestBattle* progress) {
    const CTReward* const reward = CData::I()->getRewardData(detail.reward);
    parts::setPicture(*FirstClearReward, "reward/item", iconOf(reward));
    parts::show(*FirstClearReward, "reward/num", reward != nullptr);
    // Needs the reward as well: an empty place gets no cleared mark, even when the battle was won.
    parts::show(*FirstClearReward, "isCleared", reward && progress && progress->isClear);
    if (reward) parts::write(*FirstClearReward, "reward/num", "x" + std::to_string(reward->num));
}

void CBattleDetail::setBattleInfo(const CTBattleData& battle, const CTBattleDetail& detail) {
    const CTCampaign* const campaign = campaignFor(CData::I()->GetCampaingData(CAMPAIGN_TYPE::AP), battle.id);
    parts::write(*BattleTitle, "title", battle.name);
    parts::write(*BattleTitle, "stamina", std::to_string(staminaCost(detail.ap, campaign)));
    parts::write(*BattleTitle, "lv", std::to_string(detail.lv));
    parts::write(*BattleTitle, "chapter", battle.info);
    parts::write(*Rules, "Win/condition", nameOfCondition(detail.win_condition, "なし"));
    parts::write(*Rules, "Lose/condition", nameOfCondition(detail.lose_condition, "なし"));
}

void CBattleDetail::setMission(const CTBattleDetail& detail, const CSavePlayerQuestBattle* progress) {
    const std::string* const missions[] = {&detail.mission1, &detail.mission2, &detail.mission3};
    const std::string* const rewards[] = {
        &detail.mission_reward1, &detail.mission_reward2, &detail.mission_reward3};
    const bool achieved[] = {
        progress && progress->mission1, progress && progress->mission2, progress && progress->mission3};
    // The first mission stands for all: if it isn't known, no row shows a star, whatever the save
    // says.
    const bool hasMissions = CData::I()->GetQuestMission(detail.mission1) != nullptr;
    for (size_t i = 0; i < 3; ++i) {
        const std::string row = "mission" + std::to_string(i + 1);
        const CTQuestMission* const mission = CData::I()->GetQuestMission(*missions[i]);
        parts::show(*MissionDetail, row, mission != nullptr);
        parts::show(*MissionDetail, row + "/star", hasMissions && achieved[i]);
        if (mission) parts::write(*MissionDetail, row + "/text", mission->description);

        const CTReward* const reward = CData::I()->getRewardData(*rewards[i]);
        // MissionRewards is indexed unchecked, so the scene must supply at least three, in the
        // order of the missions.
        MissionRewards[i]->setActive(reward != nullptr);
        parts::setPicture(*MissionRewards[i], "item", iconOf(reward));
    }
}

// What everyone gets, more or less of it during a campaign.
void CBattleDetail::setMapReward(const CTBattleDetail& detail) {
    // Percent of the usual amount, 100 without a campaign for this battle.
    const auto percentOf = [&](CAMPAIGN_TYPE type) {
        const CTCampaign* const campaign = campaignFor(CData::I()->GetCampaingData(type), detail.id);
        return campaign ? campaign->magnitude : 100;
    };
    // The slots are fixed children of ClearRewards. With 5 slots and 3 drops the last two are
    // hidden; drops beyond the last slot aren't shown.
    for (int i = 0; i < ClearRewards->childCount(); ++i) {
        const CTReward* const reward =
            i < int(detail.drops.size()) ? CData::I()->getRewardData(detail.drops[size_t(i)].drop) : nullptr;
        Object& slot = *ClearRewards->child(i);
        slot.setActive(reward != nullptr);
        if (!reward) continue;
        const int percent = reward->type == ITEM_TYPE::OD      ? percentOf(CAMPAIGN_TYPE::OD)
                            : reward->type == ITEM_TYPE::MONEY ? percentOf(CAMPAIGN_TYPE::MONEY)
                                                               : 100;
        // Multiplied in 64 bits so that a large amount can't overflow, then rounded down: 15 at
        // 150 percent is 2250 / 100, so 22.
        const std::string count = std::to_string(std::int64_t(reward->num) * percent / 100);
        parts::setPicture(slot, "item", iconOf(reward));
        // Only an amount raised above the usual is marked; a lowered one is written plainly.
        parts::write(slot, "num", "x" + (percent > 100 ? campaigned(count) : count));
    }
}

// --- the enemies and what they drop ---

void CBattleDetail::setRewardList(const std::string& battleId, int difficulty) {
    // Reads the enemies anew when it runs, so the same steps serve data already there and data the
    // reply has brought. It copies the id and difficulty because the reply comes after this method
    // has returned.
    const auto fill = [this, battleId, difficulty] {
        const Rows<CTEnemyData> enemies = CData::I()->GetEnemyList(battleId, difficulty);
        if (EnemyScrollContent) setEnemyList(enemies);
        if (ScrollContent) setDropReward(enemies);
    };
    if (!CData::I()->GetEnemyList(battleId, difficulty).empty()) return fill();
    CNetwork::I()->GetEnemyData(battleId, difficulty, underLoading(then([fill](int) { fill(); })));
}

void CBattleDetail::setEnemyList(const Rows<CTEnemyData>& enemies) {
    // Clears the nodes of an earlier filling, which would otherwise lie under the new ones.
    EnemyScrollContent->destroyChildren();
    float x = 0;
    for (const CTEnemyData* enemy : enemies) {
        Object* const node = EnemyNode.make(EnemyScrollContent.get(), {x + MARGIN, 0}, true);
        parts::setPicture(*node, "icon", CResource::I()->getCharaIconSprite(enemy->resourceId));
        parts::setPicture(*node, "element", CResource::I()->getElemnetSprite(enemy->element, enemy->weapon));
        x += ENEMY_PITCH;
    }
    // Nodes stand at 5, 115 and 225, so three enemies need a width of 330. Without enemies the
    // width stays as it was.
    if (!enemies.empty()) setWidth(*EnemyScrollContent, x);
}

// Each kind of reward stands there once.
void CBattleDetail::setDropReward(const Rows<CTEnemyData>& enemies) {
    ScrollContent->destroyChildren();
    // Holds icon ids, not reward ids: two rewards that share an icon are drawn once, as the first
    // one met.
    std::set<std::string> drawn;
    for (const CTEnemyData* enemy : enemies)
        for (const auto& drop : enemy->drops) {
            const CTReward* const reward = CData::I()->getRewardData(drop.rewardId);
            if (!reward || drawn.contains(reward->iconId)) continue;
            // The number already drawn is the place of the next: the first stands at 5, the third
            // at 205. The insert must therefore come after this.
            const float x = DROP_PITCH * float(drawn.size()) + MARGIN;
            parts::setPicture(*ItemNode.make(ScrollContent.get(), {x, DROP_Y}, true), "item", iconOf(reward));
            drawn.insert(reward->iconId);
        }
    setWidth(*ScrollContent, DROP_PITCH * float(drawn.size()));
}
