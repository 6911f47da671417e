// Where an item can be obtained: battles and shops, each row leading there.
#pragma once

#include "data/Item.h"
#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "shell/dialogs/Popup.h"
#include "shell/lists/IListNode.h"
#include "shell/overlay/Panel.h"

inline constexpr Panel GetItemDropObject{"quest/item_drop", Panel::MODAL};

class CItemDropPopup : public Popup {
public:
    // Fills it, then calls back. An item that is found nowhere gets a message instead.
    void getDropData(const std::string& itemId, engine::Callback<void()> getDropDataCallback);
    void Close();

    engine::Template itemDropNode;
    engine::Ref<engine::Text> materialName;
    engine::Ref<engine::Image> itemIcon;
    REFLECT(CItemDropPopup, itemDropNode, materialName, itemIcon, Close)

private:
    bool showSources(const std::string& itemId); // false: there are none

    engine::Ref<engine::Object> showingList;
};

class CItemDropNode : public engine::Component, public IListNode {
public:
    void UpdateData(const ListItem& item) override;
    void selectNode();

    engine::Ref<engine::Text> nameText;
    engine::Ref<engine::Object> notReleased; // covers a battle that was never played
    REFLECT(CItemDropNode, nameText, notReleased, selectNode)

private:
    bool isPlay = true; // the row may be followed
    std::shared_ptr<const CTItemGet> m_Data;
};
