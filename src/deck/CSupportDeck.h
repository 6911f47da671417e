// The editor of the support deck: the units that the player lends to others, one for each element. Tapping an
// empty slot or what stands in one opens a list to choose from; holding it, the screen where it grows.
#pragma once

#include "deck/SlotPicker.h"
#include "shell/overlay/CCommonAction.h"

enum class Element;

inline constexpr Panel GetSupportDeckEditView{"deck/support_deck"};

class CSupportDeck : public CCommonAction {
public:
    void SetDeck();      // shows it as it stands in CSave
    void DissmissDeck(); // empties it

    engine::Ref<engine::Object> Profile, Deck; // its slots are named as their elements
    engine::Ref<SlotPicker> picker;

    void created() override;
    void start() override;
    REFLECT(CSupportDeck, Profile, Deck, picker, DissmissDeck)

private:
    void listenTo(Element element);
};
