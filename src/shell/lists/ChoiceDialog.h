// The base of the dialogs in which the player chooses how lists are sorted and what they leave out. The
// choice holds for all lists of units, or all of equipment, and is kept on the device, but only once the
// player says so. Then the screen that asked fills its list anew.
#pragma once

#include "shell/dialogs/Popup.h"

class ChoiceDialog : public Popup {
public:
    void Set(engine::Callback<void()> chosen, engine::Callback<void()> closed);
    void CloseSelf() { closeAnd(closeCallback); }

    void created() override;
    REFLECT(ChoiceDialog, CloseSelf)

protected:
    void decide();

    virtual void load() = 0;
    virtual void save() const = 0;
    virtual void setButtons() const = 0;

private:
    engine::Callback<void()> sortCallback, closeCallback;
};
