#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <map>
#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}

// Shows over everything how far the files are that a screen waits for, and takes every touch until they are
// there. There is one at most; it goes with its scene.
class ResourceDownloadingLayer : public engine::ColorLayer {
public:
    // A file begins, with its size in bytes; and has ended, well or not.
    static void show(const std::string& path, int size);
    static void hide(const std::string& path);
    static bool isShowing();

    ~ResourceDownloadingLayer() override;
    bool init() override;
    void onEnter() override;
    void onExit() override;

    void checkReachability();
    void updateDownloadProgress();

private:
    void add(const std::string& path, int size);
    void finish(const std::string& path);
    void remove();
    void stopTakingTouches();

    Drelm::Framework::UI::UILayer* layout = nullptr;
    RefPtr<engine::TouchListener> listener;
    std::map<std::string, int> pending;
    long long doneBytes = 0, totalBytes = 0;
};
