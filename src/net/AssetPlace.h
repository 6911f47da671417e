// Where an asset lies: in which downloaded bundle, and where in resources/ for a game without a server.
#pragma once

#include <string>
#include <string_view>

struct AssetPlace {
    // In all of them, %1 and %2 stand for the getter's ids and %b for the bundle's name.
    std::string_view bundle;
    std::string_view asset = PNG;
    std::string_view builtIn = "asset/%b"; // without extension; NONE: it comes from the bundle in any case

    static constexpr std::string_view PNG = "%b.png", INSIDE = "%b/%2.png", NONE = "";

    std::string bundleName(std::string_view first, std::string_view second) const {
        return fill(bundle, {}, first, second);
    }
    std::string assetPath(std::string_view first, std::string_view second) const {
        return fill(asset, bundleName(first, second), first, second);
    }
    std::string builtInPath(std::string_view first, std::string_view second) const {
        return fill(builtIn, bundleName(first, second), first, second);
    }

private:
    static std::string fill(
        std::string_view pattern, std::string_view b, std::string_view first, std::string_view second) {
        std::string path;
        for (size_t i = 0; i < pattern.size(); ++i) {
            if (pattern[i] == '%' && i + 1 < pattern.size()) {
                const char which = pattern[++i];
                path += which == 'b' ? b : which == '1' ? first : second;
            } else {
                path += pattern[i];
            }
        }
        return path;
    }
};
