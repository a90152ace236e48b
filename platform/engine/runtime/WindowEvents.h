#pragma once

#include "platform/engine/base/Geometry.h"

struct SDL_Window;
union SDL_Event;

namespace engine {

class Application;

// Turns what the window reports into life-cycle calls, touches, keys and text. Without a window it does
// nothing.
class WindowEvents {
public:
    WindowEvents(SDL_Window* window, Application& application);

    // Once a frame. While nothing is to be done, sleeps up to so many seconds until something happens.
    void serve(double sleepSeconds);

private:
    void serveOne(const SDL_Event& event);
    void serveWindow(int change);
    void serveKey(const SDL_Event& event);
    Vec2 toDesign(int x, int y) const;

    SDL_Window* window;
    Application& application;
    bool pressed = false;  // the left button, on the design area
};

}  // namespace engine
