// Most slips of layout files are wrong names. These tests find them in the scenes and templates that ship.
#include "engine/file/Resources.h"
#include "engine/World.h"
#include "engine/scene/Template.h"
#include "engine/scene/Written.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <regex>
#include <set>

using namespace engine;

namespace {

std::vector<std::string> layoutFiles(const char* folder) {
    std::vector<std::string> paths;
    for (const Files::Path& file : Files::list(Resources::folder() / folder))
        if (file.extension() == ".json")
            paths.push_back(file.lexically_relative(Resources::folder()).string());
    return paths;
}

// What is logged while a file is built without running any hook.
std::string complaintsAbout(const std::string& path) {
    std::string complaints;
    setLogSink([&](LogLevel, std::string_view line) { complaints += std::string(line) + "\n"; });
    Template::fromFile(path).make(&World::root(), {}, false);
    World::clear();
    setLogSink({});
    return complaints;
}

// All paths that lead down from an object: "a", "a/b", "b".
void collectPaths(const Json& object, std::vector<std::string> above, std::set<std::string>& paths) {
    for (std::string& path : above) path += "/";
    above.emplace_back();
    for (const Json& child : object["children"].items()) {
        std::vector<std::string> here = above;
        for (std::string& path : here) paths.insert(path += child["name"].asText());
        collectPaths(child, here, paths);
    }
}

TEST(ResourcesTest, EveryLayoutFileHoldsWhatItSays) {
    for (const std::string& path : layoutFiles("scenes")) EXPECT_EQ(complaintsAbout(path), "");
    // What a template binds may stand above the place where it is made.
    const std::regex outside(".*(no object \"|nothing here has the component).*\n");
    for (const std::string& path : layoutFiles("templates"))
        EXPECT_EQ(std::regex_replace(complaintsAbout(path), outside, ""), "");
}

TEST(ResourcesTest, EveryPathThatCodeLooksUpIsOffered) {
    std::set<std::string> paths;
    for (const char* folder : {"scenes", "templates"})
        for (const std::string& file : layoutFiles(folder)) {
            const auto json = readWritten(file);
            paths.insert((*json)["name"].asText());
            collectPaths(*json, {}, paths);
        }

    // Objects that the code itself names count too.
    const std::regex named(R"re((?:Object::create|setName)\("([^"]+)")re");
    const std::regex lookedUp(R"re((?:->|\.|::)find(?:Anywhere)?\("([^-"\\][^"\\]*)"\))re");
    const std::regex otherFind("npos|end\\(\\)|[jJ]son|size_t");
    std::vector<std::pair<std::string, std::string>> wanted;
    for (const Files::Path& file : Files::list(Resources::folder().parent_path() / "src")) {
        const std::string place = file.lexically_relative(Resources::folder().parent_path()).string();
        // Their look-ups are of other things than objects.
        if (place.starts_with("src/engine/") || place.starts_with("src/net/operations/")) continue;
        std::istringstream lines(Files::read(file).value_or(""));
        std::string line;
        for (int number = 1; std::getline(lines, line); ++number) {
            for (std::sregex_iterator each(line.begin(), line.end(), named), end; each != end; ++each)
                paths.insert((*each)[1]);
            if (std::regex_search(line, otherFind)) continue;
            for (std::sregex_iterator each(line.begin(), line.end(), lookedUp), end; each != end; ++each)
                wanted.emplace_back(place + ":" + std::to_string(number), (*each)[1]);
        }
    }
    // Parts are named in the middle of longer calls.
    const std::regex part(R"re(parts::\w+\(\s*[^,"]+,\s*"([^"]+)"\s*[,)])re");
    for (const Files::Path& file : Files::list(Resources::folder().parent_path() / "src")) {
        const std::string text = Files::read(file).value_or("");
        for (std::sregex_iterator each(text.begin(), text.end(), part), end; each != end; ++each)
            wanted.emplace_back(
                file.lexically_relative(Resources::folder().parent_path()).string(), (*each)[1]);
    }
    EXPECT_FALSE(wanted.empty());
    for (const auto& [place, path] : wanted)
        EXPECT_TRUE(paths.contains(path)) << place << ": no scene or template offers \"" << path << "\"";
}

} // namespace
