/*
 * Shows one kept item in a list, and adds the time left when the item's kind is limited.
 */
#include "unit/items/CitemNode.h"

#include "data/CData.h"
#include "data/Item.h"
#include "net/CResource.h"
#include "shell/scenes/CSceneManager.h"
#include "state/PlayerRecords.h"
#include "toolkit/Parts.h"

void CitemNode::UpdateData(const ListItem& item) {
    const auto data = item.as<CSaveItem>();
    // The same object again leaves the node as it is.
    if (!data || data == m_Data) return;
    m_Data = data;
    parts::setPicture(object(), "icon", CResource::I()->getItemIcon(data->itemId, CResource::normal));
    parts::write(object(), "num", "x" + std::to_string(data->num));
    // Removed before the kind is looked at, so that a node reused for an unlimited item doesn't
    // keep the old time.
    if (timeLeftObject) timeLeftObject->object().destroy();
    const CTItem* const kind = CData::I()->GetItemData(data->itemId);
    if (!kind || !kind->isLimited) return;
    timeLeftObject = &TimeLeft::placeOn(object(), {15, 45});
    timeLeftObject->SetTimeLimit(kind->LimitedTime, 99);
}

void CitemNode::showItemDetailPopup() {
    if (m_Data) CSceneManager::I()->showItemDetailDialog(m_Data->itemId);
}
