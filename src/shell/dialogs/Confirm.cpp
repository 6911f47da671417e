#include "shell/dialogs/Confirm.h"

#include "shell/scenes/CSceneManager.h"

void confirm(const std::string& title, const std::string& message, engine::Callback<void()> yes) {
    const auto answer = [yes](int dialog) {
        CSceneManager::I()->hideSelectDialog(dialog);
        yes();
    };
    CSceneManager::I()->showSelectDialog(title, message, {engine::nobody, answer}, {});
}
