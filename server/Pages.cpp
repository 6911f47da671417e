#include "Pages.h"
#include <fstream>
#include <sstream>

using namespace std;

Pages::Pages(const World& world) : world_(world) {
    auto folder = world.folder / "pages";
    for (auto& file : filesystem::recursive_directory_iterator(folder))
        if (file.is_regular_file()) {
            string name = file.path().lexically_relative(folder).generic_string();
            files_[name.ends_with(".html") && name != "copyright/index.html" ? name.substr(0, name.size() - 5)
                                                                             : name] = file.path();
        }
}

static string frame(const string& title, const string& body) {
    return "<!doctype html>\n<html lang=\"ja\">\n<meta charset=\"utf-8\">\n<meta name=\"viewport\" "
           "content=\"width=750\">\n"
           "<title>" +
           title + "</title>\n<link rel=\"stylesheet\" href=\"/style.css\">\n<h1>" + title + "</h1>\n" +
           body + "</html>\n";
}

string Pages::rates(const string& gachaId) const {
    string body;
    for (auto draw : world_.rows("gachaData", "id", gachaId))
        for (auto box : {"boxId", "fixedBoxId"}) {
            auto contents = world_.rows("gachaContents", "id", (*draw)[box].text());
            int64_t sum = 0;
            for (auto content : contents) sum += (*content)["probability"].number();
            if (!sum) continue;
            body += "<h2>" + (*draw)["count"].text() + "回召喚" +
                    (box == "fixedBoxId"s ? "　最後の一回" : "") + "</h2>\n<table>\n";
            for (auto content : contents) {
                string id = (*content)["contentId"].text();
                auto& unit = world_.row("character", id);
                auto& drawn = unit.isObject() ? unit : world_.row("equip", id);
                char percent[16];
                snprintf(percent, sizeof percent, "%.3f%%", 100.0 * (*content)["probability"].number() / sum);
                body += "<tr><td>" + drawn["rarity2"].text() + "<td>" + drawn["name"].text() + "<td>" +
                        percent + "</tr>\n";
            }
            body += "</table>\n";
        }
    return frame("提供割合", body);
}

string Pages::details(const string& gachaId) const {
    auto& gacha = world_.row("gachaInfo", gachaId);
    return frame(
        gacha["name"].text(), "<p>" + gacha["description"].text() +
                                  "</p>\n<p>すでに仲間になっている人物は、「記憶」20個にかわります。</p>\n");
}

optional<Pages::Page> Pages::get(const string& path, const string& gachaId) const {
    if (path == "Notice/GachaEmission") return Page{rates(gachaId), "text/html"};
    if (path == "Notice/GachaDetail") return Page{details(gachaId), "text/html"};
    auto file = files_.find(path);
    if (file == files_.end()) return {};
    stringstream text;
    text << ifstream(file->second).rdbuf();
    auto kind = file->second.extension();
    return Page{text.str(), kind == ".html" ? "text/html" : kind == ".css" ? "text/css" : "text/plain"};
}
