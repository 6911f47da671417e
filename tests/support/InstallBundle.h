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

struct PackedAsset {
    std::string path; // below the folder that all of them lie in
    std::string kind, bytes;
};

// The first asset is the main one.
inline void installBundle(const std::string& bundle, const std::vector<PackedAsset>& assets) {
    std::string list, bytes, main;
    for (const PackedAsset& asset : assets) {
        const std::string path = R"("assets/editor/resources/asset/)" + asset.path + '"';
        if (main.empty()) main = path;
        list += (list.empty() ? "" : ",") + (R"({"path":)" + path) + R"(,"kind":")" + asset.kind +
                R"(","at":)" + std::to_string(bytes.size()) + R"(,"size":)" +
                std::to_string(asset.bytes.size()) + "}";
        bytes += asset.bytes;
    }
    const std::string index = R"({"main":)" + main + R"(,"assets":[)" + list + "]}";
    engine::Files::write(installedFile(bundle), packBundle(index, bytes));
}

inline void installBundle(
    const std::string& bundle, const std::string& asset, const std::string& kind, const std::string& bytes) {
    installBundle(bundle, {{asset, kind, bytes}});
}
