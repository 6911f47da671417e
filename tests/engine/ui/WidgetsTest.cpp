/*
 * Drives the UI widgets as a player would: Hand supplies fingers, wheel turns, keys and text,
 * App::frame lets the engine answer, and the tests then read the widgets and what their listeners
 * have heard. Time passes by the seconds given to App::frame, so a pause between two taps is a
 * frame of that length and not a wait. The fixture gives each test a canvas, and widgets made on
 * it without a position share its middle, where a later one covers an earlier one. Several tests
 * rely on that order of making.
 */
#include "engine/App.h"
#include "engine/World.h"
#include "engine/draw/Canvas.h"
#include "engine/steps/Hand.h"
#include "engine/touch/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/Column.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Place.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"

#include <SDL.h>
#include <gtest/gtest.h>

using namespace engine;

namespace {

class WidgetsTest : public testing::Test {
protected:
    WidgetsTest() : canvas(Object::create("canvas")) {
        // Input is reset before a test begins, so that a finger or focus of the test before has no
        // say in this one.
        Input::reset();
        canvas.add<Canvas>();
    }
    ~WidgetsTest() override { World::clear(); }

    // Puts a widget on the canvas. The Image comes before the widget, so it is already there when
    // the widget is added; tests reach it through the same object. The order of calls decides what
    // lies in front.
    template <class Widget>
    Widget& make(Vec2 at = {}, Vec2 size = {100, 100}) {
        Object& object = Object::create("widget", &canvas);
        object.setPosition(at);
        object.setSize(size);
        object.add<Image>();
        return object.add<Widget>();
    }
    // A tap is a drag of no length, so it takes the same seven frames, 0.14 seconds in all. Tests
    // about quick second taps count on it being that short.
    static void tap(const Component& widget) { drag(screenPoint(widget.object()), {}); }
    // The way is in screen coordinates and is covered in five equal steps with a frame after each:
    // {0, -100} moves the finger by 20 at a time. Widgets thus see a movement in progress and can
    // tell a drag from a tap, which a single leap would not show.
    static void drag(Vec2 from, Vec2 way) {
        Hand::press(1, from);
        App::frame(0.02f);
        for (int i = 1; i <= 5; ++i) {
            Hand::move(1, from + way * (float(i) / 5));
            App::frame(0.02f);
        }
        Hand::lift(1, from + way);
        App::frame(0.02f);
    }

