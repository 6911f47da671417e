/*
 * Reads JSON files below resources and resolves each `use` in them, so that callers get one whole
 * object. readWritten looks in the thread's own map first and otherwise passes the text to
 * addWritten, which parses and expands it; expanding reads the templates that are used, and so
 * comes back to readWritten. Changes are laid over a copy of the template, down through its
 * children.
 */
#include "engine/scene/Written.h"

#include "engine/Log.h"
#include "engine/file/Resources.h"
#include "engine/thread/Background.h"

#include <algorithm>
#include <filesystem>
#include <map>

namespace engine {
namespace {

// A null entry is a file that is being read, or that failed. Each thread has files of its own.
using Known = std::map<std::string, std::shared_ptr<const Json>>;
// A map for each thread needs no lock; readWrittenAhead hands its results over explicitly.
Known& files() {
    static thread_local Known all;
    return all;
}

Json* findChild(std::vector<Json>& children, std::string_view name) {
    const auto it = std::ranges::find_if(children, [&](const Json& c) { return c["name"].asText() == name; });
    return it == children.end() ? nullptr : &*it;
}

void change(Json& base, const Json& changes, const std::string& place);

// Puts one child into the list: as a change of the one with that name or path, or as a new one.
void addChild(std::vector<Json>& children, const Json& child, const std::string& place) {
    const std::string& path = child["name"].asText();
    const size_t slash = path.find('/');
    // Without a slash this takes the whole name. A child without a name matches nothing and is
    // added as a new one.
    Json* same = path.empty() ? nullptr : findChild(children, std::string_view(path).substr(0, slash));
    // For "frame/title" the child "frame" is looked up here, and the rest goes into its children
    // under the name "title". They are changed in a copy, which has to be set back.
    if (slash != path.npos) {
        if (!same) return logError(place + ": no child \"" + path + "\" to change");
        Json rest = child;
        rest.set("name", path.substr(slash + 1));
        std::vector<Json> below = (*same)["children"].items();
        addChild(below, rest, place);
        same->set("children", std::move(below));
    } else if (same && !child.find("use")) {
        // Without a `use` of its own the child is laid over the one that is there. With one it
        // replaces it, in the same position and so in the same drawing order.
        change(*same, child, place);
    } else if (same) {
        *same = expandWritten(child, place);
    } else {
        children.push_back(expandWritten(child, place));
    }
}

void change(Json& base, const Json& changes, const std::string& place) {
    for (const auto& [name, value] : changes.members()) {
        // Already resolved by expandWritten; leaving it out keeps it from the result.
        if (name == "use") continue;
        if (name == "children") {
            const bool isList = value.isArray() && std::ranges::all_of(value.items(), &Json::isObject);
            if (!isList)
                logError(place + ", " + changes["name"].asText() + ", children: expected a list of objects");
            std::vector<Json> children = base["children"].items();
            for (const Json& child : value.items()) addChild(children, child, place);
            base.set(name, std::move(children));
        } else if (value.isObject() && base[name].isObject()) {
            // Objects are merged one level deep: {"a": 1, "b": 2} changed by {"b": 3} gives {"a":
            // 1, "b": 3}. An object inside a field is replaced as a whole.
            Json merged = base[name];
            for (const auto& [field, setting] : value.members()) merged.set(field, setting);
            base.set(name, std::move(merged));
        } else {
            base.set(name, value);
        }
    }
}

} // namespace

std::string templatePath(std::string_view name) {
    return "templates/" + std::string(name) + ".json";
}
std::string scenePath(std::string_view name) {
    return "scenes/" + std::string(name) + ".json";
}

std::shared_ptr<const Json> readWritten(const std::string& path) {
    // A null entry is an answer too, so a file that failed is not read again, nor logged again,
    // until the files are forgotten.
    if (const auto known = files().find(path); known != files().end()) return known->second;
    if (const auto text = Resources::text(path)) return addWritten(path, *text);
    logError("resources/" + path + ": no such file");
    return files()[path] = nullptr;
}

std::shared_ptr<const Json> addWritten(const std::string& path, std::string_view text) {
    files()[path] = nullptr; // what uses itself finds nothing
    std::shared_ptr<const Json> json;
    // When something in here throws, json stays null and the entry below marks the file as failed.
    guarded("resources/" + path, [&] {
        Json written = Json::parse(text);
        if (!written.isObject()) throw std::runtime_error("line 1: an object is expected");
        // A nameless file is named after itself: "scenes/home.json" gives "home".
        if (!written.find("name")) written.set("name", std::filesystem::path(path).stem().string());
        json = std::make_shared<const Json>(expandWritten(written, "resources/" + path));
    });
    return files()[path] = json;
}

void readWrittenAhead() {
    const auto ahead = std::make_shared<Known>();
    // Fills the worker thread's own map and moves it into the shared one, from which the second
    // function merges it. Merging adds just the paths that are not known there yet, so files read
    // in the meantime keep their entries.
    const auto read = [ahead] {
        for (const char* folder : {"scenes", "templates"})
            for (const Files::Path& file : Files::list(Resources::folder() / folder))
                if (file.extension() == ".json")
                    readWritten(file.lexically_relative(Resources::folder()).string());
        *ahead = std::move(files());
    };
    Background::run(read, {nobody, [ahead] { files().merge(*ahead); }});
}

void forgetWritten() {
    files().clear();
}

bool isWritten(const std::string& path) {
    const auto known = files().find(path);
    // A file not read yet is merely looked for, not parsed, so it counts as written until reading
    // it fails.
    return known != files().end() ? known->second != nullptr : Resources::find(path).has_value();
}

// Starts from a copy of the used template, so the kept one stays unchanged for others. If that
// template is missing, the object consists of its own members alone.
Json expandWritten(const Json& written, const std::string& place) {
    Json whole{std::vector<Json::Member>{}};
    if (const Json* use = written.find("use")) {
        if (const auto base = readWritten(templatePath(use->asText())))
            whole = *base;
        else
            logError(place + ", " + written["name"].asText() + ": no template \"" + use->asText() + "\"");
    }
    change(whole, written, place);
    return whole;
}

} // namespace engine
