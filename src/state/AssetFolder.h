// Where the downloaded pictures and sounds lie on the device.
#pragma once

#include "engine/file/Files.h"

#include <map>

namespace AssetFolder {

using Path = engine::Files::Path;

// One file a bundle, and the two records.
inline Path path() {
    return engine::Files::dataFolder() / "Assets";
}
inline Path versionRecord() {
    return path() / "345dpo";
}
inline Path releaseList() {
    return path() / "qawsed";
}
// What stands in that list: when each installed file was released.
std::map<std::string, std::string> releases();
// Archives and what comes out of them, until it is installed. Nothing in it outlasts a download.
inline Path temporary() {
    return path() / "temp";
}

// The place of a bundle that a server or an archive names. None when it leads out of the folder, or to what
// is no bundle.
inline std::optional<Path> place(std::string_view name) {
    const auto file = engine::Files::join(path(), name);
    if (!file) return std::nullopt;
    const Path first = path() / *file->lexically_relative(path()).lexically_normal().begin();
    return first == versionRecord() || first == releaseList() || first == temporary() ? std::nullopt : file;
}

} // namespace AssetFolder
