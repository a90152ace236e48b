#pragma once

namespace engine {

// The main thread runs the frame loop. Until Application::run names it, it is the thread that loaded the
// library.
void setMainThread();
bool isMainThread();

// Lives while another thread computes or transfers something that the game waits for. Without a window frames
// come as fast as they can, but no faster than real ones meanwhile: else hours would pass on a screen that
// waits for a file.
class WorkUnderWay {
public:
    WorkUnderWay();
    ~WorkUnderWay();
    WorkUnderWay(const WorkUnderWay&) = delete;
    WorkUnderWay& operator=(const WorkUnderWay&) = delete;

    static bool isAny();

    // Lives while such a thread itself waits for the game to go on.
    class Break {
    public:
        Break();
        ~Break();
        Break(const Break&) = delete;
        Break& operator=(const Break&) = delete;
    };
};

}  // namespace engine
