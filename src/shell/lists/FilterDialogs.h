// What the lists leave out. The choices stand in groups, and a record is listed when in each group with a
// choice one of them fits it.
#pragma once

#include "engine/Math.h"
#include "shell/lists/ChoiceDialog.h"

class FilterDialog : public ChoiceDialog {
public:
    // Chooses the one of that name, in any letter case, or takes the choice back.
    void SelectFilter(const std::string& name);
    void ResetFilter();
    void Filter() { decide(); }

    engine::Ref<engine::Object> Filters; // a button for each bit, the lowest first
    engine::Color selected, notSelected{0.4f, 0.4f, 0.4f};

    REFLECT(FilterDialog, Filters, selected, notSelected, SelectFilter, ResetFilter, Filter)

protected:
    virtual std::optional<int> bitOf(const std::string& name) const = 0;

    int m_filterSetting = 0;

private:
    void setButtons() const override;
};

class CCardFilter : public FilterDialog {
    void load() override;
    void save() const override;
    std::optional<int> bitOf(const std::string& name) const override;
    REFLECT(CCardFilter)
};

class CEquipFilter : public FilterDialog {
    void load() override;
    void save() const override;
    std::optional<int> bitOf(const std::string& name) const override;
    REFLECT(CEquipFilter)
};
