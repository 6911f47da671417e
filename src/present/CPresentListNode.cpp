/*
 * Fills a row of the present box and keeps its present, so that a tap can hand it to the box.
 */
#include "present/CPresentListNode.h"

#include "net/CResource.h"
#include "present/CPresentUI.h"
#include "state/PlayerRecords.h"
#include "toolkit/Parts.h"

void CPresentListNode::UpdateData(const ListItem& item) {
    m_Data = item.as<CSavePresent>();
    // Without a present the row keeps its old look, but a tap does nothing.
    if (!m_Data) return;
    parts::write(object(), "content/title", m_Data->name);
    parts::write(object(), "content/text", m_Data->description);
    parts::setPicture(
        object(), "content/Icon", CResource::I()->getReceivedIcon(m_Data->itemId, m_Data->itemType));
}

void CPresentListNode::onTap() {
    if (CPresentUI* box = CPresentUI::I(); box && m_Data) box->receive(m_Data);
}
