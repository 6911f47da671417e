// What stands in the picture book: every family of units that may be shown, as a card, so that the lists of
// the player's own cards, their order and their filter serve it too.
#pragma once

#include "shell/lists/IconNode.h"
#include "shell/lists/ListItem.h"

struct CCharacterForPictureBook : CSaveCard {
    CCharacterForPictureBook(const CSaveCard& card, bool isPossession)
        : CSaveCard(card), isPossession(isPossession) {}

    bool isPossession; // the player owns the family, at whatever stage
};

// As sort and filter are set. With a word, those whose name begins with it.
ListItems bookEntries(const std::string& word);

// The player's cards, of how many families.
std::string countBook();

// Those that the player doesn't own lie under a cover.
class CPictureBookListNode : public IconNode {
public:
    void UpdateData(const ListItem& item) override;
    REFLECT(CPictureBookListNode)
};
