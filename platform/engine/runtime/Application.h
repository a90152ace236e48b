#pragma once

#include "platform/engine/base/Geometry.h"

#include <string>

namespace engine {

struct RunOptions {
    bool headless = true;        // no window, no drawing
    bool offscreen = false;      // headless, but frames are drawn and can be saved as pictures
    Size frameSize{640, 1136};   // pixels
    std::string assetsDirectory;
    std::string dataDirectory;
};

enum class Platform { android };

// The game derives its application from this and gets the life cycle's calls, all on the main thread.
class Application {
public:
    virtual ~Application() = default;

    virtual bool onLaunch() = 0;  // once, before the first frame; false ends the run
    virtual void onEnterBackground() {}
    virtual void onEnterForeground() {}
    virtual void onBecomeActive() {}
    virtual void onResignActive() {}

    // Always Android: the game then fixes its frame rate and font sizes as on a phone.
    static Platform platform() { return Platform::android; }
    static Application* current();
};

// Sets the layer up from the options without running a frame: folders, main thread, director. False: no window.
bool prepare(const RunOptions& options);
const RunOptions& runOptions();

// Runs the application to its end and leaves the process through std::_Exit.
[[noreturn]] void run(Application& application, const RunOptions& options);

}  // namespace engine
