/*
 * Finds shipped files below one resources folder, also by names without their extension. The
 * folder and the sorted set of its files are each worked out once, at first use. find() answers
 * from that set without touching the disk again, and text() reads what it found.
 */
#include "engine/file/Resources.h"

#include <set>

namespace engine::Resources {
namespace fs = std::filesystem;

const Files::Path& folder() {
    static const Files::Path found = [] {
        std::error_code error;
        const fs::path program = fs::read_symlink("/proc/self/exe", error).parent_path();
        // For /opt/game/bin/game it tries /opt/game/bin/resources, then /opt/game/resources.
        for (const fs::path& place : {program, program.parent_path()})
            if (fs::is_directory(place / "resources", error)) return place / "resources";
        return fs::absolute("resources");
    }();
    return found;
}

namespace {

// They stay as they are while the program runs. To look through folders each time held up first openings.
const std::set<std::string>& files() {
    static const std::set<std::string> all = [] {
        std::set<std::string> paths;
        for (const Files::Path& file : Files::list(folder())) paths.insert(file.string());
        return paths;
    }();
    return all;
}

} // namespace

std::optional<Files::Path> find(std::string_view path) {
    const auto full = Files::join(folder(), path);
    if (!full) return std::nullopt;
    // An exact name wins over one that needs its extension added.
    if (files().contains(full->string())) return full;

    const std::string start = full->string() + ".";
    // The set is sorted, so the first entry not below "images/title." is the only candidate. The
    // dot keeps "images/title2.png" from matching "images/title".
    const auto first = files().lower_bound(start);
    if (first == files().end() || !first->starts_with(start)) return std::nullopt;
    return *first;
}

std::optional<std::string> text(std::string_view path) {
    const auto file = find(path);
    return file ? Files::read(*file) : std::nullopt;
}

} // namespace engine::Resources
