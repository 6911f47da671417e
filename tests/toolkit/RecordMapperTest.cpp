/*
 * Checks how JSON objects become records and records become JSON. REFLECT names the fields that
 * take part, and afterRead completes a record once they are filled. A value that does not fit
 * leaves its field alone and a bad row is left out, but a broken text throws, so one faulty entry
 * costs no more than itself.
 */
#include "toolkit/RecordMapper.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace {

enum class Colour { RED = 1, BLUE = 2 };

struct Part {
    std::string name;
    int16_t weight = 0;
    // Lists the fields for reading and writing alike; its order is the order in the written text.
    REFLECT(Part, name, weight)
};

struct Thing {
    std::string id;
    int hp = 0;
    float growth = 0;
    bool open = false;
    Colour colour{};
    Part main;
    std::vector<std::shared_ptr<Part>> parts;
    std::vector<std::string> tags;
    int64_t big = 0;
    // Not named in REFLECT, so it is neither read nor written, and only afterRead sets it.
    int derived = 0;

    void afterRead() {
        // Throwing here is how a record rejects itself; readRows then drops the row and goes on.
        if (id == "bad") throw std::runtime_error("a bad row");
        derived = hp * 2;
    }
    REFLECT(Thing, id, hp, growth, open, colour, main, parts, tags, big)
};

TEST(RecordMapper, FillsFieldsByNameAndCompletesTheRecord) {
    // The ids inside the unknown entry must not reach the record's own id, and __hp fills hp. The
    // last number is 2^53 + 1, which would lose its final digit on the way through a double.
    const Thing thing = *Vel::readRecord<Thing>(R"({
        "growth": 1.05, "unknown": {"id": [1, {"id": 2}]}, "__hp": 21, "id": "あ\n", "open": true, "colour": 2,
        "main": {"weight": 7, "name": "blade"}, "parts": [{"name": "a"}, {"name": "b", "weight": 300}],
        "tags": ["x", "y"], "big": 9007199254740993})");
    EXPECT_EQ(thing.id, "あ\n");
    EXPECT_EQ(thing.hp, 21);
    EXPECT_EQ(thing.derived, 42);
    EXPECT_EQ(thing.growth, 1.05f);
    EXPECT_TRUE(thing.open);
    EXPECT_EQ(thing.colour, Colour::BLUE);
    EXPECT_EQ(thing.main.name, "blade");
    ASSERT_EQ(thing.parts.size(), 2u);
    EXPECT_EQ(thing.parts[1]->weight, 300);
    EXPECT_EQ(thing.tags, (std::vector<std::string>{"x", "y"}));
    EXPECT_EQ(thing.big, 9007199254740993);
}

TEST(RecordMapper, TakesPlainValuesOfAnotherKindAndLeavesTheRest) {
    // Numbers and texts convert into each other, 1 counts as true and 2.0 as a whole number. Null,
    // or a number where a list belongs, changes nothing.
    const Thing thing = *Vel::readRecord<Thing>(
        R"({"id": 100, "hp": "12", "open": 1, "growth": null, "tags": 5, "big": 2.0})");
    EXPECT_EQ(thing.id, "100");
    EXPECT_EQ(thing.hp, 12);
    EXPECT_TRUE(thing.open);
    EXPECT_TRUE(thing.tags.empty());
    EXPECT_EQ(thing.big, 2);

    const Thing odd =
        *Vel::readRecord<Thing>(R"({"hp": "x", "big": 99999999999999999999, "id": {}, "open": "no",
                                                 "main": 3, "colour": 1})");
    // A text that is no number and a number beyond 64 bits leave the zero, and the fields after
    // them are still read.
    EXPECT_EQ(odd.hp, 0);
    EXPECT_EQ(odd.big, 0);
    EXPECT_EQ(odd.colour, Colour::RED);
}

TEST(RecordMapper, LeavesOutABadRowAndRefusesABrokenText) {
    // The row that throws and the 7, which is no object, are left out; two rows remain.
    const auto rows =
        Vel::readRows<Thing>(R"({"list": [{"id": "a"}, {"id": "bad"}, 7, {"id": "b", "hp": 1}]})", "list");
    ASSERT_TRUE(rows);
    ASSERT_EQ(rows->size(), 2u);
    EXPECT_EQ((*rows)[1].derived, 2);

    // A missing list gives no rows at all, whereas a list of the wrong kind or text after the end
    // throws.
    EXPECT_FALSE(Vel::readRows<Thing>(R"({"other": []})", "list"));
    for (const char* broken : {"", "x", "[]", R"({"list": 3})", R"({"list": [{"id": "a"})",
             R"({"list": [{"id" "a"}]})", R"({"list": []} x)"})
        EXPECT_THROW(Vel::readRows<Thing>(broken, "list"), std::exception) << broken;
}

TEST(RecordMapper, WritesInTheOrderOfDeclaration) {
    Thing thing{.id = "t", .hp = 3, .growth = 0.5f, .open = true, .colour = Colour::BLUE};
    thing.parts = {std::make_shared<Part>(Part{"p", 1})};
    thing.tags = {"x"};
    // Fields at their defaults are written too, and the enum goes out as its number.
    EXPECT_EQ(Vel::writeRecord(thing),
        R"({"id":"t","hp":3,"growth":0.5,"open":true,"colour":2,"main":{"name":"","weight":0},)"
        R"("parts":[{"name":"p","weight":1}],"tags":["x"],"big":0})");
}

} // namespace
