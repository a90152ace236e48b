/*
 * Makes scenes that fill the design size, and fades that only carry a target, a duration and a
 * colour. A fade skips init(), so it gets no content size.
 */
#include "platform/engine/node/Scene.h"

#include "platform/engine/base/Log.h"
#include "platform/engine/runtime/Director.h"

namespace engine {

Scene* Scene::create() {
    auto* scene = new Scene;
    if (!scene->init()) {
        delete scene;
        return nullptr;
    }
    scene->autorelease();
    return scene;
}

Scene::Scene() {
    // The position means the lower left corner, while scale and rotation work around the middle.
    ignoreAnchorPointForPosition(true);
    setAnchorPoint(Vec2(0.5f, 0.5f));
}

bool Scene::init() {
    setContentSize(Director::getInstance()->getWinSize());
    return true;
}

FadeTransition* FadeTransition::create(float seconds, Scene* scene, const Color3B& color) {
    if (!scene) {
        logAssertion("A fade without a scene to uncover");
        return nullptr;
    }
    auto* transition = new FadeTransition;
    transition->target = scene;
    transition->duration = seconds;
    transition->fadeColor = color;
    transition->autorelease();
    return transition;
}

}  // namespace engine
