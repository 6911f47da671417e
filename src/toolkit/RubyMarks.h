#pragma once

#include <string>
#include <string_view>
#include <vector>

// A reading aid over a few characters of a text.
struct ruby_data {
    int num1, num2; // the first and the last character below it
    std::string txt;
    bool operator==(const ruby_data&) const = default;
};

struct RubyMarks {
    std::string text; // without the marks
    std::vector<ruby_data> rubies;
};

constexpr std::size_t RUBY_NUM = 10; // a text shows no more; further marks only lose their reading

// Takes the marks out of a text: "[漢字:かんじ]" becomes 漢字 with かんじ over it. What is no whole mark, or
// not yet, stays as it is.
RubyMarks cut_ruby(std::string_view text);
