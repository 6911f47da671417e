/*
 * Builds objects from small JSON layouts and checks the result: their places, fields, references,
 * handlers and scenes. Each test hands file texts to write, then loads them through Scenes or
 * makes them through Template. Two records are compared at the end: events holds what the
 * components' own methods report, in order of the calls, and logged holds what reaches the log.
 * Scenes, files and the log sink are shared by the whole program, so TearDown has to put them back
 * before the next test.
 */
#include "engine/OnlyOne.h"
#include "engine/World.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/scene/Written.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

std::string events;

class Text_ : public Component {
public:
    std::string text;
    REFLECT(Text_, text)
};

class Bell : public Component {
public:
    Event<> ring;
    Event<int> count;
    REFLECT(Bell, ring, count)
};

class Panel : public Component {
public:
    // This start value shows through when a file gives no usable number: "wide" is refused and 3
    // stays.
    int width = 3;
    Ref<Object> title;
    Ref<Text_> label;
    Template row;
    std::vector<Ref<Object>> marks;
    // Tells whether title was already bound when created ran: a reference bound later would be
    // reported as "without".
    void created() override { events += "created " + (title ? title->name() : "without") + ";"; }
    // Reported apart from created, so that "created title;" alone proves that loading does not
    // start a component yet.
    void start() override { events += "start;"; }
    // Open and Count stand in REFLECT beside the fields, and that is how a layout can name them as
    // handlers. One takes text and one a number, so both kinds of argument get tested.
    void Open(const std::string& page) { events += "open " + page + ";"; }
    void Count(int number) { events += "count " + std::to_string(number) + ";"; }
    REFLECT(Panel, width, title, label, row, marks, Open, Count)
};

// The number makes Manager<1> and Manager<2> separate types, so each claims its own OnlyOne and
// neither displaces the other.
template <int>
class Manager : public Component {
public:
    void created() override { OnlyOne<Manager>::claim(*this); }
};
class FirstManager : public Manager<1> {
    REFLECT(FirstManager)
};
class SecondManager : public Manager<2> {
    REFLECT(SecondManager)
};

class SceneTest : public testing::Test {
protected:
    void SetUp() override {
        events.clear();
        // The sink keeps a pointer to this fixture, so it must not stay set once the fixture is
        // gone.
        setLogSink([this](LogLevel, std::string_view line) { logged += std::string(line) + "\n"; });
    }
    void TearDown() override {
        World::clear();
        Template::forgetFiles();
        setLogSink({});
    }
    void write(const std::string& file, std::string_view text) { addWritten(file + ".json", text); }

    std::string logged;
};

TEST_F(SceneTest, UsesATemplateAndChangesWhatIsWrittenBesideIt) {
    write("templates/frame", R"({ "size": [100, 50], "Panel": { "width": 7, "title": "title" }, "children": [
        { "name": "title", "at": [0, 20], "children": [ { "name": "mark" } ] }, { "name": "close" } ] })");
    // A child whose name or path is already in the template changes that object, as "title" and
    // "title/mark" do. "more" matches nothing there and is added.
    write("scenes/home", R"({ "children": [
        { "name": "window", "use": "frame", "at": [5, 6], "Panel": { "label": "title" }, "children": [
            { "name": "title", "Text_": { "text": "よろず屋" } },
            { "name": "title/mark", "active": false },
            { "name": "more" } ] } ] })");
    Object* scene = Scenes::load("home");
    ASSERT_TRUE(scene);
    Object* window = scene->find("window");
    ASSERT_TRUE(window);
    EXPECT_EQ(window->size(), (Vec2{100, 50}));
    EXPECT_EQ(window->position(), (Vec3{5, 6}));
    // Two from the template, title and close, and one new, more.
    EXPECT_EQ(window->childCount(), 3);
    EXPECT_EQ(window->find("title")->position(), (Vec3{0, 20}));
    EXPECT_FALSE(window->find("title/mark")->isActive());
    const Panel& panel = *window->get<Panel>();
    // Writing label beside the use leaves the other Panel fields as the template set them.
    EXPECT_EQ(panel.width, 7);
    // The file gives just an object's name, and the reference finds the Text_ on it, though that
    // component is itself added by the scene and not by the template.
    EXPECT_EQ(panel.label->text, "よろず屋");
    EXPECT_EQ(events, "created title;"); // with its references, and inside the call
    EXPECT_EQ(logged, "");
}

