#pragma once

#include "platform/engine/base/Geometry.h"

#include <functional>
#include <string>

namespace engine {

class Surface;

struct RunOptions {
    bool headless = true;       // no window, no drawing
    bool offscreen = false;     // headless, but drawFrame() draws, for pictures
    Size frameSize{640, 1136};  // pixels
    std::string title;          // of the window
    std::string assetsDirectory;
    std::string dataDirectory;

    // Ends the run after so many frames of exactly 1/60 s, without a window as fast as they come. 0: runs on.
    unsigned long frames = 0;
    std::string shotFile;  // where to save the last frame; asks for `offscreen`

    // For the host. `beforeLaunch` finds director and scheduler in place; `beforeFrame` gets the frame's
    // number, from 1, and may fill the input queue; `becameActive` stands for the application's handler of
    // that name; `beforeEnd` comes after the last frame, with its scene still running.
    std::function<void()> beforeLaunch;
    std::function<void(unsigned long frame)> beforeFrame;
    std::function<void()> becameActive;
    std::function<void()> beforeEnd;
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

    // What the window system reports; tests call these too. Each does the layer's part and calls the handler,
    // and the application becomes active again with the first pass after its return.
    void enterBackground();
    void enterForeground();

    // Always Android: the game then fixes its frame rate and font sizes as on a phone.
    static Platform platform() { return Platform::android; }
    static Application* current();

private:
    bool inBackground = false;
};

// Sets the layer up from the options without running a frame: folders, main thread, director, window. False,
// with a log line, when one of them can't be had.
bool prepare(const RunOptions& options);
const RunOptions& runOptions();
// What frames are drawn on; null when nothing is.
Surface* runSurface();

// The last frame as a picture; false, with a log line, when nothing is drawn or the file can't be written.
bool saveShot(const std::string& file);

// Runs the application to its end. Returns the process's exit code.
int runToEnd(Application& application, const RunOptions& options);
// Leaves the process without destroying anything: workers may still use static data.
[[noreturn]] void leave(int exitCode);

}  // namespace engine
