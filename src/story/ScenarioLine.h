// A line of dialogue as scripts write it: "speaker$name$text". What is missing is empty.
#pragma once

#include <string>
#include <string_view>

struct ScenarioLine {
    std::string speaker; // who of those on the stage speaks
    std::string name, text;
};

// With the player's name where the script leaves room for it, and with these line breaks.
ScenarioLine readScenarioLine(std::string_view value, std::string_view lineBreak);
