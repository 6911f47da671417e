/*
 * Cuts the reading marks out of a text and shows each on a label of its own. rubyUpdate fills the
 * labels, and lateFrame places them anew in every frame; entry i of ruby_txt belongs to entry i of
 * ruby_d. Labels are made when first needed, then hidden and reused.
 */
#include "toolkit/text/ruby_text.h"

std::string ruby_text::rubyUpdate(std::string_view text) {
    RubyMarks marks = cut_ruby(text);
    ruby_d = std::move(marks.rubies);
    // The new text may have fewer marks than the last, so old labels must not stay visible.
    for (const auto& label : ruby_txt)
        if (label) label->setActive(false);
    for (std::size_t i = 0; i < ruby_d.size(); ++i) {
        if (!ruby_txt[i]) ruby_txt[i] = rubyLabelTemplate.make(&object());
        auto* label = ruby_txt[i] ? ruby_txt[i]->get<engine::Text>() : nullptr;
        if (!label) continue;
        ruby_txt[i]->setActive(true);
        label->color = rubyColor;
        label->fontSize = float(rubyFontSize);
        label->text = ruby_d[i].txt;
    }
    return std::move(marks.text);
}

// By then the text has been given its new words.
void ruby_text::lateFrame() {
    auto* text = object().get<engine::Text>();
    if (!text) return;
    // At a font size of 30 a label sits 24 above the middle between its first and last character.
    const float above = text->fontSize * 0.8f;
    for (std::size_t i = 0; i < ruby_d.size(); ++i) {
        if (!ruby_txt[i]) continue;
        const engine::Vec2 middle =
            (text->characterCenter(ruby_d[i].num1) + text->characterCenter(ruby_d[i].num2)) * 0.5f;
        ruby_txt[i]->setPosition(middle + engine::Vec2{0, above} - object().rect().center());
    }
}
