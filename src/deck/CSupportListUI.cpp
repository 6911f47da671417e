/*
 * Builds a list of supporters for one battle and one element, and a new one when the element
 * changes. The battle and its difficulty are kept in members, so that a tab needs to give only its
 * element. supporters gathers the units, and choose stores the tapped one in CSave before it goes
 * back.
 */
#include "deck/CSupportListUI.h"

#include "data/Battle.h"
#include "data/CData.h"
#include "data/Quest.h"
#include "engine/ui/Toggle.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "state/CSave.h"

using engine::Object;

namespace {

// Some quests lend their own units only so many times.
bool isNpcLimitReached(const CTBattleDetail& detail) {
    const CTQuestData* const quest = CData::I()->GetQuestData(detail.questId);
    // A maximum of 0 or less sets no limit.
    if (!quest || quest->max_npc_support_num < 1) return false;
    const auto played = CSave::I()->GetQuestPlayCount(detail.questId);
    // With a maximum of 3, a count of 2 still passes and 3 does not. A quest without a play record
    // has not reached it.
    return played && played->npcUseCount >= quest->max_npc_support_num;
}

} // namespace

void CSupportListUI::created() {
    for (Object* tab : Tabs->children())
        tab->get<engine::Toggle>()->changed.add(this, [this, tab](bool isOn) {
            // A tab that is switched off reports too, and is passed over.
            if (isOn) SwitchList(engine::enumValue<Element>(tab->name()).value());
        });
}

void CSupportListUI::SwitchList(Element element, const std::string& battleId, int difficulty) {
    // Stored first, since supporters reads them when the list is built.
    m_battleId = battleId;
    m_difficulty = difficulty;
    SwitchList(element);
}

void CSupportListUI::SwitchList(Element element) {
    // Stores the new element and compares the old one in one step. Choosing the element in view
    // again keeps its list.
    if (std::exchange(currentElement, element) == element) return;
    COverlayManager& overlay = *COverlayManager::I();
    // The callback holds its own reference to the old list, since showingList is given the new one
    // below.
    if (showingList)
        overlay.HideListView(showingList.get(), then([old = showingList] {
            if (old) old->destroy();
        }));
    Object& place = *object().find("List"); // taller on taller screens
    const engine::Vec2 size = place.size();
    showingList = overlay.createListViewObject({size, {}, size, {}}, &place);
    showingList->setActive(true);
    overlay.SetListViewItems(showingList.get(), supportUnitNode, supporters());
    overlay.SetListViewItemCallback(showingList.get(), then([this](const ListItem& item) { choose(item); }));
    showingList->get<CCommonAction>()->Show(RIGHT);
}

ListItems CSupportListUI::supporters() const {
    const CTBattleDetail* const detail = CData::I()->GetBattleDetail(m_battleId, m_difficulty);
    if (!detail) return {};
    CSaveSupportList::Units units;
    // The limit takes away only the quest's own units and does not keep friends out.
    if (!isNpcLimitReached(*detail)) units = CData::I()->GetSupportNpcList(*detail);
    if (detail->support_type == QUEST_SUPPORT_TYPE::FRIEND || detail->support_type == QUEST_SUPPORT_TYPE::ALL)
        for (const auto& unit : CSave::I()->GetSupportList(currentElement)) units.push_back(unit);
    return units;
}

void CSupportListUI::choose(const ListItem& item) {
    const auto supporter = item.as<CSaveSupportUnit>();
    if (!supporter) return;
    CSave::I()->SetSupportUnit(supporter);
    CGlobalNavigation::I()->Back();
}
