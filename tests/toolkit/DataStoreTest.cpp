/*
 * Checks the dictionary that is read from JSON, asked for typed values by key, and written back.
 * Numbers and texts convert into each other through their written form, so the same entry can be
 * read as several types. Three outcomes must be kept apart: the default for an absent or null
 * entry, an exception for a value that does not fit, and no dictionary at all for a broken text.
 */
#include "toolkit/DataStore.h"

#include <gtest/gtest.h>

using Vel::DataRef;
using Vel::DataStore;

TEST(DataStore, ReadsValuesByTheirText) {
    const DataRef data =
        DataStore::fromJson(R"({"seven":7,"text":" 12 ","signs":"+-5","whole":7.0,"half":2.5,"yes":true,
        "TRUE":"true","none":null,"big":2147483648,"exponent":1e3,"huge":99999999999999999999,"endless":1.0e999,"one":1,
        "twice":1,"twice":2,"kanji":"\u3042"})");
    ASSERT_TRUE(data);
    EXPECT_EQ(data->Int("seven"), 7);
    EXPECT_EQ(data->Int("text"), 12);
    EXPECT_EQ(data->Int("whole"), 7);
    // A whole number loses its fraction when written, which is also why Int can read 7.0 while 2.5
    // throws.
    EXPECT_EQ(data->String("whole"), "7");
    EXPECT_THROW(data->Int("signs"), std::exception);
    EXPECT_THROW(data->Int("half"), std::exception);
    EXPECT_EQ(data->Float("half"), 2.5f);
    EXPECT_EQ(data->String("yes"), "True");
    EXPECT_TRUE(data->Bool("TRUE"));
    EXPECT_THROW(data->Bool("one"), std::exception);
    EXPECT_EQ(data->String("big"), "2147483648");
    EXPECT_THROW(data->Int("big"), std::exception);
    // An exponent or a number far too large gives 0, neither the default of 5 nor an exception.
    // 2147483648, just one beyond an int, throws instead.
    EXPECT_EQ(data->Int("exponent", 5), 0);
    EXPECT_EQ(data->Int("huge", 5), 0);
    EXPECT_EQ(data->Int("endless", 5), 0);
    EXPECT_EQ(data->Int("twice"), 2);
    EXPECT_EQ(data->String("kanji"), "あ");

    // A null entry exists, yet reads like a missing one: the default for plain values, an empty
    // reference for dictionaries and lists.
    EXPECT_TRUE(data->contains("none"));
    EXPECT_EQ(data->Int("none", 4), 4);
    EXPECT_EQ(data->String("missing", "x"), "x");
    EXPECT_FALSE(data->Data("none"));
    EXPECT_FALSE(data->List<Vel::Value>("none"));
}

TEST(DataStore, ReadsNestedDictionariesAndLists) {
    const DataRef data =
        DataStore::fromJson(R"({"a":{"b":1},"mixed":[1,"x",2.5],"empty":[],"rows":[{"c":3},null]})");
    ASSERT_TRUE(data);
    EXPECT_EQ(data->Data("a")->Int("b"), 1);
    // Asking a list for a dictionary gives nothing, whereas asking a dictionary for a list throws.
    EXPECT_FALSE(data->Data("mixed"));
    EXPECT_EQ(data->commaString("mixed"), "1,x,2.5");
    EXPECT_EQ(data->commaString("empty", "none"), "");
    EXPECT_EQ(data->commaString("missing", "none"), "none");
    // One element of another type spoils the whole typed list, while Value accepts mixed ones.
    EXPECT_THROW(data->List<std::string>("mixed"), std::exception);
    EXPECT_THROW(data->List<Vel::Value>("a"), std::exception);
    const auto rows = data->List<DataRef>("rows");
    ASSERT_EQ(rows->size(), 2u);
    EXPECT_EQ(rows->front()->Int("c"), 3);
    EXPECT_FALSE(rows->back());
}

TEST(DataStore, AnswersNoneForWhatIsNoObject) {
    for (const char* text :
        {"", "[1]", "3", "null", R"({"a" 1})", R"({"a":1)", R"({"a":nul})", R"({"a":x})", "{"})
        EXPECT_FALSE(DataStore::fromJson(text)) << text;
    // Nesting is limited, so that 200,000 brackets are refused and cannot exhaust the stack; 100
    // are still read.
    EXPECT_FALSE(DataStore::fromJson("{\"a\":" + std::string(200000, '[') + std::string(200000, ']') + "}"));
    EXPECT_TRUE(DataStore::fromJson("{\"a\":" + std::string(100, '[') + std::string(100, ']') + "}"));
    // The length of 10 keeps the three NUL characters, which a plain literal would lose.
    // Deciphered texts end like this.
    EXPECT_EQ(DataStore::fromJson(std::string("{\"a\":1}\0\0\0", 10))->Int("a"), 1);
}

TEST(DataStore, WritesWhatItReadsBack) {
    DataStore data{{"text", "あ\"\\\n\x7f/😀"}, {"flag", true}, {"float", 0.1f}, {"large", 1e20},
        {"none", nullptr}, {"list", Vel::Value::List{1, "a", 2.5}}};
    data.set("nested", std::make_shared<DataStore>(DataStore{{"long", std::int64_t(-5000000000)}}));
    EXPECT_EQ(data.toJson(),
        R"({"text":"\u3042\"\\\n\u007f/\ud83d\ude00","flag":true,"float":0.1,"large":1.0e+20,)"
        R"("none":null,"list":[1,"a",2.5],"nested":{"long":-5000000000}})");
    const DataRef back = DataStore::fromJson(data.toJson());
    EXPECT_EQ(back->String("text"), data.String("text"));
    EXPECT_EQ(back->Float("large"), 1e20f);
    EXPECT_EQ(back->toJson(), data.toJson());
}
