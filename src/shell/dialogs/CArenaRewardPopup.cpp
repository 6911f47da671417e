/*
 * Shows the rewards of a list one at a time: each popup carries a callback with the rest of the
 * list, and its close button runs it. The chain ends with an empty list, or when the first entry
 * is no data.
 */
#include "shell/dialogs/CArenaRewardPopup.h"

#include "data/Battle.h"
#include "data/CData.h"
#include "net/CResource.h"

void CArenaRewardPopup::announce(const engine::Template& popup, std::string title, Vel::Value::List rewards) {
    const Vel::DataRef* const first = rewards.empty() ? nullptr : rewards.front().as<Vel::DataRef>();
    if (!first) return;
    const std::string message = (*first)->String("message");
    const CTReward* const reward = CData::I()->getRewardData((*first)->String("id"));
    rewards.erase(rewards.begin());
    if (auto* const opened = Popup::open<CArenaRewardPopup>(popup))
        opened->setData(title, message, CResource::I()->getRewardSprite(reward), reward ? reward->num : 0,
            {engine::nobody, [popup, title, rewards] { announce(popup, title, rewards); }});
}

void CArenaRewardPopup::setData(const std::string& _title, const std::string& _message,
    engine::SpritePtr picture, int _num, engine::Callback<void()> callback) {
    title->text = _title;
    message->text = _message;
    // A count without a picture, say 5, keeps the icon's object on and reads x5.
    icon->object().setActive(picture || _num > 0);
    icon->sprite = std::move(picture);
    num->object().setActive(_num > 0);
    num->text = "x" + std::to_string(_num);
    m_afterCallback = std::move(callback);
}

void CArenaRewardPopup::closeButton() {
    // A second tap during closing would open the next popup twice.
    if (isClosing()) return;
    m_afterCallback();
    close();
}
