#pragma once

#include "platform/engine/base/Geometry.h"
#include "platform/engine/base/RefPtr.h"

#include <memory>

namespace engine {

class ActionManager;
class EventDispatcher;
class Scene;
class Scheduler;
class View;

// The frame loop's master: time, the running scene, and access to scheduler, events and actions.
class Director {
public:
    static Director* getInstance();

    // Null until the launch handler makes one.
    View* getView() const;
    void setView(View* view);
    Size getWinSize() const;  // the design size
    Size getVisibleSize() const { return getWinSize(); }
    Vec2 getVisibleOrigin() const { return {}; }
    Size getWinSizeInPixels() const;
    float getContentScaleFactor() const { return 1; }

    void setAnimationInterval(double seconds);
    double getAnimationInterval() const;
    void pause();
    void resume();
    bool isPaused() const;
    void setDisplayStats(bool shown);
    bool isDisplayStats() const;

    // Null before the first scene is entered. A change happens after the frame's scheduler pass.
    Scene* getRunningScene() const;
    void runWithScene(Scene* scene);
    void replaceScene(Scene* scene);  // a scene, or a FadeTransition to one
    void end();
    // One scene fades into the next: no touch or key is delivered.
    bool isFading() const;

    Scheduler* getScheduler() const;
    EventDispatcher* getEventDispatcher() const;
    ActionManager* getActionManager() const;
    void setActionManager(ActionManager* manager);

    // The seconds of all frames so far, without the time-scale factor: what runs in real time counts by it.
    double frameClock() const;
    unsigned long getTotalFrames() const;

    // One frame with a given time and no waiting: input, scheduler, scene change, drawing, release pool,
    // settings.
    void stepFrame(float seconds);
    // The running scene once more, as it stands: for a picture, or a window that was uncovered while the
    // director is paused.
    void drawFrame();
    // False once `end` was called and the running scene has been taken down.
    bool isRunning() const;

    // For tests: takes down the scene and forgets timers, listeners, actions and view, as if freshly started.
    void resetForTest();

private:
    Director();
    ~Director();

    struct State;
    std::unique_ptr<State> state;
};

}  // namespace engine
