/*
 * Holds what a row of the battle menu shows and draws it: a banner, or its text where there is no
 * picture, and the time left.
 */
#include "quest/CBattleMenuNode.h"

#include "data/CData.h"
#include "net/CResource.h"
#include "toolkit/Parts.h"

CBattleMenuObject::CBattleMenuObject(std::string bannerId, std::string information, std::string nodeId,
    QUEST_BANNER_TYPE type, int displayOrder, int world, int midmap)
    : bannerId(std::move(bannerId)), information(std::move(information)), nodeId(std::move(nodeId)),
      type(type), leftTime(CData::I()->GetQuestTimeString(this->nodeId)), displayOrder(displayOrder),
      world(world), midmap(midmap) {}

void CBattleMenuNode::setChildren() {
    information = object().find("Text")->get<engine::Text>();
    time = object().find("time");
}

void CBattleMenuNode::UpdateData(const ListItem& item) {
    const auto row = item.as<CBattleMenuObject>();
    // The same item again is not redrawn.
    if (!row || item == m_data) return;
    m_data = item;
    object().setName(row->nodeId);
    information->text = row->information;
    parts::write(*time, "label", row->leftTime.value_or(""));
    // A quest without a time hides the label altogether.
    time->setActive(row->leftTime.has_value());
    // The banners have their titles painted on.
    const engine::SpritePtr picture = CResource::I()->getQuestBannerSprite(row->bannerId);
    parts::setPicture(object(), "Button", picture);
    information->object().setActive(!picture);
}
