/*
 * Ties the picker to the pager, so that what the picker changes is drawn anew on the page in view.
 */
#include "deck/DeckEditor.h"

#include "deck/CDeckFrames.h"
#include "state/CSave.h"

void DeckEditor::open(DECK_TYPE type) {
    type_ = type;
    picker->list().covered = &pager->object();
    picker->changed = then([this] { pager->redraw(); });
    pager->open(DeckTemplate, type, then([type](engine::Object& page, int index) {
        auto& deck = *page.get<CDeckFrames>();
        deck.Initialize(index, type);
        deck.UpdateInSave();
    }));
}

void DeckEditor::DismissDeck() {
    CSave::I()->DismissDeck(pager->index(), type_);
    // The picker has no part in this, so the redraw is asked for here.
    pager->redraw();
}
