// The decks of a kind side by side, one page each. One is in view, with dots below it, and a button on each
// side leads to the next one, around in a circle. The deck in view is the active one.
//
// Its object has the children "Decks", "Change/forward", "Change/reward" and "Nav".
#pragma once

#include "data/Enums.h"
#include "engine/scene/Template.h"
#include "toolkit/action/Action.h"

class DeckPager : public Vel::Action {
public:
    // Fills a page with the deck at the index.
    using Draw = engine::Callback<void(engine::Object& page, int index)>;

    // Makes a page for each deck, the one in view at once. They are named by their index.
    void open(const engine::Template& page, DECK_TYPE type, Draw draw);
    // Slides to the next deck, or with -1 to the one before. It is the active one at once.
    void turn(int step);

    void redraw(); // the page in view

    int index() const { return index_; }

    REFLECT(DeckPager)

private:
    void needPage(int index);
    engine::Routine makeOtherPages(int count);
    void showOnly(int index);

    engine::Template page_;
    DECK_TYPE type_{};
    Draw draw_;
    int index_ = 0;
    int turning_ = 0;                  // the movement that runs
    engine::Ref<engine::Object> dots_; // none for a single deck
};
