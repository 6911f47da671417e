/*
 * Converts values on reading, so what is stored keeps the type it was given.
 */
#include "shell/scenes/SceneParams.h"

#include "engine/ComponentType.h"

std::string SceneParams::text(const std::string& key, const std::string& fallback) const {
    const auto found = values_.find(key);
    if (found == values_.end()) return fallback;
    // Text is tried first; a value that converts only to an int, such as 1000, is returned as
    // "1000".
    if (const auto text = engine::detail::convertValue<std::string>(found->second)) return *text;
    if (const auto number = engine::detail::convertValue<int>(found->second)) return std::to_string(*number);
    return fallback;
}

int SceneParams::number(const std::string& key, int fallback) const {
    const auto found = values_.find(key);
    if (found == values_.end()) return fallback;
    // A value that doesn't convert gives the fallback, just like a missing key.
    return engine::detail::convertValue<int>(found->second).value_or(fallback);
}
