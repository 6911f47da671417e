// Bundles made by tests, and their way among the installed ones of the data folder.
#pragma once

#include "engine/file/Files.h"
#include "net/ZipManager.h"

inline std::string packBundle(const std::string& index, const std::string& bytes) {
    std::string length;
    for (int i = 0; i < 4; ++i) length += char(index.size() >> 8 * i);
    return "BUNDLE1\n" + length + index + bytes;
}

inline engine::Files::Path installedFile(const std::string& bundle) {
    return engine::Files::dataFolder() / "Assets" / ZipManager::GetSHA256(bundle);
}

// Installs a bundle with one asset, whose path begins below the folder that all of them lie in.
inline void installBundle(
    const std::string& bundle, const std::string& asset, const std::string& kind, const std::string& bytes) {
    const std::string path = R"("assets/editor/resources/asset/)" + asset + '"';
    const std::string index = R"({"main":)" + path + R"(,"assets":[{"path":)" + path + R"(,"kind":")" + kind +
                              R"(","at":0,"size":)" + std::to_string(bytes.size()) + "}]}";
    engine::Files::write(installedFile(bundle), packBundle(index, bytes));
}
