/*
 * Links a dropdown, found by its path in the scene, with a stored integer, and leads back to the
 * title. start() reads the number and ChangeNetwork() writes and saves it; without the dropdown
 * both do nothing.
 */
#include "debug/CDebugManager.h"

#include "engine/file/Preferences.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Dropdown.h"

#include <algorithm>

namespace {

constexpr const char* NETWORK_URL = "NETWORK_URL";

engine::Dropdown* networkChoice() {
    const engine::Object* const choice =
        engine::Object::findAnywhere("Canvas/debug/Content/General/Network/Dropdown");
    return choice ? choice->get<engine::Dropdown>() : nullptr;
}

} // namespace

void CDebugManager::start() {
    engine::Dropdown* const choice = networkChoice();
    if (!choice) return;
    const int last = int(choice->choices.size()) - 1;
    // ChangeNetwork() stores 3 for every index above 1, so the number can exceed the list: with
    // three choices, last is 2 and a stored 3 selects index 2.
    choice->setValue(std::min(engine::Preferences::getInt(NETWORK_URL), last));
}

void CDebugManager::ChangeNetwork(int) {
    const engine::Dropdown* const choice = networkChoice();
    if (!choice) return;
    engine::Preferences::setInt(NETWORK_URL, choice->value() > 1 ? 3 : choice->value());
    engine::Preferences::save();
}

void CDebugManager::hideDebug() {
    object().setActive(false); // the pages store what was set
    engine::Scenes::load("title");
    engine::Scenes::add("overlay");
}