TEST_F(SceneTest, BindsHandlersWithAndWithoutTheirOwnArgument) {
    // What follows the blank is a fixed argument, "shop" or 3. Without one, the handler receives
    // what the event is called with, here 12.
    write("scenes/home", R"({ "Panel": {}, "children": [ { "name": "bell", "Bell": {
        "ring": ["Panel.Open shop", "Panel.Count 3"], "count": "Panel.Count" } } ] })");
    const Bell& bell = *Scenes::load("home")->find("bell")->get<Bell>();
    // Loading has already reported the panel's created, which is not wanted in the comparison.
    events.clear();
    bell.ring();
    bell.count(12);
    EXPECT_EQ(events, "open shop;count 3;count 12;");
}

TEST_F(SceneTest, PlacesStretchedAndAnchoredObjects) {
    const Template page = Template::fromJson(Json::parse(R"({ "size": [200, 100], "children": [
        { "name": "bar", "stretch": "x", "anchor": "top", "pivot": "top", "size": [-20, 10] },
        { "name": "corner", "anchor": "bottom left", "scale": 2, "turn": 90 },
        { "name": "ground", "stretch": "both", "image": "panel" } ] })"),
        "page");
    Object* made = page.make();
    // On a stretched axis the written size is added to the parent's: 200 - 20 = 180. The other
    // axis keeps its own 10.
    EXPECT_EQ(made->find("bar")->size(), (Vec2{180, 10}));
    // The page lies around the origin, so its top edge is at 100 / 2 = 50, and the bar's pivot
    // sits on that edge.
    EXPECT_EQ(made->find("bar")->worldPosition(), (Vec3{0, 50}));
    EXPECT_EQ(made->find("corner")->worldPosition(), (Vec3{-100, -50}));
    EXPECT_EQ(made->find("ground")->size(), (Vec2{200, 100}));
    // Stretching follows the parent after the making too: 300 - 20 = 280.
    made->setSize({300, 100});
    EXPECT_EQ(made->find("bar")->size(), (Vec2{280, 10}));
}

TEST_F(SceneTest, NamesFileAndPlaceOfWhatIsBrokenAndGoesOn) {
    write("templates/torn", "{ \"size\": [1, 2]\n  \"at\": [0, 0] }");
    // Uses itself, so making it would never end unless the nesting is stopped somewhere.
    write("templates/endless", R"({ "children": [ { "name": "again", "use": "endless" } ] })");
    write("scenes/home", R"({ "children": [
        { "name": "a", "use": "torn" },
        { "name": "b", "Panel": { "width": "wide", "title": "nowhere", "depth": 3 }, "Pannel": {},
          "image": "unpainted" },
        { "name": "c", "at": [4, 5] },
        { "name": "d", "active": "no", "layer": "front", "children": { "name": "e" } } ] })");
    // One broken child must not cost the others: the scene still loads, and c, which stands after
    // two faulty ones, is at its place.
    Object* scene = Scenes::load("home");
    ASSERT_TRUE(scene);
    EXPECT_EQ(scene->find("c")->position(), (Vec3{4, 5}));
    EXPECT_EQ(scene->find("b")->get<Panel>()->width, 3);
    for (const char* part : {"resources/templates/torn.json: line 2", "home.json, a: no template \"torn\"",
             "home/b, Panel.width: expected a number", "home/b: no object \"nowhere\"",
             "home/d, active: expected true or false", "home/d, place: expected a number",
             "home.json, d, children: expected a list", "home/b, Panel.depth: no such field",
             "home/b, Pannel: no such component", "home.json, home/b: no picture \"unpainted\""})
        EXPECT_NE(logged.find(part), logged.npos) << part << " is missing in\n" << logged;
    // The endless template still gives an object, while a file that does not exist gives none.
    EXPECT_TRUE(Template("endless").make());
    EXPECT_FALSE(Template("missing").make());
    EXPECT_FALSE(Scenes::load("missing"));
    // A load that fails leaves the scene before it in place and active.
    EXPECT_EQ(Scenes::active(), scene);
}

