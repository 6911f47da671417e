// The slots of the player's support deck: for each element, the unit that other players may take into a
// battle.
#pragma once

#include "data/Enums.h"
#include "deck/UnitSlot.h"

class SupportSlot : public UnitSlot {
public:
    // Those that the screens show. Units of all elements may stand in the last one.
    static constexpr Element ELEMENTS[] = {Element::FIRE, Element::AQUA, Element::WOOD, Element::ALL};

    explicit SupportSlot(Element element) : element_(element) {}

    std::shared_ptr<CSaveCard> unit() const override;
    std::shared_ptr<CSaveEquip> equipment() const override;
    bool takes(const CSaveCard& card) const override;

    // A unit that is lent already leaves its slot, and that one stays empty.
    void place(const std::string& cardId) const override;
    void equip(const std::string& equipId) const override;
    bool isWornByAnother(const std::string& equipId) const override;

private:
    Element element_;
};
