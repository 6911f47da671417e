/*
 * Tests scrolling lists that show many items with few nodes, by reusing the nodes that leave the
 * view. The fixture opens a list from a template, gives it a node template and items, and lets a
 * frame pass so that they are laid out. Tests then move the content and read from the nodes which
 * numbers are shown, where they stand and how often they were refilled. Node sizes are chosen so
 * that a row takes 100 and a grid cell 135, with a view 700 high.
 */
#include "engine/World.h"
#include "engine/ui/ScrollView.h"
#include "shell/lists/CCardListView.h"
#include "shell/lists/CListView.h"
#include "toolkit/action/Steps.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// Shows a number, and counts how often it was given another one.
class NumberNode : public Component, public IListNode {
public:
    int number = -1, changes = 0;

    void UpdateData(const ListItem& item) override {
        // A refill with the same number is not counted, so changes shows how many nodes really got
        // another item. It starts at 1 after the first filling, as number begins at -1.
        if (const int next = *item.as<int>(); next != number) {
            number = next;
            ++changes;
        }
        // Kept even when the number is the same, since it may come from another record.
        item_ = item;
    }
    void Choose() { object().sendUp("SelectListNodeCallback", item_); }
    REFLECT(NumberNode)

private:
    ListItem item_;
};

class PooledListTest : public ::testing::Test {
protected:
    // Grows with each filling and is not emptied, so low indices mean the items of a test's first
    // filling and back() the newest one.
    std::vector<std::shared_ptr<int>> items;

    void TearDown() override { World::clear(); }

    // A view 700 high.
    template <class List>
    static List& open(const char* name) {
        Object& made = *Template(name).make();
        made.find("Scroll View")->setSize({690, 700});
        return *made.find("Scroll View")->get<List>();
    }

    void fill(PooledList& list, int count, const char* node) {
        list.resetListView();
        list.setListItemTemplate(Template::fromJson(Json::parse(node), "test"));
        for (int i = 0; i < count; ++i) list.AddListItemData(items.emplace_back(std::make_shared<int>(i)));
        // Nodes are filled during a frame, so the callers find the list ready to be looked at.
        World::frame(0.02f);
    }
    void fillRows(CListView& list, int count) {
        fill(list, count, R"({ "size": [600, 99], "NumberNode": {} })");
    }
    void fillGrid(CCardListView& grid, int count) {
        fill(grid, count, R"({ "size": [125, 125], "NumberNode": {} })");
    }

    static void scroll(PooledList& list, float to) {
        const Vec3 now = list.content->position();
        list.content->setPosition({now.x, to, now.z});
        for (int i = 0; i < 2; ++i) World::frame(0.0001f); // too short for the view to spring back
    }
    // "number at x y" of each node that is seen, by numbers.
    static std::string places(const PooledList& list) {
        // The map sorts by number, so the text does not depend on which node holds which item.
        std::map<int, Vec3> all;
        for (Object* node : list.contentParent->children())
            if (node->isActive()) all[node->get<NumberNode>()->number] = node->position();
        std::string text;
        for (const auto& [number, place] : all)
            text += std::to_string(number) + " at " + std::to_string(int(place.x)) + " " +
                    std::to_string(int(place.y)) + "\n";
        return text;
    }
    // Goes through the nodes in child order, with -1 for an inactive one. A list that moved on by
    // wrapping its nodes around still has to read in ascending order.
    static std::vector<int> numbers(const PooledList& list) {
        std::vector<int> all;
        for (Object* node : list.contentParent->children())
            all.push_back(node->isActive() ? node->get<NumberNode>()->number : -1);
        return all;
    }
    static int changes(const PooledList& list) {
        int all = 0;
        for (Object* node : list.contentParent->children()) all += node->get<NumberNode>()->changes;
        return all;
    }
};

