// The screen that shows a list of units or equipment: what the nodes can't know by themselves. A screen
// derives from it, says what differs, and calls COverlayManager::SetListOwner when it opens its list.
#pragma once

#include <memory>

struct CSaveCard;
struct CSaveEquip;

class IListOwner {
public:
    virtual ~IListOwner() = default;

    // A node was held.
    virtual void ShowCardDetail(const std::shared_ptr<CSaveCard>&) {}
    virtual void ShowEquipDetail(const std::shared_ptr<CSaveEquip>&) {}

    // Whether the piece may be chosen. One that may not is shown all the same.
    virtual bool canChoose(const CSaveEquip&) const { return true; }

    // The item repository marks what is about to be sold, in place of one chosen piece.
    enum class SELL_MODE { NONE, LIST, SELL };
    virtual SELL_MODE sellMode() const { return SELL_MODE::NONE; }
    virtual bool isInSellList(const CSaveEquip&) const { return false; }
};
