// By what the lists are ordered, and which way round.
#pragma once

#include "shell/lists/ChoiceDialog.h"

class SortDialog : public ChoiceDialog {
public:
    // The keys and orders count as they do in the local save.
    void SelectType(int key);
    void SelectOrder(int order);
    void Reset();
    void Sort() { decide(); }

    engine::Ref<engine::Object> Order, SortType; // a button for each choice, in the order of their numbers

    REFLECT(SortDialog, Order, SortType, SelectType, SelectOrder, Reset, Sort)

protected:
    int selectedOrder = 1, selectedSortType = 1;

private:
    void setButtons() const override;
};

class CCardSortDialog : public SortDialog {
    void load() override;
    void save() const override;
    REFLECT(CCardSortDialog)
};

class CEquipSortDialog : public SortDialog {
    void load() override;
    void save() const override;
    REFLECT(CEquipSortDialog)
};
