/*
 * Holds the chosen order and sort type as numbers from 1, shows them by which button can't be
 * pressed, and moves them between the dialog and the local save. The two derived dialogs differ
 * only in which record of the save they read and write.
 */
#include "shell/lists/SortDialogs.h"

#include "engine/ui/Button.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"

// The chosen one is the one that can't be pressed.
void SortDialog::setButtons() const {
    const auto choose = [](const engine::Object& buttons, int chosen) {
        // Counts from 1, as the choices do: with 2 chosen of three buttons, the first and the
        // third can be pressed.
        int number = 0;
        for (engine::Object* each : buttons.children())
            each->get<engine::Button>()->setInteractable(++number != chosen);
    };
    choose(*Order, selectedOrder);
    choose(*SortType, selectedSortType);
}

void SortDialog::SelectType(int key) {
    selectedSortType = key;
    setButtons();
}

void SortDialog::SelectOrder(int order) {
    selectedOrder = order;
    setButtons();
}

void SortDialog::Reset() {
    // Only the dialog changes here; the local save keeps its values until save is called.
    selectedOrder = selectedSortType = 1;
    setButtons();
}

void CCardSortDialog::load() {
    const CSaveCardSort& sort = CSave::I()->m_localSave->GetCardSort();
    selectedOrder = int(sort.order);
    selectedSortType = int(sort.sortType);
}
void CCardSortDialog::save() const {
    CSave::I()->m_localSave->SaveCardSort(SORT_ORDER(selectedOrder), CARD_SORT_TYPE(selectedSortType));
}

void CEquipSortDialog::load() {
    const CSaveEquipSort& sort = CSave::I()->m_localSave->GetEquipSort();
    selectedOrder = int(sort.order);
    selectedSortType = int(sort.sortType);
}
void CEquipSortDialog::save() const {
    CSave::I()->m_localSave->SaveEquipSort(SORT_ORDER(selectedOrder), EQUIP_SORT_TYPE(selectedSortType));
}