    Object& canvas;
};

// The button carries a canvas of its own inside the fixture's canvas. The first tap aims through
// the outer canvas's view, the second through the button's own object; both have to hit, so the
// inner canvas must not shift what it holds.
TEST_F(WidgetsTest, AnswersWhereItIsShownInACanvasWithinACanvas) {
    Button& button = make<Button>({200, 300});
    button.object().add<Canvas>().order = 1;
    int clicks = 0;
    button.click.add(nobody, [&] { ++clicks; });
    drag(canvas.get<Canvas>()->view().toScreen({200, 300}), {});
    EXPECT_EQ(clicks, 1);
    tap(button);
    EXPECT_EQ(clicks, 2);
}

// Both buttons lie in the same place, with the cover in front. The first tap hides the cover, and
// a second one right after it must not fall through to the button below.
TEST_F(WidgetsTest, ASecondTapIsNotForWhatTheFirstHasUncovered) {
    Button &below = make<Button>(), &cover = make<Button>();
    int clicks = 0;
    below.click.add(nobody, [&] { ++clicks; });
    cover.click.add(nobody, [&] { cover.object().setActive(false); });
    const Vec2 place = screenPoint(cover.object());
    drag(place, {});
    drag(place, {});
    EXPECT_EQ(clicks, 0);
    // From here a click on the lower button brings the cover back, so the fourth tap meets the
    // cover again and hides it once more.
    below.click.add(nobody, [&] { cover.object().setActive(true); });
    drag(place, {}); // who goes on means it
    EXPECT_EQ(clicks, 1);
    drag(place, {});
    EXPECT_FALSE(cover.object().isActive());

    cover.object().setActive(true);
    // With 0.4 seconds between them, two taps are separate intentions: one removes the cover and
    // the next counts for the button below, which makes two clicks.
    App::frame(0.4f);
    drag(place, {});
    App::frame(0.4f);
    drag(place, {});
    EXPECT_EQ(clicks, 2);
}

// The first tap hits the front button, which hides itself and focuses the field. The second lands
// on the button below, and if it were taken as a press there, the field would lose its focus at
// once.
TEST_F(WidgetsTest, ASecondTapTakesNoFocusFromTheFieldThatTheFirstHasOpened) {
    InputField& field = make<InputField>({0, 200});
    Button &below = make<Button>(), &opens = make<Button>();
    opens.click.add(nobody, [&] {
        opens.object().setActive(false);
        field.focus();
    });
    for (int i = 0; i < 2; ++i) drag(screenPoint(below.object()), {});
    EXPECT_TRUE(field.hasFocus());
}

// Unusable means greyed and deaf to taps, disabled means deaf but with its look unchanged. In both
// states the click count stays at the 1 of the first tap.
TEST_F(WidgetsTest, AButtonTellsApartUnusableAndDisabled) {
    Button& button = make<Button>();
    Image& image = *button.object().get<Image>();
    int clicks = 0;
    button.click.add(nobody, [&] { ++clicks; });
    tap(button);
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(image.color, Color{}); // no trace of the pressed look
    // The finger is still down when the button is hidden, so no lift will reach it to undo the
    // pressed colour. Hiding has to restore the colour itself, or the button would come back
    // looking pressed.
    Hand::press(1, screenPoint(button.object()));
    App::frame(0.02f);
    EXPECT_NE(image.color, Color{});
    button.object().setActive(false); // with its dialog
    EXPECT_EQ(image.color, Color{});
    Hand::lift(1, {});
    App::frame(0.02f);
    button.object().setActive(true);

    button.setInteractable(false);
    EXPECT_LT(image.color->r, 1);
    tap(button);
    // The alpha changes while the button is grey. Becoming usable again must take back the tint
    // alone; putting back a whole remembered colour would undo the fade.
    image.color = image.color->withAlpha(0.5f); // fades meanwhile
    button.setInteractable(true);
    EXPECT_EQ(image.color, Color{}.withAlpha(0.5f));
    image.color = Color{};
    button.setEnabled(false);
    EXPECT_EQ(image.color, Color{});
    tap(button);
    EXPECT_EQ(clicks, 1);
}

// Turning on a toggle that is on tells nobody, and tapping the one that is on does not turn it
// off. When b goes on, a is heard going off first, so a listener never hears of two being on.
TEST_F(WidgetsTest, OneToggleOfAGroupIsOn) {
    ToggleGroup& group = canvas.add<ToggleGroup>();
    Toggle &a = make<Toggle>({-100, 0}), &b = make<Toggle>({100, 0});
    a.group = b.group = &group;
    std::string heard;
    a.changed.add(nobody, [&](bool on) { heard += on ? "a on;" : "a off;"; });
    b.changed.add(nobody, [&](bool on) { heard += on ? "b on;" : "b off;"; });
    a.setOn(true);
    a.setOn(true);
    tap(b);
    tap(b);
    EXPECT_EQ(heard, "a on;a off;b on;");
    EXPECT_TRUE(b.isOn() && !a.isOn());
}

// 7.4 is rounded to 7, and narrowing the range to 5 pulls the value down and tells the listener,
// hence 7 and then 5. The drag of 900 goes far past the left end of a slider 400 wide and stops at
// 0.
TEST_F(WidgetsTest, ASliderKeepsWholeStepsWithinItsEnds) {
    Slider& slider = make<Slider>({}, {400, 40});
    slider.whole = true;
    slider.setRange(0, 10);
    std::vector<float> heard;
    slider.changed.add(nobody, [&](float value) { heard.push_back(value); });
    slider.setValue(7.4f);
    slider.setRange(0, 5);
    drag(screenPoint(slider.object()), {-900, 0});
    EXPECT_EQ(heard.front(), 7);
    EXPECT_EQ(heard[1], 5);
    EXPECT_EQ(heard.back(), 0);

    Object& fill = Object::create("fill", &slider.object());
    slider.fill = &fill;
    slider.setValue(4);
    // A new range must move the fill though the value stays: 4 of 5 filled 0.8 of the width, 4 of
    // 8 fills 0.5.
    slider.setRange(0, 8);
    EXPECT_EQ(fill.anchorMax().x, 0.5f);
}

// Tapping opens the hidden list and makes a row from the template for each choice. The second row
// is tapped because its index, 1, differs from the 0 that heard starts with.
TEST_F(WidgetsTest, ADropdownClosesWithTheChoice) {
    Dropdown& dropdown = make<Dropdown>();
    Object& list = Object::create("list", &dropdown.object());
    list.setPosition({0, -200});
    list.setActive(false);
    dropdown.list = &list;
    dropdown.choices = {"a", "b"};
    dropdown.row =
        Template::fromJson(Json::parse(R"({ "size": [100, 40], "Image": {}, "Button": {} })"), "row");
    int heard = 0;
    dropdown.changed.add(nobody, [&](int value) { heard = value; });
    tap(dropdown);
    // Asserted rather than expected, since the next step uses the second row and would have
    // nothing to tap without it.
    ASSERT_EQ(list.childCount(), 2);
    tap(*list.child(1)->get<Button>());
    EXPECT_EQ(heard, 1);
    EXPECT_FALSE(list.isActive());
}

// The limit counts UTF-16 units, so a character outside the basic plane takes two of the five.
// Composed text stays out of the field's text until it is handed over or the field has to let go
// of it.
TEST_F(WidgetsTest, AnInputFieldTakesJapaneseUpToItsLimit) {
    InputField& field = make<InputField>();
    field.limit = 5;
    std::string last, ended;
    field.changed.add(nobody, [&](const std::string& text) { last = text; });
    field.ended.add(nobody, [&](const std::string& text) { ended = text; });
    tap(field);
    ASSERT_TRUE(field.hasFocus());
    Hand::compose("あさ");
    App::frame(0.1f);
    EXPECT_EQ(field.text(), ""); // still being composed
    Hand::type("朝𠮷");          // the second one counts twice
    App::frame(0.1f);
    Hand::key(SDLK_LEFT);
    App::frame(0.1f);
    // The caret now stands between the two characters, which take 1 + 2 units. Two of the three
    // new ones fit before the limit of 5, so the last is dropped and what stands behind the caret
    // is kept.
    Hand::type("日の出");
    App::frame(0.1f);
    EXPECT_EQ(last, "朝日の𠮷");
    Hand::key(SDLK_BACKSPACE);
    App::frame(0.1f);
    EXPECT_EQ(last, "朝日𠮷");
    Hand::key(SDLK_RETURN);
    App::frame(0.1f);
    EXPECT_EQ(ended, "朝日𠮷");
    EXPECT_FALSE(field.hasFocus());

    tap(field);
    Hand::compose("あ");
    App::frame(0.1f);
    // Hiding the field ends the composition, and its text is kept rather than lost: 1 + 1 + 2 + 1
    // units fill the limit exactly. Afterwards the field must still take focus and end as usual.
    field.object().setActive(false); // before it was ready
    field.object().setActive(true);
    EXPECT_EQ(field.text(), "朝日𠮷あ");
    tap(field);
    Hand::key(SDLK_RETURN);
    App::frame(0.1f);
    EXPECT_FALSE(field.hasFocus());
}

// In a plain field full-width letters, digits and signs become their ASCII forms, and both the
// long vowel mark and the minus sign become a hyphen. The kana has no such form and stays. The
// other field keeps the same input untouched.
TEST_F(WidgetsTest, APlainFieldTakesWhatIsTypedInFullWidth) {
    InputField &plain = make<InputField>({0, 200}), &name = make<InputField>({0, -200});
    plain.isPlain = true;
    for (InputField* field : {&plain, &name}) {
        tap(*field);
        Hand::type("！１９ー９−５Ａｚ～か");
        App::frame(0.1f);
    }
    EXPECT_EQ(plain.text(), "!19-9-5Az~か");
    EXPECT_EQ(name.text(), "！１９ー９−５Ａｚ～か");
}

// Ending a field takes over its unfinished text, but the input method may still deliver that text
// as typed when another field has the focus. The late copy has to be swallowed, yet the same words
// written by the player must be accepted.
TEST_F(WidgetsTest, WhatTheInputMethodHandsOverLaterStandsInNoOtherField) {
    constexpr std::string_view composed = "あさかぜ";
    InputField &first = make<InputField>({0, 200}), &second = make<InputField>({0, -200});
    // Leaves the composed text in the first field and the focus in the second, with the input
    // method's late copy still to come. Emptying both fields first lets each round start alike.
    const auto leaveUnfinished = [&] {
        first.setText("");
        second.setText("");
        tap(first);
        Hand::compose(composed);
        App::frame(0.1f);
        first.end();
        Hand::key(SDLK_LSHIFT); // no field hears it
        tap(second);
        EXPECT_EQ(first.text(), composed);
    };
    const auto typed = [&](std::string_view text) {
        Hand::type(text);
        App::frame(0.1f);
        return second.text();
    };
    leaveUnfinished();
    Hand::type("あさ"); // a long one comes in parts
    // The copy is matched piece by piece, so neither part shows. Once it has come whole, nothing
    // more is held back, and the next identical text stands.
    EXPECT_EQ(typed("かぜ"), "");
    EXPECT_EQ(typed(composed), composed); // now it is the player who writes it

    leaveUnfinished();
    // A new composition, or a letter key in the round after this one, shows that the player is
    // writing again. What follows is theirs even if it equals the text that was awaited; Shift
    // alone, pressed in each round, proves no such thing.
    Hand::compose("と");
    EXPECT_EQ(typed(composed), composed);

    leaveUnfinished();
    Hand::key(SDLK_t);
    EXPECT_EQ(typed(composed), composed);
}

// Goes through caret, marking and deletion in a field with a label and a caret. The label is 400
// wide and centred, so its text begins at x = -200, from where the places below are counted.
TEST_F(WidgetsTest, ANameCanBeWrittenAsOnAnyDesktop) {
    InputField& field = make<InputField>({}, {400, 100});
    Text& label = Object::create("text", &field.object()).add<Text>();
    label.object().setSize({400, 50});
    label.align = Anchor::MiddleLeft;
    // Otherwise the text would catch the taps meant for the field behind it.
    label.takesPointer = false;
    field.label = &label;
    Object& caret = Object::create("caret", &label.object());
    caret.setSize({2, 50});
    const Image& bar = caret.add<Image>();
    field.caret = &caret;
    const auto press = [](int key, int held = 0) {
        Hand::key(key, held);
        App::frame(0.1f);
    };
    const auto type = [](std::string_view text) {
        Hand::type(text);
        App::frame(0.1f);
    };
    tap(field);
    type("あい🦊\uFE0Fう"); // no font has the fox
    EXPECT_EQ(field.text(), "あいう");

    // Each character is as wide as the font is high.
    Hand::press(1, screenPoint(label.object(), {-200 + 1.7f * label.fontSize, 0}));
    App::frame(0.1f);
    Hand::lift(1, screenPoint(label.object(), {-200 + 1.7f * label.fontSize, 0}));
    App::frame(0.1f);
    type("え");
    EXPECT_EQ(field.text(), "あいえう");

    press(SDLK_a, KMOD_LCTRL);
    for (int i = 0; i < 10; ++i) { // the mark does not blink
        App::frame(0.1f);
        EXPECT_TRUE(caret.isActive());
    }
    // The caret object doubles as the mark. Four marked characters make it four font sizes wide,
    // with its centre two font sizes from the start of the text.
    EXPECT_NEAR(caret.size().x, 4 * label.fontSize, 1);
    EXPECT_NEAR(screenPoint(caret).x, screenPoint(label.object(), {-200 + 2 * label.fontSize, 0}).x, 1);
    EXPECT_LT(bar.color->a, 0.5f); // the text shows through
    type("🦊");                  // replaces nothing
    type("お");
    EXPECT_EQ(field.text(), "お");
    EXPECT_EQ(caret.size().x, 2);
    press(SDLK_a, KMOD_LCTRL);
    // An arrow key drops the mark and puts the caret at that end of it, so the next character goes
    // in front and replaces nothing.
    press(SDLK_LEFT);
    type("か");
    EXPECT_EQ(field.text(), "かお");
    for (const int key : {SDLK_BACKSPACE, SDLK_DELETE}) {
        type("か");
        press(SDLK_a, KMOD_LCTRL);
        press(key);
        EXPECT_EQ(field.text(), "");
    }

    // Text and keys of one frame have to be taken in the order they came. Were both texts taken
    // before the key, the backspace would remove the second character and leave the first.
    Hand::type("き"); // all within a frame
    Hand::key(SDLK_BACKSPACE);
    type("く");
    EXPECT_EQ(field.text(), "く");

    field.setText("け🦊"); // a stored name stays whole
    EXPECT_EQ(field.text(), "け🦊");
}

// Typing afterwards tells whether the text was marked: if it was, the new character replaces it,
// otherwise it joins it. Only two clicks close in time and place on the same field count as a
// double click.
TEST_F(WidgetsTest, ADoubleClickMarksTheWholeText) {
    InputField &name = make<InputField>({0, 200}, {400, 100}),
               &other = make<InputField>({0, -200}, {400, 100});
    for (InputField* field : {&name, &other}) {
        field->label = &Object::create("text", &field->object()).add<Text>();
        field->label->takesPointer = false;
    }
    struct Click {
        // The field is hit `way` to the right of its middle, and `rest` is the pause in seconds
        // after the click, on top of the frames of the tap itself.
        const InputField& field;
        float way = 0, rest = 0;
    };
    struct Case {
        const char* name;
        std::vector<Click> clicks;
        bool marks;
    };
    const Case cases[] = {
        {"double", {{name}, {name, 2}}, true},
        {"in two places", {{name}, {name, 60}}, false},
        {"slow", {{name, 0, 0.5f}, {name}}, false},
        {"in two fields", {{name}, {other}, {name}}, false},
    };
    for (const auto& [kind, clicks, marks] : cases) {
        // Ends the focus and restores the text, so that no mark or typed character of the case
        // before decides this one.
        name.end();
        name.setText("あい");
        for (const Click& click : clicks) {
            drag(screenPoint(click.field.object(), {click.way, 0}), {});
            App::frame(click.rest);
        }
        Hand::type("う");
        App::frame(0.1f);
        EXPECT_EQ(name.text() == "う", marks) << kind;
    }
}

// The middle field lies under a button made after it, so Tab passes over it to the third, and from
// there round to the first. Paste and Tab work within one frame, and the text typed after Tab goes
// to the new field.
TEST_F(WidgetsTest, TabLeadsToTheNextFieldThatCanBeReached) {
    setenv("SDL_VIDEODRIVER", "offscreen", 1); // it has the clipboard
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0);
    // The line break and the tab are dropped on pasting, as they have no place in a field of one
    // line.
    SDL_SetClipboardText("ABCD\n12\t34");
    InputField &id = make<InputField>({0, 200}), &covered = make<InputField>(),
               &pass = make<InputField>({0, -200});
    make<Button>();
    tap(id);
    Hand::key(SDLK_v, KMOD_LCTRL);
    App::frame(0.1f);
    // Marked as a whole, the text is replaced by the second paste and not doubled.
    Hand::key(SDLK_a, KMOD_LCTRL);
    Hand::key(SDLK_INSERT, KMOD_LSHIFT); // the same again
    Hand::key(SDLK_TAB);
    Hand::type("secret");
    App::frame(0.1f);
    EXPECT_EQ(id.text(), "ABCD1234");
    EXPECT_EQ(covered.text(), "");
    EXPECT_EQ(pass.text(), "secret");
    Hand::key(SDLK_TAB);
    App::frame(0.1f);
    EXPECT_TRUE(id.hasFocus() && !pass.hasFocus());
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

// The listener empties the field while the field is still telling of its change. The caret has to
// follow to the start, or the next character would be put at a place beyond the text. The empty
// text is too short to make the listener act again.
TEST_F(WidgetsTest, AnInputFieldsTextMayBeChangedByItsListener) {
    InputField& field = make<InputField>();
    field.changed.add(nobody, [&](const std::string& text) {
        if (text.size() > 2) field.setText("");
    });
    tap(field);
    Hand::type("abc");
    App::frame(0.1f);
    EXPECT_EQ(field.text(), "");
    Hand::type("d");
    App::frame(0.1f);
    EXPECT_EQ(field.text(), "d");
}

// The content hangs from the top edge, and 1000 in a view of 300 leaves positions from 0 at the
// top to 700 at the end. Upwards is positive, so dragging down at the top pulls it below 0.
TEST_F(WidgetsTest, AScrollViewSpringsBackToItsEnds) {
    ScrollView& view = make<ScrollView>({}, {200, 300});
    Object& content = Object::create("content", &view.object());
    content.setAnchors({0.5f, 1}, {0.5f, 1});
    content.setPivot({0.5f, 1});
    content.setSize({200, 1000});
    view.content = &content;
    const auto settle = [] {
        for (int i = 0; i < 300; ++i) App::frame(0.02f);
    };
    const Vec2 middle = screenPoint(view.object());

    drag(middle, {0, -100});
    EXPECT_LT(content.position().y, 0); // pulled beyond the top, but less than the finger
    EXPECT_GT(content.position().y, -100);
    settle();
    EXPECT_NEAR(content.position().y, 0, 0.01);

    drag(middle, {0, 100});
    Hand::press(1, middle); // catches it while it slides
    App::frame(0.02f);
    const float caught = content.position().y;
    settle();
    EXPECT_EQ(content.position().y, caught);
    // The first step, 20 upwards, is where the drag is recognised, and the content follows from
    // there: 100 - 20 = 80. The sideways 50 is ignored, as the view scrolls vertically.
    for (const float part : {0.2f, 1.f}) {
        Hand::move(1, middle + Vec2{50, 100} * part);
        App::frame(0.02f);
    }
    EXPECT_NEAR(content.position().y, caught + 80, 0.01); // it follows from where the drag was recognised
    EXPECT_EQ(content.position().x, 0);
    Hand::lift(1, middle);
    App::frame(0.02f);

    view.movement = ScrollView::Movement::Clamped;
    drag(middle, {0, 5000});
    EXPECT_EQ(content.position().y, 700);
    // The end moves with the size: 500 - 300 leaves 200. Content smaller than the view has no way
    // to go and returns to 0.
    content.setSize({200, 500}); // shrinks under it
    settle();
    EXPECT_EQ(content.position().y, 200);
    content.setSize({200, 100});
    settle();
    EXPECT_EQ(content.position().y, 0);
}

// Slider and button each fill one half of the content and are 100 wide in a view of 200. A finger
// 90 to the left of the middle therefore misses both and flings the list without touching them.
TEST_F(WidgetsTest, WhoCatchesAFlyingListPressesNothingInIt) {
    ScrollView& view = make<ScrollView>({}, {200, 300});
    Object& content = Object::create("content", &view.object());
    content.setSize({200, 3000});
    view.content = &content;
    Slider& slider = make<Slider>({}, {100, 1500});
    Button& button = make<Button>({}, {100, 1500});
    slider.object().setParent(&content);
    slider.object().setPosition({0, -750});
    button.object().setParent(&content);
    button.object().setPosition({0, 750});
    int clicks = 0;
    button.click.add(nobody, [&] { ++clicks; });
    const Vec2 middle = screenPoint(view.object()), beside = middle - Vec2{90, 0};

    // Brings the slider under the middle of the view. The tap there must merely stop the list; a
    // slider that took it would jump to a value of its own.
    content.setPosition({0, 750});
    drag(beside, {0, 100});
    drag(middle, {});
    EXPECT_EQ(slider.value(), 0);
    content.setPosition({0, -750});
    drag(beside, {0, 100});
    drag(middle, {});
    EXPECT_EQ(clicks, 0);
    drag(middle, {}); // now it stands
    EXPECT_EQ(clicks, 1);
    Hand::wheel(middle, -1);
    App::frame(0.02f);
    drag(middle, {}); // which glides, and doesn't fly
    EXPECT_EQ(clicks, 2);

    view.movement = ScrollView::Movement::Clamped;
    // The ends lie at (3000 - 300) / 2 = 1350 either way. A drag of 100 gets no further than
    // -1345, so it is the flight that carries the list into its end.
    content.setPosition({0, -1245});
    drag(beside, {0, -100});
    App::frame(0.4f);
    EXPECT_NEAR(content.position().y, -1350, 0.01);
    drag(middle, {}); // its end has stopped it
    EXPECT_EQ(clicks, 3);
}

// A notch scrolls by 120, and the frontmost list under the pointer takes it all. The pointer is
// moved by `way` from the middle: 200 up is outside the front list, which reaches 150, but inside
// the one behind, which reaches 300.
TEST_F(WidgetsTest, TheWheelScrollsTheFrontListUnderThePointer) {
    const auto makeList = [this](Vec2 size) -> ScrollView& {
        ScrollView& view = make<ScrollView>({}, size);
        Object& content = Object::create("content", &view.object());
        content.setAnchors({0.5f, 1}, {0.5f, 1});
        content.setPivot({0.5f, 1});
        content.setSize({200, 1000});
        view.content = &content;
        return view;
    };
    const ScrollView &behind = makeList({400, 600}), &front = makeList({200, 300});
    const auto turn = [&](Vec2 way, float notches) {
        Hand::wheel(screenPoint(front.object()) + way, notches);
        App::frame(0.02f);
        // Read right after the first frame, since this is what the lists have left of that turn;
        // the hundred frames that follow let the scrolling come to rest.
        const float left = Input::wheel();
        for (int i = 0; i < 100; ++i) App::frame(0.02f);
        return left;
    };
    EXPECT_EQ(turn({}, -2), 0); // nothing is left for what lies behind
    EXPECT_EQ(front.content->position().y, 240);
    EXPECT_EQ(behind.content->position().y, 0);
    turn({}, -100);
    EXPECT_EQ(front.content->position().y, 700); // the end
    turn({0, 200}, -1);
    EXPECT_EQ(behind.content->position().y, 120);
    EXPECT_EQ(turn({0, 400}, 1), 1); // for others

    // Content of 200 in a view of 100, both centred, can move 50 either way, so a single notch of
    // 120 already ends at -50.
    ScrollView& across = makeList({100, 1000});
    across.horizontal = true;
    across.vertical = false;
    turn({}, -1);
    EXPECT_EQ(across.content->position().x, -50); // onwards, to its end
}

// The inactive middle row takes neither height nor spacing: 8 + 40 + 10 + 40 + 5 = 103. The last
// row's centre lies 8 + 40 + 10 + 20 = 78 below the top edge.
TEST_F(WidgetsTest, AColumnPlacesItsActiveChildren) {
    Column& column = make<Column>();
    column.spacing = 10;
    column.top = 8;
    column.bottom = 5;
    for (int i = 0; i < 3; ++i) {
        Object& row = Object::create("row", &column.object());
        row.setSize({100, 40});
        row.setActive(i != 1);
    }
    column.arrange();
    EXPECT_EQ(column.object().size(), (Vec2{100, 103}));
    const Object& last = *column.object().child(2);
    EXPECT_EQ(last.position().y, -78);

    last.matrix(); // as whoever draws it asks
    const uint32_t places = last.placeChanges();
    column.arrange(); // as in each frame
    EXPECT_EQ(last.placeChanges(), places) << "it would be drawn anew";
}

} // namespace
