// Asks for the player's date of birth, which can be given only once.
#pragma once

#include "engine/ui/InputField.h"
#include "shell/dialogs/Popup.h"
#include "toolkit/DateTime.h"

#include <optional>

class CAgeConfirmDialog : public Popup {
public:
    using Decided = engine::Callback<void(int year, int month, int day)>;
    void SetDecideCallback(Decided callback) { decideCallback = std::move(callback); }
    void SetCancelCallback(engine::Callback<void()> callback) { cancelCallback = std::move(callback); }

    // Each comes when the player has left the field, and empties it when there is no such date.
    void OnYearValueChanged(const std::string& text);
    void OnMonthValueChanged(const std::string& text);
    void OnDayValueChanged(const std::string& text);
    void Decide();
    void Cancel();

    engine::Ref<engine::InputField> YearField, MonthField, DayField;

    REFLECT(CAgeConfirmDialog, YearField, MonthField, DayField, OnYearValueChanged, OnMonthValueChanged,
        OnDayValueChanged, Decide, Cancel)

private:
    int yearNum = 0, monthNum = 0, dayNum = 0; // 0: none yet
    Decided decideCallback;
    engine::Callback<void()> cancelCallback;
};

// In completed years.
int ageOf(Vel::DateTime birthDay, Vel::DateTime today);
// How many yen somebody of that age may spend in a month; none: as many as they like.
std::optional<int> monthlyLimit(int age);
