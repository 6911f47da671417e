/*
 * Runs the callback of the chosen answer, then closes; taps during closing are ignored.
 */
#include "title/CStartGamePopup.h"

void CStartGamePopup::answer(const Answer& answer) {
    if (isClosing()) return;
    answer();
    close();
}

void CStartGamePopup::showTransfer() {
    if (isClosing()) return;
    open(transferBefore);
    answer(m_transferCallback);
}
