// The supporters that the player may take into a battle, by element. A choice is kept in CSave and leads back
// to the deck.
#pragma once

#include "data/Enums.h"
#include "engine/scene/Template.h"
#include "shell/lists/ListItem.h"
#include "shell/overlay/CCommonAction.h"
#include "shell/overlay/Panel.h"

inline constexpr Panel GetSupportListObject{"deck/support_list"};

class CSupportListUI : public CCommonAction {
public:
    void SwitchList(Element element, const std::string& battleId, int difficulty);
    void SwitchList(Element element); // of the same battle

    engine::Template supportUnitNode;
    engine::Ref<engine::Object> Tabs; // named as their elements

    void created() override;
    REFLECT(CSupportListUI, supportUnitNode, Tabs)

private:
    ListItems supporters() const;
    void choose(const ListItem& item);

    engine::Ref<engine::Object> showingList;
    Element currentElement{}; // none until the first list
    std::string m_battleId = "0";
    int m_difficulty = 1;
};
