#include "engine/file/Resources.h"

namespace engine::Resources {
namespace fs = std::filesystem;

const Files::Path& folder() {
    static const Files::Path found = [] {
        std::error_code error;
        const fs::path program = fs::read_symlink("/proc/self/exe", error).parent_path();
        for (const fs::path& place : {program, program.parent_path()})
            if (fs::is_directory(place / "resources", error)) return place / "resources";
        return fs::absolute("resources");
    }();
    return found;
}

std::optional<Files::Path> find(std::string_view path) {
    const auto full = Files::join(folder(), path);
    std::error_code error;
    if (!full) return std::nullopt;
    if (fs::is_regular_file(*full, error)) return full;

    std::optional<Files::Path> first;
    const std::string start = full->filename().string() + ".";
    for (fs::directory_iterator each(full->parent_path(), error), end; !error && each != end;
         each.increment(error))
        if (each->path().filename().string().starts_with(start) && (!first || each->path() < *first))
            first = each->path();
    return first;
}

std::optional<std::string> text(std::string_view path) {
    const auto file = find(path);
    return file ? Files::read(*file) : std::nullopt;
}

} // namespace engine::Resources
