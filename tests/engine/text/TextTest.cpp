/*
 * Checks how text is cut into characters, broken into lines, fitted to its box and painted. Most
 * tests read the layout back through characterCenter, whose index counts the characters of the
 * written text, tags and line breaks included. The boxes lie around the origin and a Japanese
 * character is as wide as the font size, so expected places can be worked out by hand. The
 * painting tests look at the brush's vertices or at pixels drawn off screen.
 */
#include "support/OffScreen.h"

#include "engine/draw/Brush.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/text/Characters.h"
#include "engine/text/Text.h"
#include "engine/text/TextMesh.h"
#include "engine/text/Typesetter.h"

using namespace engine;

namespace {

class TextTest : public OffScreen {
protected:
    // Aligned to the upper left at size 20, the first character of a 200 wide box has its centre
    // at -100 + 10 = -90.
    static Text& text(const std::string& content, Vec2 size = {200, 200}) {
        Object& object = Object::create("text");
        object.setSize(size);
        Text& made = object.add<Text>();
        made.text = content;
        made.fontSize = 20;
        made.align = Anchor::UpperLeft;
        return made;
    }
    // The characters of each line, as they stand one below the other.
    static std::vector<std::string> lines(Text& text) {
        std::vector<std::string> found;
        float height = 0;
        for (int i = 0; i < text.characterCount(); ++i) {
            const float y = text.characterCenter(i).y;
            // A jump in height of more than 5 begins a new line. Smaller differences within a line
            // are let pass, and lines at size 20 stand much further apart.
            if (found.empty() || std::abs(y - height) > 5) found.emplace_back();
            height = y;
            found.back() += std::to_string(i) + " ";
        }
        return found;
    }
};

TEST_F(TextTest, LinesBreakByTheJapaneseRules) {
    const struct {
        const char* what;
        const char* text;
        float width; // of ten-square characters each
        std::vector<std::string> lines;
    } cases[] = {
        {"a full stop pulls its character along", "あいうえ。", 80, {"0 1 2 ", "3 4 "}},
        {"an opening bracket goes with what follows", "あいう「え", 80, {"0 1 2 ", "3 4 "}},
        {"CR LF and LF are one break each", "あ\r\nい\nう", 200, {"0 1 2 ", "3 4 ", "5 "}},
        {"words stay whole", "あ abc", 40, {"0 1 ", "2 3 4 "}},
        {"a word that fits nowhere is cut", "WWWW", 45, {"0 1 ", "2 3 "}},
        {"a tag before it takes no line", "<size=20>WWWW", 45, {"0 1 2 3 4 5 6 7 8 9 10 ", "11 12 "}},
    };
    // A width of 80 holds four characters of 20. A full stop may not begin a line, so the fifth
    // place takes the character before it down too, leaving three and two. An opening bracket may
    // not end a line and moves down although it would fit.
    for (const auto& each : cases)
        EXPECT_EQ(lines(text(each.text, {each.width, 200})), each.lines) << each.what;
}

TEST_F(TextTest, CharactersAreFoundByTheirPlaceInTheText) {
    Text& plain = text("あいう");
    EXPECT_NEAR(plain.characterCenter(0).x, -90, 0.5f);
    // The third character begins 40 from the left edge: -100 + 40 + 10 = -50.
    EXPECT_NEAR(plain.characterCenter(2).x, -50, 0.5f);
    EXPECT_NEAR(plain.characterCenter(0).y, 90, 0.5f);
    // Tags count as characters and take no room.
    Text& tagged = text("<b>あ</b>いう");
    // Three for the opening tag, one character, four for the closing tag and two more make 10. The
    // last has index 9 and stands where it would without tags.
    EXPECT_EQ(tagged.characterCount(), 10);
    EXPECT_NEAR(tagged.characterCenter(9).x, -50, 0.5f);
    // An index past the end gives a zero vector.
    EXPECT_EQ(tagged.characterCenter(10), Vec2{});
    // A blank at a line's end does not push the rest out of the middle.
    Text& centered = text("あい う", {45, 200});
    centered.align = Anchor::UpperCenter;
    // The first line counts as 40 wide, so it begins at -20 and its first centre is at -10. With
    // the blank counted it would begin further left.
    EXPECT_NEAR(centered.characterCenter(0).x, -10, 0.5f);
}

TEST_F(TextTest, BestFitTakesTheLargestSizeThatFits) {
    Text& title = text("あいうえお", {100, 30});
    title.bestFit = true;
    title.minSize = 10;
    title.maxSize = 60;
    // Neighbouring centres are one font size apart, which makes the chosen size visible: 100 for
    // five characters is 20.
    EXPECT_NEAR(title.characterCenter(1).x - title.characterCenter(0).x, 20, 0.1f);
    // The width would now allow 100 and maxSize 60, but a line of 30 is all that fits the height.
    title.object().setSize({500, 30}); // now the height decides
    EXPECT_NEAR(title.characterCenter(1).x - title.characterCenter(0).x, 30, 0.1f);
    // When the two limits contradict each other, the maximum wins.
    title.maxSize = 8; // less than the minimum
    EXPECT_NEAR(title.characterCenter(1).x - title.characterCenter(0).x, 8, 0.1f);
    title.object().setSize({10, 10});
    // Five characters at the fontSize of 20, regardless of bestFit and the narrow box.
    EXPECT_EQ(title.preferredWidth(), 100); // of its own size, whatever fits

    Text& tagged = text("<size=40>あ</size>い", {90, 60}); // the sizes of tags grow with it
    tagged.bestFit = true;
    tagged.minSize = 10;
    tagged.maxSize = 60;
    // The tag asks for twice the fontSize, so at size s the line is 2s + s wide, and 90 gives s =
    // 30. The first character spans -45 to 15 and the second 15 to 45, with its centre at 30. Its
    // index is 9 + 1 + 7 = 17.
    EXPECT_NEAR(tagged.characterCenter(17).x, 30, 0.1f);
}

TEST_F(TextTest, TagsColourAndUnknownOnesAreShown) {
    const auto characters = charactersOf("a<color=#ff0000>b</color><x>", true, false);
    std::string shown;
    for (const Character& character : characters)
        if (character.kind == Character::Kind::Shown) shown += char(character.code);
    EXPECT_EQ(shown, "ab<x>");
    EXPECT_FALSE(characters[0].color);
    // Tags keep their entries in the list: a is 0, the 15 characters of the opening tag follow,
    // and b is 16.
    EXPECT_EQ(characters[16].code, U'b');
    EXPECT_EQ(characters[16].color, Color::rgb(0xff0000));
}

TEST_F(TextTest, BrokenBytesAreShownAsSuchAndSwallowNothing) {
    for (const char* broken : {"\xe3\x81", "\x81", "\xff", "\xf9\x80\x80\x80\x80", /* too long: */ "\xc0\xbc",
             "\xe0\x80\xbc", /* half a pair: */ "\xed\xa0\x80", /* beyond the last: */ "\xf4\x90\x80\x80"}) {
        // The z after the broken bytes shows whether decoding takes too much: a sequence cut short
        // must not use it as its missing byte.
        const auto characters = charactersOf(std::string(broken) + 'z', true, false);
        EXPECT_EQ(characters.front().code, U'\uFFFD') << broken;
        EXPECT_EQ(characters.back().code, U'z') << broken;
    }
}

TEST_F(TextTest, TheOutlineLiesBehindAllGlyphs) {
    Text& title = text("ABC");
    title.color = Color{1, 1, 1, 0.5f};
    title.outline = Outline{.copies = 12, .distance = 3, .color = Color{1, 0, 0, 1}, .fadesWithText = true};
    Brush brush;
    brush.moveTo({}, {{}, 1, {750, 1334}}, 1);
    title.paint(brush);
    // Four corners for each of 3 glyphs, in 12 outline copies and once for the text itself.
    ASSERT_EQ(brush.vertices.size(), 4u * 3 * 13);
    for (size_t i = 0; i < brush.vertices.size(); ++i) {
        // What is painted later covers what came before, so the copies have to come first. They
        // are red, without green, and the text is white.
        EXPECT_EQ(brush.vertices[i].color.g == 0, i < 4u * 3 * 12);
        // The outline's own alpha is 1, but fadesWithText multiplies it by the text's 0.5: 127.5,
        // rounded to 128.
        EXPECT_EQ(brush.vertices[i].color.a, 128);
    }
    EXPECT_NEAR(brush.vertices[0].position.x, brush.vertices[4 * 3 * 12].position.x + 3, 0.01f);
}

// Outlines are drawn between the pixels, where a glyph takes a share of what lies beside it on the card.
TEST_F(TextTest, NothingShinesThroughAtTheRimOfGlyphs) {
    Object& canvas = Object::create("canvas");
    canvas.add<Canvas>();
    Object& picture = Object::create("picture", &canvas);
    picture.setPosition({-300, 0});
    picture.setSize({40, 40});
    const TexturePtr white = Texture::create(40, 40);
    white->fill({255, 255, 255, 255});
    picture.add<Image>().sprite = Sprite::create(white);
    Screen::picture();

    Text& stroke = text("l");
    stroke.object().setParent(&canvas);
    stroke.fontSize = 40;
    const int y = 667 + 75;
    // The box is 200 wide around the canvas's middle at 375, so the search for the stem runs from
    // 275 up to 475.
    int left = 275;
    while (pixelAt(left, y).r == 0) ASSERT_LT(++left, 475);
    stroke.outline = Outline{.copies = 4, .distance = 0.75f, .color = Color{1, 1, 1, 1}};
    // An outline of 0.75 pixels reaches into the column next to the stem but not into the second
    // one, which has to stay black.
    EXPECT_GT(pixelAt(left - 1, y).r, 0);
    EXPECT_EQ(pixelAt(left - 2, y).r, 0);
}

TEST_F(TextTest, WorldTextsStandAroundTheirPlace) {
    TextMesh& mesh = Object::create("mesh").add<TextMesh>();
    mesh.text = "あい\nう";
    mesh.fontSize = 100; // one unit a character
    mesh.anchor = Anchor::LowerRight;
    // One unit a character and the lower right corner at the origin put the last character of each
    // line at -0.5. The break is index 2, so the lower line's character is 3.
    EXPECT_NEAR(mesh.characterCenter(1).x, -0.5f, 0.01f);
    EXPECT_NEAR(mesh.characterCenter(3).x, -0.5f, 0.01f);
    EXPECT_NEAR(mesh.characterCenter(3).y, 0.5f, 0.01f);
}

} // namespace
