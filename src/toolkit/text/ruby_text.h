// Small reading aids above the words of a text, beside it on its object. What they are is written in the
// text:
// "[漢字:かんじ]".
#pragma once

#include "engine/scene/Template.h"
#include "engine/text/Text.h"
#include "toolkit/RubyMarks.h"

#include <array>

class ruby_text : public engine::Component {
public:
    // Shows the aids of a text and returns the text without them, which the caller then gives to the Text.
    std::string rubyUpdate(std::string_view text);

    engine::Color rubyColor;
    int rubyFontSize = 14;
    engine::Template rubyLabelTemplate; // an object with a Text

    void lateFrame() override;
    REFLECT(ruby_text, rubyColor, rubyFontSize, rubyLabelTemplate)

private:
    std::array<engine::Ref<engine::Object>, RUBY_NUM> ruby_txt;
    std::vector<ruby_data> ruby_d;
};
