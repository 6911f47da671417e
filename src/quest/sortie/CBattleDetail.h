// What a battle holds: its rewards, missions and conditions, the enemies, and what they drop.
#pragma once

#include "data/Battle.h"
#include "data/Table.h"
#include "engine/scene/Template.h"
#include "shell/dialogs/Popup.h"
#include "shell/overlay/Panel.h"

struct CTEnemyData;
struct CSavePlayerQuestBattle;

inline constexpr Panel GetBattleDetailObject{"quest/battle_detail", Panel::MODAL};

class CBattleDetail : public Popup {
public:
    // Nothing opens for a battle without this difficulty.
    void ShowQuestDetailPopup(const std::string& battleId, int difficulty);
    void Close() { close(); }

    engine::Ref<engine::Object> EnemyScrollContent, ScrollContent, ClearRewards, FirstClearReward,
        BattleTitle, Rules, MissionDetail;
    std::vector<engine::Ref<engine::Object>> MissionRewards;
    engine::Template EnemyNode, ItemNode;

    REFLECT(CBattleDetail, EnemyScrollContent, ScrollContent, ClearRewards, FirstClearReward, BattleTitle,
        Rules, MissionDetail, MissionRewards, EnemyNode, ItemNode, Close)

private:
    void setBattleInfo(const CTBattleData& battle, const CTBattleDetail& detail);
    void setFirstClearReward(const CTBattleDetail& detail, const CSavePlayerQuestBattle* progress);
    void setMission(const CTBattleDetail& detail, const CSavePlayerQuestBattle* progress);
    void setMapReward(const CTBattleDetail& detail);
    // The enemies may have to be asked for, and come later.
    void setRewardList(const std::string& battleId, int difficulty);
    void setEnemyList(const Rows<CTEnemyData>& enemies);
    void setDropReward(const Rows<CTEnemyData>& enemies);
};
