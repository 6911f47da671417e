/*
 * Collects the icons that the player may wear and lets one be picked from a list in a dialog. A
 * tap sends the icon up from its node, select stores it in selectedIcon, and the redrawn nodes
 * compare themselves with that to show the mark. The choice is handed on only when the dialog
 * calls back.
 */
#include "profile/IconChoice.h"

#include "data/CData.h"
#include "data/Unit.h"
#include "engine/ui/Button.h"
#include "net/CResource.h"
#include "shell/lists/IListNode.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"

#include <algorithm>

std::vector<std::string> ownedIcons() {
    const CData& data = *CData::I();
    std::vector<std::string> icons;
    for (const auto& card : CSave::I()->getCardList().list) {
        const CTCharacter* const unit = data.getCharacterData(card->tid);
        // Cards whose unit is not in the data are skipped.
        if (!unit) continue;
        icons.push_back(unit->resourceId);
        // A unit of rarity 5 out of 5 adds the picture of step 1 to its own; at 4 out of 5 it adds
        // only its own.
        const CTCharacter* const first =
            unit->rarity == unit->max_rarity ? data.GetCharacterByCID2AndEvoStep(unit->cId2, 1) : nullptr;
        if (first) icons.push_back(first->resourceId);
    }
    for (const auto& item : CSave::I()->GetItemListByType(ITEM_EFFECT_TYPE::ICON))
        icons.push_back(item->itemId);
    // Sorted as text, so "10" comes before "9".
    std::ranges::sort(icons);
    return icons;
}

namespace {

// Shared by the nodes and the dialog, so it holds one choice at a time.
std::string selectedIcon;

} // namespace

// One of them.
class CIconListNode : public engine::Component, public IListNode {
public:
    void setChildren() override {
        object().get<engine::Button>()->click.add(this, [this] {
            if (m_data) object().sendUp("SelectListNodeCallback", ListItem(m_data));
        });
    }
    void UpdateData(const ListItem& item) override {
        m_data = item.as<std::string>();
        if (!m_data) return;
        parts::setPicture(object(), "icon", CResource::I()->getProfileIcon(*m_data));
        parts::show(object(), "selected", *m_data == selectedIcon);
    }
    REFLECT(CIconListNode)

private:
    std::shared_ptr<std::string> m_data;
};

void chooseIcon(const std::string& worn, engine::Callback<void(std::string)> chosen) {
    COverlayManager& overlay = *COverlayManager::I();
    engine::Object* const list = overlay.GetCardListView({{730, 530}, {}, {700, 530}, {6, 15}});
    // Without a list no dialog opens, and chosen is never called.
    if (!list) return;
    list->setScale({0.9f, 0.9f, 1});
    // Has to be set before the list is shown, because the nodes read it while they are filled.
    selectedIcon = worn;

    ListItems icons;
    for (const std::string& icon : ownedIcons()) icons.emplace_back(std::make_shared<std::string>(icon));
    const auto select = [list = engine::Ref(list)](const ListItem& item) {
        selectedIcon = *item.as<std::string>();
        // Updates the whole list, so that the former icon loses its mark too.
        COverlayManager::I()->UpdateCardListView(list.get());
    };
    overlay.ShowCardListView(
        list, engine::Template("profile/icon"), icons, {engine::nobody, select}, false, false);
    CSceneManager::I()->ShowContentsDialog(
        "アイコン一覧", "", "", list, 500, {engine::nobody, [worn, chosen](int) {
                                                // Tapping around and ending on the worn icon counts
                                                // as no change.
                                                if (selectedIcon != worn) chosen(selectedIcon);
                                            }});
}
