#include <gmock/gmock.h>

#include <cstdio>
#include <cstdlib>

int main(int argc, char** argv) {
    testing::InitGoogleMock(&argc, argv);
    setenv("TZ", "JST-9", 1);  // the game's dates are texts in this time zone
    int result = RUN_ALL_TESTS();
    // Like the game itself: singletons are never taken down.
    std::fflush(nullptr);
    std::_Exit(result);
}
