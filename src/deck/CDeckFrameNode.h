// One slot of a deck in the editor: the unit with its values, and what it wears. Tapped, it opens a list to
// choose from.
#pragma once

#include "engine/draw/Image.h"

struct CSaveCard;
struct CSaveEquip;

class CDeckFrameNode : public engine::Component {
public:
    // Without a unit, the slot is empty.
    void UpdateFrame(std::shared_ptr<CSaveCard> card, std::shared_ptr<CSaveEquip> equipment, int slot);

    // --- what its buttons do ---

    void selectCharacter();
    void selectEquip();
    void showCardDetail();
    void showEquipDetail();

    engine::SpritePtr UnitSelect; // the sign of an empty slot

    REFLECT(CDeckFrameNode, UnitSelect, selectCharacter, selectEquip, showCardDetail, showEquipDetail)

private:
    std::shared_ptr<CSaveCard> cardData;
    std::shared_ptr<CSaveEquip> equipData;
    int m_index = 0;
};
