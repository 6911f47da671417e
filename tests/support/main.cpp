// Runs the tests of a folder. A failed ASSERT ends the whole test, from within a helper too: its caller would go on
// with what isn't there, and a crash would hide all tests that come after.
#include <gtest/gtest.h>

namespace {

struct EndOfTest : testing::EmptyTestEventListener {
    void OnTestPartResult(const testing::TestPartResult& result) override {
        // An exception that has ended the test is reported without a file. Nobody would catch another one then.
        const bool isAssert = result.fatally_failed() && result.file_name();
        if (isAssert) throw testing::AssertionException(result);
    }
};

} // namespace

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    // The last listener, so that the failure has been printed when it throws.
    testing::UnitTest::GetInstance()->listeners().Append(new EndOfTest);
    return RUN_ALL_TESTS();
}
