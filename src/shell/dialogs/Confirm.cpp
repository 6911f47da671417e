/*
 * Puts plain callbacks in front of the scene manager's dialogs, so that callers need no dialog id.
 * In confirm, either answer hides the dialog by the id it receives and then goes on; notice drops
 * the number and calls read.
 */
#include "shell/dialogs/Confirm.h"

#include "shell/scenes/CSceneManager.h"

void confirm(const std::string& title, const std::string& message, engine::Callback<void()> yes,
    engine::Callback<void()> no) {
    const auto closeAnd = [](engine::Callback<void()> goOn) {
        return CSceneManager::onDialogCallback(engine::nobody, [goOn](int dialog) {
            CSceneManager::I()->hideSelectDialog(dialog);
            goOn();
        });
    };
    CSceneManager::I()->showSelectDialog(title, message, closeAnd(yes), closeAnd(no));
}

void notice(const std::string& title, const std::string& message, engine::Callback<void()> read) {
    CSceneManager::I()->showSingleDialog(title, message, {engine::nobody, [read](int) { read(); }});
}
