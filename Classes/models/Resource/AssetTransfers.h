#pragma once

#include <functional>
#include <string>

// Fetches single files while the game goes on: a few at once, the others in the order they were asked for,
// and one at a time for each path. Main thread.
class AssetTransfers {
public:
    static constexpr int mostAtOnce = 8;

    // `transfer` runs on a thread of its own, `done` after it on the main thread.
    static void start(const std::string& path, const std::function<void()>& transfer,
                      const std::function<void()>& done);
};
