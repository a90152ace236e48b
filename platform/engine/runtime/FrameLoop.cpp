// Setting up, the frame loop, and the end.
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/Thread.h"
#include "platform/engine/drawing/Image.h"
#include "platform/engine/drawing/Surface.h"
#include "platform/engine/runtime/Application.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/WindowEvents.h"

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <thread>

namespace engine {

namespace {

// The application belongs to the caller of runToEnd(); the pointer is set from just before the
// launch until the run returns.
struct Run {
    RunOptions options;
    std::unique_ptr<Surface> surface;
    Application* application = nullptr;
};

// Never destroyed, like all of the layer's singletons.
Run& current() {
    static auto* run = new Run;
    return *run;
}

// Measures real frames and waits for the next one.
class FrameClock {
public:
    // The first frame, and the first after a pause, count one interval and never the time away.
    float nextFrame(double interval, bool afterPause) {
        Clock::time_point now = Clock::now();
        double seconds =
            started && !afterPause ? std::chrono::duration<double>(now - frameStart).count() : interval;
        started = true;
        frameStart = now;
        return static_cast<float>(seconds);
    }

    // Counts from the frame's start, so the work done is part of the interval: after 5 ms of work
    // in a 16.7 ms frame it sleeps about 11.7 ms. After a longer frame it returns at once.
    void waitForRest(double interval) const {
        std::this_thread::sleep_until(frameStart + std::chrono::duration_cast<Clock::duration>(
                                                       std::chrono::duration<double>(interval)));
    }

private:
    using Clock = std::chrono::steady_clock;

    // Holds no usable time until started is true.
    Clock::time_point frameStart;
    bool started = false;
};

}  // namespace

Application* Application::current() {
    // The qualification is needed: a plain current() would find this very method and call itself
    // without end.
    return engine::current().application;
}
const RunOptions& runOptions() {
    return current().options;
}
Surface* runSurface() {
    return current().surface.get();
}

// Marks the main thread before anything else, since the director asserts on it. Options are
// copied, so runOptions() doesn't depend on the caller's object.
bool prepare(const RunOptions& options) {
    setMainThread();
    Run& run = current();
    run.options = options;
    if (!options.dataDirectory.empty()) {
        std::error_code error;
        // With an error code instead of an exception; a folder that already exists is no error.
        std::filesystem::create_directories(options.dataDirectory, error);
        if (error) {
            log(LogPriority::error, "Application", "%s: %s", options.dataDirectory.c_str(),
                error.message().c_str());
            return false;
        }
        // Made absolute, so that a later change of the working directory doesn't move the data.
        Files::setWritablePath(std::filesystem::absolute(options.dataDirectory).string());
    }
    if (!options.assetsDirectory.empty()) Files::setAssetsPath(options.assetsDirectory);
    // The old surface goes before a new one is made, so the two never exist together.
    run.surface.reset();
    // A shot file is enough to ask for an offscreen surface, and offscreen wins even when headless
    // is false.
    bool offscreen = options.offscreen || !options.shotFile.empty();
    if (offscreen || !options.headless) {
        run.surface = Surface::create(offscreen ? Surface::Kind::offscreen : Surface::Kind::window,
                                      options.title, options.frameSize);
        if (!run.surface) return false;
        // The surface may come out in another size than asked for; runOptions() then reports the
        // real one.
        run.options.frameSize = run.surface->getPixelSize();
    }
    Director::getInstance();
    return true;
}

bool saveShot(const std::string& file) {
    RefPtr<Image> picture = runSurface() ? runSurface()->capture() : nullptr;
    if (picture && picture->saveToFile(file, false)) return true;
    log(LogPriority::error, "Application", "%s: the last frame can't be saved", file.c_str());
    return false;
}

int runToEnd(Application& application, const RunOptions& options) {
    if (!prepare(options)) return EXIT_FAILURE;
    if (options.beforeLaunch) options.beforeLaunch();
    // Set before the launch, so that Application::current() already answers inside onLaunch().
    current().application = &application;
    if (!application.onLaunch()) {
        log(LogPriority::error, "Application", "The launch failed");
        current().application = nullptr;
        return EXIT_FAILURE;
    }

    Director* director = Director::getInstance();
    SDL_Window* window = runSurface() ? runSurface()->getWindow() : nullptr;
    WindowEvents events(window, application);
    FrameClock clock;
    bool wasPaused = false;
    for (unsigned long frame = 1; director->isRunning(); ++frame) {
        double interval = director->getAnimationInterval();
        events.serve(director->isPaused() ? interval : 0);
        if (options.beforeFrame) options.beforeFrame(frame);
        // Asked for before the step, so this frame still runs in full and then ends the loop. With
        // frames = 3, steps 1, 2 and 3 run. Counting starts at 1, so 0 doesn't match at the start.
        if (frame == options.frames) director->end();
        // Uses the pause state from before the previous step; it is renewed only afterwards, so
        // the first frame after a pause doesn't count the time away.
        float seconds = clock.nextFrame(interval, wasPaused);
        wasPaused = director->isPaused();
        // A counted run gets the same step however fast the machine is, so its timers see equal
        // times in every run.
        director->stepFrame(options.frames ? 1.0f / 60 : seconds);
        // Only a counted run without a window skips the wait, and not while work is under way,
        // which needs real time to finish.
        if (window || !options.frames || WorkUnderWay::isAny()) clock.waitForRest(interval);
    }
    // The surface outlives the scene, so the last picture can still be read after the loop.
    bool saved = options.shotFile.empty() || saveShot(options.shotFile);
    current().application = nullptr;
    return saved ? EXIT_SUCCESS : EXIT_FAILURE;
}

void leave(int exitCode) {
    // _Exit() runs no destructors or exit handlers and need not flush streams, so output still
    // buffered is written here.
    std::fflush(nullptr);
    std::_Exit(exitCode);
}

}  // namespace engine
