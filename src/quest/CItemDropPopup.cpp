/*
 * Lists the places where an item can be obtained and leads from a row to its shop or battle. The
 * popup appears only after the item-get data has been asked for and sources were found; otherwise
 * it destroys itself. A row keeps a share of the source it was given and decides while it is being
 * filled whether it may be followed. A later tap relies on that decision.
 */
#include "quest/CItemDropPopup.h"

#include "data/CData.h"
#include "engine/ui/ScrollView.h"
#include "net/CResource.h"
#include "shell/dialogs/Confirm.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CInnerManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"

#include <algorithm>

namespace {

constexpr const char* SOURCES_TITLE = "入手可能場所";

} // namespace

void CSceneManager::showItemDropDialog(const Text& itemId) {
    engine::Object* const place = GetItemDropObject();
    if (!place) return;
    auto& popup = *place->get<CItemDropPopup>();
    // The reference captured here is used only after getDropData has found the popup alive and
    // filled; without sources this callback does not run.
    popup.getDropData(itemId, then([&popup] {
        parts::write(popup.object(), "Dialog/title", SOURCES_TITLE);
        popup.appear();
    }));
}

void CItemDropPopup::getDropData(const std::string& itemId, engine::Callback<void()> getDropDataCallback) {
    CData::I()->LoadItemGet(then([this, itemId, getDropDataCallback] {
        if (!isAlive()) return; // the player has gone elsewhere
        if (!showSources(itemId)) return object().destroyLater();
        getDropDataCallback();
    }));
}

bool CItemDropPopup::showSources(const std::string& itemId) {
    const CData& data = *CData::I();
    const CTItem* const item = data.GetItemData(itemId);
    Rows<CTItemGet> sources = data.GetItemGet(itemId);
    if (sources.empty()) {
        if (data.isLoadedTemplateData("item_get")) // else the player has heard of the failed request
            notice(
                SOURCES_TITLE, (item ? item->name : "この素材") + "の入手場所は\r\nまだ見つかっていません");
        return false;
    }
    // Stable, so sources with an equal displayOrder keep the order in which the data gave them.
    std::ranges::stable_sort(sources, {}, &CTItemGet::displayOrder);

    // An item without master data still gets its list, only with an empty name.
    materialName->text = item ? item->name : "";
    itemIcon->sprite = CResource::I()->getItemIcon(itemId, CResource::normal);

    COverlayManager& overlay = *COverlayManager::I();
    showingList =
        overlay.createListViewObject({{630, 480}, {0, -86}, {630, 480}, {0, 0}}, object().find("Dialog"));
    showingList->getBelow<engine::ScrollView>()->movement = engine::ScrollView::Movement::Clamped;
    overlay.SetListViewItems(showingList.get(), itemDropNode, sources);
    showingList->setActive(true);
    return true;
}

void CItemDropPopup::Close() {
    object().destroyLater();
}

// --- a row ---

void CItemDropNode::UpdateData(const ListItem& item) {
    m_Data = item.as<const CTItemGet>();
    if (!m_Data) return;
    nameText->text = m_Data->name;
    // A shop can be followed at once, a battle only with progress at the very difficulty of the
    // source: progress on 1 does not open a source on 2.
    isPlay = !m_Data->shopId.empty() ||
             CSave::I()->GetQuestBattleProgress(m_Data->battleId, m_Data->difficulty) != nullptr;
    notReleased->setActive(!isPlay);
}

void CItemDropNode::selectNode() {
    if (!m_Data) return;
    // The shop is tested first, so a source with a shopId leads there whatever battle it names.
    if (!m_Data->shopId.empty()) return CSceneManager::I()->GlobalAction(GLOBAL_ACTION::SHOP, m_Data->shopId);
    if (!isPlay) return notice("未プレイクエスト", "まだプレイされていないクエストです");
    // The source is captured rather than read from m_Data later: a row refilled during the loading
    // does not change where this tap leads.
    CData::I()->LoadSkillData(then([source = m_Data] {
        if (CData::I()->getInMidMapData(source->midmapId)) // also from a sortie on the map itself
            CInnerManager::OpenScreen("quest",
                sceneParams({{"from", std::string("material")}, {"midmapId", source->midmapId},
                    {"itemGet", source.get()}}),
                true);
        else // it stands on no map
            CInnerManager::OpenScreen("questMenu",
                sceneParams({{"questId", source->questId}, {"battleId", source->battleId}}), true);
    }));
}