TEST_F(SceneTest, MakesRowsFromTemplatesAndCopiesOfObjects) {
    write("templates/row", R"({ "name": "row", "at": [1, 2], "active": false, "Panel": {} })");
    // A Template field is written as the template's name, and a list of references as a list of
    // object names.
    write("scenes/home", R"({ "Panel": { "row": "row", "marks": ["mark"] },
        "children": [ { "name": "mark", "Text_": { "text": "!" } } ] })");
    Object* scene = Scenes::load("home");
    const Panel& panel = *scene->get<Panel>();
    // Without further arguments the row keeps the place and the inactive state from its file. The
    // call below passes true, which overrides the written "active": false.
    Object* row = panel.row.make(scene);
    EXPECT_EQ(row->position(), (Vec3{1, 2}));
    EXPECT_FALSE(row->isActive());
    EXPECT_TRUE(panel.row.make(scene, {3, 3}, true)->isActive());

    panel.marks[0]->setPosition({9, 9});
    panel.marks[0]->setRotation({0, 0, 30});
    // The copy takes over the present place and rotation, not those the file began with, along
    // with the component's text.
    Object* twin = copy(*panel.marks[0], scene);
    EXPECT_EQ(twin->position(), (Vec3{9, 9}));
    EXPECT_EQ(twin->rotation(), (Vec3{0, 0, 30}));
    EXPECT_EQ(twin->get<Text_>()->text, "!");
    // An object that code created has no layout to be made from again, so there is no copy.
    EXPECT_FALSE(copy(Object::create("by code"), scene));
}

TEST_F(SceneTest, ChangesScenes) {
    for (const char* name : {"title", "blank", "overlay", "menu"}) write("scenes/" + std::string(name), "{}");
    Object& manager = Object::create("manager", Scenes::load("title"));
    // Without this the manager would go with "title" when "blank" is loaded. It is checked further
    // down, after several changes.
    Scenes::keep(manager);
    Scenes::add("overlay");
    EXPECT_EQ(Scenes::names(), (std::vector<std::string>{"title", "overlay"}));

    Scenes::load("blank");
    Scenes::add("overlay");
    // Removing only takes effect in the next frame. The result is a question to be asked again:
    // false before World::frame, true after it.
    const Scenes::Done removed = Scenes::remove("blank");
    EXPECT_FALSE(removed());
    World::frame(0.1f);
    EXPECT_TRUE(removed());
    EXPECT_EQ(Scenes::active(), Scenes::at(0)); // in place of the removed one
    Scenes::add("menu");
    EXPECT_EQ(Scenes::names(), (std::vector<std::string>{"overlay", "menu"}));
    // Objects created without a parent go into the active scene, hence the path "menu/new" below.
    Scenes::setActive(*Scenes::at(1));
    EXPECT_EQ(Object::create("new").path(), "menu/new");
    EXPECT_TRUE(manager.isActive());
    // Two scenes are left, at 0 and 1, so an index past the end gives null.
    EXPECT_FALSE(Scenes::at(2));

    Scenes::load("title"); // in place of all
    EXPECT_EQ(Scenes::names(), std::vector<std::string>{"title"});
}

TEST_F(SceneTest, ManagersOutliveTheirScene) {
    write("scenes/title",
        R"({ "children": [ { "name": "a", "FirstManager": {} }, { "name": "b", "SecondManager": {} },
                                             { "name": "c", "Panel": {} } ] })");
    Scenes::load("title");
    const auto* first = OnlyOne<Manager<1>>::get();
    const auto* second = OnlyOne<Manager<2>>::get();
    ASSERT_TRUE(first && second);
    // Both managers leave the list of children while it is being built, and c behind them is still
    // created, exactly once.
    EXPECT_EQ(events, "created without;"); // moving the managers away passed nobody over
    Object* scene = Scenes::load("title");
    EXPECT_EQ(OnlyOne<Manager<1>>::get(), first);
    EXPECT_EQ(OnlyOne<Manager<2>>::get(), second);
    // The file brings a and b again, but the earlier managers hold their claims and the new ones
    // give way, which leaves c alone.
    EXPECT_EQ(scene->childCount(), 1);
}

} // namespace
