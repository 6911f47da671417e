/*
 * Answers requests for a page by name, either from a stored file or from HTML built out of the
 * gacha tables. The constructor indexes the folder once, and get looks names up in that index
 * after trying the two gacha pages, whose builders share one HTML frame. The World is held by
 * reference and must outlive the object.
 */
#include "Pages.h"
#include <fstream>
#include <sstream>

Pages::Pages(const World& world) : world_(world) {
    auto folder = world.folder / "pages";
    for (auto& file : std::filesystem::recursive_directory_iterator(folder))
        if (file.is_regular_file()) {
            // The name is relative to the folder with forward slashes, as in a request path. A
            // file added later isn't found until a new Pages is built.
            std::string name = file.path().lexically_relative(folder).generic_string();
            files_[name.ends_with(".html") && name != "copyright/index.html" ? name.substr(0, name.size() - 5)
                                                                             : name] = file.path();
        }
}

static std::string frame(const std::string& title, const std::string& body) {
    return "<!doctype html>\n<html lang=\"ja\">\n<meta charset=\"utf-8\">\n<meta name=\"viewport\" "
           "content=\"width=750\">\n"
           "<title>" +
           title + "</title>\n<link rel=\"stylesheet\" href=\"/style.css\">\n<h1>" + title + "</h1>\n" +
           body + "</html>\n";
}

// Each kind of draw of a gacha with the row of that step, or its last one before.
static std::map<int64_t, const Json*> drawsAt(const World& world, const std::string& gachaId, int64_t step) {
    std::map<int64_t, const Json*> draws;
    for (const Json& row : world.rows("gachaData", "id", gachaId)) {
        auto& draw = draws[row["type"].number()];
        // The first row is taken whatever its step, and later ones replace it while their "sub" is
        // not above the step. With subs 0, 1 and 3, step 2 ends at the row of 1. This needs the
        // rows in ascending order.
        if (!draw || row["sub"].number() <= step) draw = &row;
    }
    return draws;
}

std::string Pages::rates(const std::string& gachaId, int64_t step) const {
    std::string body;
    for (auto& [type, draw] : drawsAt(world_, gachaId, step))
        for (std::string box : {"boxId", "fixedBoxId"}) {
            auto contents = world_.rows("gachaContents", "id", (*draw)[box].text());
            int64_t sum = 0;
            for (const Json& content : contents) sum += content["probability"].number();
            // An empty box has no table, and the division below needs a sum other than 0.
            if (!sum) continue;
            body += "<h2>" + (*draw)["count"].text() + "回召喚" + (box == "fixedBoxId" ? "　最後の1回" : "") +
                    "</h2>\n<table>\n";
            for (const Json& content : contents) {
                std::string id = content["contentId"].text();
                auto& unit = world_.row("character", id);
                auto& drawn = unit.isObject() ? unit : world_.row("equip", id);
                char percent[16];
                // Probabilities are weights within their box: 15 out of a sum of 2000 is shown as
                // 0.750%.
                std::snprintf(
                    percent, sizeof percent, "%.3f%%", 100.0 * content["probability"].number() / sum);
                body += "<tr><td>" + drawn["rarity2"].text() + "<td>" + drawn["name"].text() + "<td>" +
                        percent + "</tr>\n";
            }
            body += "</table>\n";
        }
    return frame("提供割合", body);
}

std::string Pages::details(const std::string& gachaId) const {
    auto& gacha = world_.row("gachaInfo", gachaId);
    // The 20 in this text repeats fragmentsForUnit, so the two must change together.
    return frame(
        gacha["name"].text(), "<p>" + gacha["description"].text() +
                                  "</p>\n<p>すでに仲間になっている人物は、「記憶」20個にかわります。</p>\n");
}

std::optional<Pages::Page> Pages::get(
    const std::string& path, const std::string& gachaId, int64_t step) const {
    if (path == "Notice/GachaEmission") return Page{rates(gachaId, step), "text/html"};
    if (path == "Notice/GachaDetail") return Page{details(gachaId), "text/html"};
    // The options menu looks for the terms beside the notices, not among them.
    auto file = files_.find(path == "TermsText" ? "Notice/TermsText" : path);
    if (file == files_.end()) return {};
    // The file is read at each request, so an edit shows at once. One that can't be opened gives
    // an empty page.
    std::stringstream text;
    text << std::ifstream(file->second).rdbuf();
    auto kind = file->second.extension();
    return Page{text.str(), kind == ".html" ? "text/html" : kind == ".css" ? "text/css" : "text/plain"};
}