TEST_F(PooledListTest, AListHasNoMoreNodesThanItsViewNeedsAndThoseInViewKeepTheirItems) {
    auto& list = open<CListView>("lists/list_view");
    fillRows(list, 1000);
    EXPECT_EQ(list.content->size().y, 100'000);
    // Seven rows of 100 fill the view, and an eighth covers the rows cut off at both edges while
    // scrolling.
    EXPECT_EQ(numbers(list), (std::vector{0, 1, 2, 3, 4, 5, 6, 7}));
    EXPECT_EQ(changes(list), 8);

    scroll(list, 350);
    EXPECT_EQ(numbers(list), (std::vector{3, 4, 5, 6, 7, 8, 9, 10}));
    // At 350 the first row is 350 / 100, rounded down to 3. Rows 3 to 7 keep their nodes and three
    // nodes take 8 to 10, which makes 8 + 3 = 11 changes.
    EXPECT_EQ(changes(list), 11) << "three nodes wrapped around";
    scroll(list, 90'050);
    EXPECT_EQ(numbers(list).front(), 900);
    scroll(list, 0);
    EXPECT_EQ(numbers(list), (std::vector{0, 1, 2, 3, 4, 5, 6, 7}));

    scroll(list, -60);
    // At -60 the first row would be -1, which has no item, so its node is inactive and still holds
    // its place in the order.
    EXPECT_EQ(numbers(list), (std::vector{-1, 0, 1, 2, 3, 4, 5, 6})) << "pulled beyond its beginning";
    scroll(list, 99'960);
    EXPECT_EQ(numbers(list), (std::vector{999, -1, -1, -1, -1, -1, -1, -1}));
}

TEST_F(PooledListTest, AListIsNeverSeenEmptyWhoeverFillsIt) {
    auto& list = open<CListView>("lists/list_view");
    fillRows(list, 8);
    // Works after the list has had its turn in the frame, so the list has to catch up within that
    // frame or it would be seen empty.
    auto& later = Object::create("later").add<Vel::Action>(); // its turn comes after the list's
    later.runAction(Vel::Callback::create(nobody, [&] {
        list.resetItemsList();
        list.AddListItemData(items[5]);
    }));
    World::frame(0.02f);
    EXPECT_EQ(numbers(list), (std::vector{5, -1, -1, -1, -1, -1, -1, -1}));
}

TEST_F(PooledListTest, ShortMovesOfAListWaitUntilTheyAddUp) {
    auto& list = open<CListView>("lists/list_view");
    fillRows(list, 20);
    scroll(list, 98);
    // The distance counts from the last position acted on, 98. At 102 it is 4 and nothing happens,
    // though row 0 has left the view; at 103 it is 5 and the nodes follow.
    for (const float to : {99.f, 100.f, 102.f}) {
        scroll(list, to);
        EXPECT_EQ(numbers(list).front(), 0) << to;
    }
    scroll(list, 103);
    EXPECT_EQ(numbers(list).front(), 1);
}

TEST_F(PooledListTest, AGridPutsFiveInARow) {
    auto& grid = open<CCardListView>("lists/card_list_view");
    fillGrid(grid, 7);
    // Seven rows of 135 cover the view of 700 at any offset, and with five in a row that makes 35
    // nodes.
    EXPECT_EQ(grid.contentParent->childCount(), 35);
    EXPECT_EQ(grid.content->size().y, 270);
    // Seven items need two rows, 270 high. Their centres lie 67.5 above and below the middle,
    // which places() cuts to 67.
    EXPECT_EQ(places(grid), "0 at -268 67\n1 at -133 67\n2 at 2 67\n3 at 137 67\n4 at 272 67\n"
                            "5 at -268 -67\n6 at -133 -67\n");
    fillGrid(grid, 0);
    EXPECT_EQ(places(grid), "");
    EXPECT_EQ(grid.content->size().y, 0);
}

TEST_F(PooledListTest, AFilledAnewGridStaysWhereItWasAndAListBeginsAtItsTop) {
    auto& grid = open<CCardListView>("lists/card_list_view");
    auto& list = open<CListView>("lists/list_view");
    fillGrid(grid, 200);
    fillRows(list, 200);
    // The casts give both pointers one type, without which the braced list could not be looped
    // over.
    for (PooledList* each : {static_cast<PooledList*>(&grid), static_cast<PooledList*>(&list)})
        scroll(*each, 1000);
    fillGrid(grid, 200);
    fillRows(list, 200);
    EXPECT_EQ(grid.content->position().y, 1000);
    // At 1000 the first row is 1000 / 135, rounded down to 7, and 7 * 5 = 35.
    EXPECT_EQ(numbers(grid).front(), 35);
    EXPECT_EQ(list.content->position().y, 0);
    EXPECT_EQ(numbers(list).front(), 0);
}

TEST_F(PooledListTest, ABuildFillsANodeAFrameAndSurvivesWhatInterruptsIt) {
    auto& grid = open<CCardListView>("lists/card_list_view");
    fillGrid(grid, 12);
    // All 35 nodes exist from the start, so those that are not inactive are the ones filled so
    // far.
    const auto seen = [&] { return 35 - int(std::ranges::count(numbers(grid), -1)); };
    int ends = 0;
    const auto build = [&] {
        fillGrid(grid, 0);
        for (int i = 0; i < 12; ++i) grid.AddListItemData(items[size_t(i)]);
        grid.UpdateContentAsync({nobody, [&] { ++ends; }});
    };
    build();
    // The first node is filled by the call itself and one more by each frame. After 11 frames all
    // 12 are there, and the twelfth frame reports the end.
    for (int i = 1; i <= 12; ++i) {
        EXPECT_EQ(seen(), i);
        EXPECT_EQ(ends, 0);
        World::frame(0.02f);
    }
    EXPECT_EQ(ends, 1);

    Object& view = grid.object();
    // Switching the view off and on, filling it anew and changing the node template all cut into a
    // build that has filled two nodes.
    const std::function<void()> interruptions[]{
        [&] { view.setActive(false), view.setActive(true); },
        [&] { fillGrid(grid, 12); },
        [&] {
            grid.setListItemTemplate(Template::fromJson(Json::parse(R"({ "size": [125, 125],
                  "NumberNode": {} })"),
                "test"));
        },
    };
    for (const auto& interrupt : interruptions) {
        build();
        World::frame(0.02f);
        interrupt();
        World::frame(0.02f);
        // After an interruption the rest is not built step by step: one frame later all items are
        // shown.
        EXPECT_EQ(seen(), 12);
        scroll(grid, 140);
        // At 140 the first row of five has left, and 12 - 5 = 7 items remain.
        EXPECT_EQ(seen(), 7) << "it follows again";
        scroll(grid, 0);
    }
    EXPECT_EQ(ends, 4) << "who waits for a build hears of its end in any case";

    view.setActive(false);
    build();
    build();
    // The ends of both builds are held back while the view is inactive, and both arrive in the
    // first frame after it is active again.
    EXPECT_EQ(ends, 4);
    view.setActive(true);
    World::frame(0.02f);
    EXPECT_EQ(ends, 6);
}

TEST_F(PooledListTest, AGridThatBecomesShorterIsSeenAtOnce) {
    auto& grid = open<CCardListView>("lists/card_list_view");
    fillGrid(grid, 200);
    scroll(grid, 4000);
    fillGrid(grid, 40); // 8 rows of 135
    // The content is now 8 * 135 = 1080 high, so the farthest offset is 1080 - 700 = 380. The
    // first row is 380 / 135, rounded down to 2, which begins with item 10.
    EXPECT_EQ(grid.content->position().y, 380);
    EXPECT_EQ(numbers(grid).front(), 10);
}

TEST_F(PooledListTest, AListGoesToAnItemAsFarAsItReaches) {
    auto& list = open<CListView>("lists/list_view");
    fillRows(list, 30);
    const auto goTo = [&](const ListItem& item) {
        list.ScrollToNode(item, false);
        return list.content->position().y;
    };
    EXPECT_EQ(goTo(items[4]), 400);
    // Row 29 begins at 2900, but 30 rows end at 3000, so the view stops at 3000 - 700 = 2300.
    EXPECT_EQ(goTo(items[29]), 2300);
    // Items are found by identity and not by value, so an unknown record leaves the list where it
    // is.
    EXPECT_EQ(goTo(std::make_shared<int>(4)), 2300) << "another record with the same value";
    list.ScrollToNode(items[0], true);
    for (int i = 0; i < 60; ++i) World::frame(0.02f);
    EXPECT_EQ(list.content->position().y, 0);
    EXPECT_EQ(numbers(list).front(), 0);

    fillRows(list, 3);
    // Three rows are lower than the view, so there is nowhere to go and the offset stays 0.
    EXPECT_EQ(goTo(items.back()), 0);
    for (int i = 0; i < 27; ++i) list.AddListItemData(items[size_t(i)]);
    // With the 27 added, this item is in row 29 of 30. No frame has passed since, so the target
    // must be worked out from the items and not from the last layout.
    EXPECT_EQ(goTo(items[26]), 2300) << "before the new ones were shown";
}

TEST_F(PooledListTest, ANodeReportsItsItemToItsList) {
    auto& list = open<CListView>("lists/list_view");
    fillRows(list, 3);
    ListItem chosen;
    list.SetSelectCallback({nobody, [&](const ListItem& item) { chosen = item; }});
    list.contentParent->child(2)->get<NumberNode>()->Choose();
    EXPECT_EQ(chosen, items[2]);
    // The item remembers its type, and asking for another one gives nothing.
    EXPECT_FALSE(chosen.as<float>());
}

TEST_F(PooledListTest, AListCanLieOnItsSide) {
    // The view is made inactive, so that the list has its content and contentParent before it
    // first becomes active.
    Object& view = *Template("lists/scroll").make(nullptr, {}, false);
    view.setSize({700, 200});
    auto& list = view.add<CListViewHorizontal>();
    list.content = view.find("Viewport/Content");
    list.contentParent = list.content->find("ContentParent");
    view.setActive(true);
    fill(list, 20, R"({ "size": [90, 90], "NumberNode": {} })");
    // A node of 90 takes 102 along the row, and 20 * 102 = 2040.
    EXPECT_EQ(list.content->size().x, 2040);
    const Vec3 now = list.content->position();
    // Content moves to the left here, so the offset is negative; 250 / 102, rounded down, makes
    // item 2 the first.
    list.content->setPosition({now.x - 250, now.y});
    for (int i = 0; i < 2; ++i) World::frame(0.0001f);
    EXPECT_EQ(numbers(list), (std::vector{2, 3, 4, 5, 6, 7, 8, 9}));
    EXPECT_EQ(list.contentParent->child(0)->position(), (Vec3{250, 0}));
}

} // namespace
