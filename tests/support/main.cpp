#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <string>

namespace {

int numberFrom(const char* variable, int usual) {
    const char* text = std::getenv(variable);
    return text ? std::atoi(text) : usual;
}

// Like the game itself: singletons are never taken down.
[[noreturn]] void leave(int result) {
    std::fflush(nullptr);
    std::_Exit(result);
}

// Each suite in a process of its own, for areas whose state lives as long as the process. A shard takes whole
// suites.
int runSuitesAlone() {
    const int shards = numberFrom("GTEST_TOTAL_SHARDS", 1), shard = numberFrom("GTEST_SHARD_INDEX", 0);
    unsetenv("GTEST_TOTAL_SHARDS");
    unsetenv("GTEST_SHARD_INDEX");
    const testing::UnitTest& all = *testing::UnitTest::GetInstance();
    int result = 0;
    for (int i = shard; i < all.total_test_suite_count(); i += shards) {
        const std::string suite = all.GetTestSuite(i)->name();
        std::fflush(nullptr);  // or each child says it again
        const pid_t child = fork();
        if (child == 0) {
            GTEST_FLAG_SET(filter, suite + ".*");
            leave(RUN_ALL_TESTS());
        }
        int status = 1;
        waitpid(child, &status, 0);
        if (status == 0) continue;
        std::printf("%s FAILED\n", suite.c_str());
        result = 1;
    }
    return result;
}

}  // namespace

int main(int argc, char** argv) {
    testing::InitGoogleMock(&argc, argv);
    setenv("TZ", "JST-9", 1);  // the game's dates are texts in this time zone
    leave(std::getenv("SUITES_ALONE") ? runSuitesAlone() : RUN_ALL_TESTS());
}
