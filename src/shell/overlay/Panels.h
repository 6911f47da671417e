// The panels that screens place in the overlay: one row a panel. Its name is the operation that makes it, a
// new object with each call, which goes when the inner screen is left:
//
//     engine::Object* panel = COverlayManager::I()->GetHomeUI();
#pragma once

#include "engine/Math.h"

namespace engine {
class Object;
}

struct Panel {
    enum Layer { MAIN, FULL_SCREEN, MODAL };
    enum Activity { INACTIVE, ACTIVE };

    const char* kind; // below resources/templates
    Layer layer;
    engine::Vec3 position; // in the layer, in design pixels
    Activity activity;

    // None without an overlay or without the template.
    engine::Object* operator()() const;
};

// In the order of their names.
struct Panels {
    static constexpr Panel GetBattleDetailObject{
        "quest/battle_detail", Panel::MODAL, {0, 0}, Panel::INACTIVE};
    static constexpr Panel GetDeckMenuObject{"deck/menu", Panel::MAIN, {0, 0}, Panel::INACTIVE};
    static constexpr Panel GetHomeUI{"home/panel", Panel::MAIN, {0, 0}, Panel::ACTIVE};
    static constexpr Panel GetItemDropObject{"quest/item_drop", Panel::MODAL, {0, 0}, Panel::INACTIVE};
    static constexpr Panel GetPickList{"lists/pick_list", Panel::MAIN, {0, 0}, Panel::ACTIVE};
    static constexpr Panel GetQuestHeader{"quest/header", Panel::MAIN, {0, 0}, Panel::INACTIVE};
    static constexpr Panel GetQuestMenu{"quest/menu", Panel::MAIN, {0, 0}, Panel::INACTIVE};
    static constexpr Panel GetRarityStar{"lists/rarity_star", Panel::MAIN, {0, 0}, Panel::INACTIVE};
    static constexpr Panel GetSortieObject{"quest/sortie", Panel::MAIN, {-900, 0}, Panel::ACTIVE};
    static constexpr Panel GetSpeedTicketDialogObject{
        "quest/speed_ticket", Panel::MODAL, {0, 0}, Panel::INACTIVE};
    static constexpr Panel GetSupportListObject{"deck/support_list", Panel::MAIN, {0, 0}, Panel::INACTIVE};
    static constexpr Panel ShowDeckEditView{"deck/editor", Panel::MAIN, {0, 0}, Panel::ACTIVE};
};
