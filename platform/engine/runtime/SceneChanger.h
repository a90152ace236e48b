#pragma once

#include "platform/engine/base/Color.h"
#include "platform/engine/base/RefPtr.h"

namespace engine {

class FadeTransition;
class Scene;

// Decides which scene runs. Exactly one does at any time: the old one has left before the new one is entered,
// also in the middle of a fade. Knows nothing of timers and drawing.
class SceneChanger {
public:
    // Takes place at the next step; a later request in the same frame wins.
    void request(Scene* scene);
    // Once a frame, after the scheduler's pass. A frame longer than `frameInterval` counts as such an
    // interval while a fade has not been seen yet: scenes are slow to build.
    void step(float seconds, float frameInterval);
    // Leaves, cleans up and drops every scene at once.
    void takeDown();

    Scene* getRunning() const { return running; }
    bool isFading() const { return fadeDuration > 0; }
    // What lies over the running scene: alpha 0 outside fades.
    Color4B getCover() const;

private:
    void changeTo(Scene* scene);
    void startFade(FadeTransition* transition);
    void swapUnderCover();
    void finishFade();

    RefPtr<Scene> running, requested;
    RefPtr<Scene> fadeTarget;  // what the fade uncovers; null once it is running
    RefPtr<Scene> leaving;     // has left, but stays alive to the end of the fade
    float fadeDuration = 0, fadeElapsed = 0;
    Color3B fadeColor;
    bool fadeUnseen = false;
};

}  // namespace engine
