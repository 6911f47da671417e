/*
 * Holds the preferences in one map in memory and writes it to preferences.json as a whole. Every
 * access goes through store(), which loads the file at first use and again when the data folder
 * has changed. Setters only alter the map and mark it as changed; save() does the writing and is
 * idle without that mark. There is no lock, so callers must keep to one thread at a time.
 */
#include "engine/file/Preferences.h"

#include "engine/Json.h"
#include "engine/JsonWriter.h"
#include "engine/Log.h"
#include "engine/file/Files.h"

#include <map>
#include <variant>

namespace engine::Preferences {
namespace {

struct Store {
    Files::Path file;
    // std::less<> allows a search by string_view without building a string.
    std::map<std::string, std::variant<int, std::string>, std::less<>> values;
    bool changed = false;
    bool wasBroken = false;
};

Store load(const Files::Path& file) {
    Store store{file};
    std::error_code unknown;
    if (!std::filesystem::exists(file, unknown)) return store;
    const auto text = Files::read(file);
    const bool whole = text && guarded(file.string(), [&] {
        const Json all = Json::parse(*text);
        // What isn't text is taken as a number and loses its fraction: 2.7 becomes 2.
        for (const auto& [key, value] : all.members())
            if (value.isText())
                store.values[key] = value.asText();
            else
                store.values[key] = int(value.asNumber());
    });
    // The next save overwrites the file, so the broken one is kept under another name for whoever can repair
    // it.
    if (!whole) Files::move(file, file.string() + ".broken");
    store.wasBroken = !whole;
    return store;
}

// Follows the data folder when that is set anew.
Store& store() {
    static Store current;
    const Files::Path file = Files::dataFolder() / "preferences.json";
    // The path is empty at first, so the first call loads. Changes not saved before the folder is
    // set anew are dropped here.
    if (current.file != file) current = load(file);
    return current;
}

template <class T>
const T* find(std::string_view key) {
    const auto& values = store().values;
    const auto it = values.find(key);
    // Null both for a missing key and for a value of the other type. The pointer holds only until
    // the entry is changed or removed.
    return it == values.end() ? nullptr : std::get_if<T>(&it->second);
}

template <class T>
void set(std::string_view key, T value) {
    // Setting the same value again causes no write. A value of the other type isn't found here, so
    // it is replaced: the number 5 takes the place of the text "5".
    if (const T* old = find<T>(key); old && *old == value) return;
    store().values[std::string(key)] = std::move(value);
    store().changed = true;
}

} // namespace

int getInt(std::string_view key, int fallback) {
    const int* value = find<int>(key);
    return value ? *value : fallback;
}

std::string getText(std::string_view key, std::string_view fallback) {
    const std::string* value = find<std::string>(key);
    return value ? *value : std::string(fallback);
}

bool wereBroken() {
    return store().wasBroken;
}

bool has(std::string_view key) {
    return store().values.contains(key);
}

void setInt(std::string_view key, int value) {
    set(key, value);
}
void setText(std::string_view key, std::string_view value) {
    set(key, std::string(value));
}

void remove(std::string_view key) {
    // Bound by reference, so these names change the store itself.
    auto& [file, values, changed, wasBroken] = store();
    if (const auto it = values.find(key); it != values.end()) {
        values.erase(it);
        changed = true;
    }
}

void removeAll() {
    store().values.clear();
    store().changed = true;
}

bool save() {
    auto& [file, values, changed, wasBroken] = store();
    if (!changed) return true;
    JsonWriter json;
    json.openObject();
    for (const auto& [key, value] : values) {
        json.key(key);
        std::visit([&](const auto& each) { json.value(each); }, value);
    }
    // A failed write leaves the mark set, so the next save() tries again.
    changed = !Files::write(file, json.closeObject().take());
    return !changed;
}

} // namespace engine::Preferences
