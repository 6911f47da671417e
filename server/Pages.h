#pragma once
#include "World.h"
#include <optional>

// The plain pages of the game server: the files of world/pages (named without ".html"), and those of the
// gachas, which are written from the tables.
class Pages {
public:
    explicit Pages(const World& world);

    struct Page {
        std::string text, type;
    };
    std::optional<Page> get(const std::string& path, const std::string& gachaId, int64_t step = 0) const;

private:
    const World& world_;
    std::map<std::string, std::filesystem::path> files_;

    std::string rates(const std::string& gachaId, int64_t step) const;
    std::string details(const std::string& gachaId) const;
};
