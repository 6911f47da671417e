// A battle in a quest's list: what it costs, what the player has achieved in it and what it gives, or the
// title of a story. A tap leads on only when the player may play it now.
#pragma once

#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "quest/CQuestManager.h"
#include "shell/lists/IListNode.h"

struct CSavePlayerQuestBattle;

class CQuestBattleListNode : public Vel::Action, public IListNode {
public:
    void setChildren() override;
    void UpdateData(const ListItem& item) override;

    void SelectBattle();
    void ShowSkipPopup();
    void ShowDetailPopup();

    engine::SpritePtr StarOn, StarOff;
    engine::SpritePtr New, Clear, Complete;

    void start() override;
    void frame() override;

    REFLECT(CQuestBattleListNode, StarOn, StarOff, New, Clear, Complete, SelectBattle, ShowSkipPopup,
        ShowDetailPopup)

private:
    void showBattle(const CTBattleDetail* detail, const CSavePlayerQuestBattle* progress);
    void showStory(const CSavePlayerQuestBattle* progress);
    void showPlayCount();
    void showStatus(engine::Object& place, const CSavePlayerQuestBattle* progress);
    void setCampaignText(bool animation);

    const CTCampaign* apCampaign() const;
    int cost(const CTBattleDetail* detail) const;

    engine::Ref<engine::Object> Battle, Story, Title, statusBattle, statusStory, campaignText;
    std::shared_ptr<const CTBattleData> m_Data;
    CQuestManager::Campaigns campaignList;
    int currentCount = -1; // the caption that is shown; -1: it has to be written anew
    int baseAp = 0;
};
