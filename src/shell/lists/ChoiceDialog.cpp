/*
 * Loads the stored choice before the buttons are drawn from it, and writes it back only in decide.
 */
#include "shell/lists/ChoiceDialog.h"

void ChoiceDialog::Set(engine::Callback<void()> chosen, engine::Callback<void()> closed) {
    sortCallback = std::move(chosen);
    closeCallback = std::move(closed);
}

void ChoiceDialog::created() {
    load();
    setButtons();
}

void ChoiceDialog::decide() {
    if (isClosing()) return;
    // Saved before closing, so that sortCallback reads the new choice.
    save();
    closeAnd(sortCallback);
}
