/*
 * Checks two components that work on the Text beside them: LText sets colour, outline and fitting,
 * ruby_text places readings as child labels above the words.
 */
#include "engine/World.h"
#include "toolkit/text/LText.h"
#include "toolkit/text/ruby_text.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// The Text exists before the component under test is added, and a test sets its font size first,
// because LText takes its fitting sizes from it.
struct TextLookTest : testing::Test {
    ~TextLookTest() override { World::clear(); }
    Object& object = Object::create("text");
    Text& text = object.add<Text>();
};

TEST_F(TextLookTest, ColoursBringTheirOutline) {
    text.fontSize = 30;
    LText& look = object.add<LText>();
    EXPECT_EQ(*text.color, Color::rgb(0xfafadf));
    // Fitting starts out between half the font size and the full size, 15 to 30.
    EXPECT_TRUE(text.bestFit && text.minSize == 15 && text.maxSize == 30);

    look.SetFontColor(LText::WHITE_OUTLINE);
    EXPECT_EQ(*text.outline, (Outline{12, 3, Color::rgb(0x221816)}));
    look.SetFontColor(LText::PURE_WHITE_ffffff); // the last of the palette
    EXPECT_EQ(*text.color, Color{});
    EXPECT_EQ(text.outline->copies, 0);

    look.SetTextFit(false, 0, 0);
    EXPECT_TRUE(!text.bestFit && text.minSize == 10 && text.maxSize == 30);
}

TEST_F(TextLookTest, RubyStandsOverItsWords) {
    object.setSize({400, 100});
    // The pivot is the upper left corner, so the middle of the box lies 200 to the right and 50
    // down.
    object.setPivot({0, 1});
    text.fontSize = 20;
    ruby_text& ruby = object.add<ruby_text>();
    ruby.rubyLabelTemplate = Template::fromJson(Json::parse(R"({ "name": "ruby", "Text": {} })"), "ruby");

    text.text = ruby.rubyUpdate("今日は[晴天:せいてん]です");
    // The labels are looked at only after a frame has run. Seven characters of 20 make a line of
    // 140; the pair covers 60 to 100, and its middle at 80 is 10 right of the line's.
    World::frame(0.1f);
    EXPECT_EQ(*text.text, "今日は晴天です");
    const Object& label = *object.child(0);
    EXPECT_EQ(*label.get<Text>()->text, "せいてん");
    // The middle of the fourth and fifth of seven characters, 16 above the middle of the line.
    EXPECT_NEAR(label.worldPosition().x, object.worldPosition().x + 200 + 10, 1);
    EXPECT_NEAR(label.worldPosition().y, object.worldPosition().y - 50 + 16, 1);

    text.text = ruby.rubyUpdate("今日");
    // Without marks the label is kept but hidden.
    EXPECT_FALSE(label.isActive());
}

} // namespace
