// Tells of one reward that was reached. Arena, events and quests use it, each with a title of its own.
#pragma once

#include "engine/draw/Image.h"
#include "engine/text/Lettering.h"
#include "shell/dialogs/Popup.h"
#include "toolkit/DataStore.h"

class CArenaRewardPopup : public Popup {
public:
    // One popup after another for the rewards of a reply, each with an "id" and a "message". Closing one
    // opens the next.
    static void announce(const engine::Template& popup, std::string title, Vel::Value::List rewards);

    // Without a picture or a count, these places stay empty.
    void setData(const std::string& _title, const std::string& _message, engine::SpritePtr picture, int _num,
        engine::Callback<void()> callback);
    void closeButton();

    engine::Ref<engine::Lettering> title, message, num;
    engine::Ref<engine::Image> icon;
    REFLECT(CArenaRewardPopup, title, message, icon, num, closeButton)

private:
    engine::Callback<void()> m_afterCallback;
};
