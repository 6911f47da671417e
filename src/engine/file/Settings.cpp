/*
 * Keeps the settings as texts by name, filled from settings.json at first use. An environment
 * variable replaces the file's value while loading, and readCommandLine() overwrites either, so
 * the command line wins. Neither can add a name that the file lacks.
 */
#include "engine/file/Settings.h"

#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/file/Resources.h"

#include <cstdlib>
#include <map>
#include <stdexcept>

namespace engine::Settings {
namespace {

using Values = std::map<std::string, std::string, std::less<>>;

Values& values() {
    static Values all = [] {
        Values values;
        guarded("settings.json", [&] {
            // Without the file this is an empty object, and text() then throws for each name.
            const auto file = Json::parse(Resources::text("settings.json").value_or("{}"));
            for (const auto& [name, value] : file.members()) {
                const char* other = std::getenv(("GAME_" + name).c_str());
                values[name] = other ? other : value.asText();
            }
        });
        return values;
    }();
    return all;
}

} // namespace

void readCommandLine(std::span<const char* const> arguments) {
    for (size_t i = 0; i + 1 < arguments.size(); ++i) {
        const std::string_view name(arguments[i]);
        if (!name.starts_with("--")) continue;
        // The step past the value keeps it from being read as the next name. An unknown name is
        // passed over alone, without what follows it.
        if (const auto it = values().find(name.substr(2)); it != values().end()) it->second = arguments[++i];
    }
}

const std::string& text(std::string_view name) {
    const auto it = values().find(name);
    if (it == values().end()) throw std::runtime_error("no setting " + std::string(name));
    return it->second;
}

} // namespace engine::Settings
