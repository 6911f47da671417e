// Opens each dialog that tells of items, equipment and units: resources/scenes/dialogs.json.
#pragma once

#include "engine/Component.h"

#include <string>

class DialogPage : public engine::Component {
public:
    void Item(const std::string& id);
    void OwnEquip();
    void Equip(const std::string& id);
    void Received(const std::string& itemId);
    void AllReceived();
    void Framed(bool scrolls);
    void Notices();
    void Missions();
    void Help();
    REFLECT(DialogPage, Item, OwnEquip, Equip, Received, AllReceived, Framed, Notices, Missions, Help)
};
