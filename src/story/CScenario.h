// The script of a story: commands that CScenarioManager plays one after another.
#pragma once

#include "engine/Reflect.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// One command: its word and its arguments, as many as it needs.
struct CConvNode {
    std::string command, value, value2, value3, value4, value5, value6, value7, value8;

    std::string ToString() const;
    REFLECT(CConvNode, command, value, value2, value3, value4, value5, value6, value7, value8)
};

class CScenario {
public:
    std::string title, title2;
    std::vector<CConvNode> nodes;

    // None for a text that is no script; the log tells why.
    static std::optional<CScenario> createByJson(std::string_view jsonData);

    std::string ToString() const;
    REFLECT(CScenario, title, title2, nodes)
};
