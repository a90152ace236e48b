#pragma once

#include <functional>
#include <string>

// Fetches single files while the game goes on: a few at once, the others in the order they were asked for,
// and one at a time for each path. Main thread.
class AssetTransfers {
public:
    static constexpr int mostAtOnce = 8;

    // `transfer` runs on a thread of its own, `done` after it on the main thread. One that answers false has
    // failed: it is tried again behind those that wait, so that a few silent files don't hold up all others.
    static constexpr int mostTries = 4;
    static void start(const std::string& path, const std::function<bool()>& transfer,
                      const std::function<void()>& done);

    // The sign over the screen that waits for a file of so many bytes
    // (View/Widget/ResourceDownloadingLayer.cpp).
    static void showSign(const std::string& path, int size);
    static void hideSign(const std::string& path);
};
