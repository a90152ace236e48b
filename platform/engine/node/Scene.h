#pragma once

#include "platform/engine/node/Node.h"

namespace engine {

// The root of what is shown: as large as the window.
class Scene : public Node {
public:
    static Scene* create();
    Scene();
    bool init() override;
};

// A change to a scene under a colour: closes over the old scene in the first half, uncovers the new one in
// the second. Handed to Director::replaceScene; it never becomes the running scene itself.
class FadeTransition : public Scene {
public:
    static FadeTransition* create(float seconds, Scene* scene, const Color3B& color = Color3B::black);

    Scene* getTarget() const { return target; }
    float getDuration() const { return duration; }
    Color3B getFadeColor() const { return fadeColor; }

private:
    RefPtr<Scene> target;
    float duration = 0;
    Color3B fadeColor;
};

}  // namespace engine
