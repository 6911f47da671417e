// Runs the tests of a folder. A failed ASSERT ends the whole test, from within a helper too: its caller would go on
// with what isn't there, and a crash would hide all tests that come after.
#include <gtest/gtest.h>

namespace {

struct EndOfTest : testing::EmptyTestEventListener {
    void OnTestPartResult(const testing::TestPartResult& result) override {
        if (result.fatally_failed()) throw testing::AssertionException(result);
    }
};

} // namespace

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new EndOfTest); // after the one that prints the failure
    return RUN_ALL_TESTS();
}
