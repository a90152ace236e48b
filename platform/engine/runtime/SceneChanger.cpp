#include "platform/engine/runtime/SceneChanger.h"

#include "platform/engine/event/Input.h"
#include "platform/engine/node/Scene.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr float kTolerance = 0.0001f;

}  // namespace

void SceneChanger::request(Scene* scene) { requested = scene; }

void SceneChanger::step(float seconds, float frameInterval) {
    RefPtr<Scene> next = std::move(requested);
    if (next && fade) {
        auto transition = dynamic_cast<FadeTransition*>(next.get());
        if (fadeTarget) {
            // The old scene is still closing: the cover opens on the latest choice.
            fadeTarget = transition ? transition->getTarget() : next.get();
            next = nullptr;
        } else {
            finishFade();
        }
    }
    if (next) {
        auto transition = dynamic_cast<FadeTransition*>(next.get());
        if (transition && transition->getDuration() > 0) {
            startFade(transition);
        } else {
            changeTo(transition ? transition->getTarget() : next.get());
        }
        return;
    }
    if (!fade) return;

    fadeElapsed += fadeUnseen ? std::min(seconds, frameInterval) : seconds;
    fadeUnseen = false;
    float half = fade->getDuration() / 2;
    if (fadeTarget) {
        if (fadeElapsed + kTolerance >= half) swapUnderCover();
    } else if (fadeElapsed + kTolerance >= half * 2) {
        finishFade();
    }
}

void SceneChanger::changeTo(Scene* scene) {
    RefPtr<Scene> next(scene), old = running;
    if (old) {
        old->onExit();
        old->cleanup();
    }
    running = next;
    old = nullptr;
    next->onEnter();
    next->onEnterTransitionDidFinish();
}

void SceneChanger::startFade(FadeTransition* transition) {
    fade = transition;
    fadeTarget = transition->getTarget();
    fadeElapsed = 0;
    fadeUnseen = true;
    input::cancelAllTouches();
    input::setBlocked(true);
}

void SceneChanger::swapUnderCover() {
    fadeElapsed = fade->getDuration() / 2;
    fadeUnseen = true;
    leaving = running;
    if (leaving) leaving->onExit();
    running = std::move(fadeTarget);
    running->onEnter();
}

void SceneChanger::finishFade() {
    fade = nullptr;
    if (RefPtr<Scene> old = std::move(leaving)) old->cleanup();
    input::setBlocked(false);
    RefPtr<Scene> entered = running;
    entered->onEnterTransitionDidFinish();
}

void SceneChanger::takeDown() {
    requested = nullptr;
    fadeTarget = nullptr;
    if (fade) input::setBlocked(false);
    fade = nullptr;
    if (RefPtr<Scene> old = std::move(leaving)) old->cleanup();
    if (RefPtr<Scene> last = running) {
        last->onExit();
        last->cleanup();
        running = nullptr;
    }
}

Color4B SceneChanger::getCover() const {
    if (!fade) return {0, 0, 0, 0};
    float half = fade->getDuration() / 2;
    float closed = 1 - std::min(std::abs(fadeElapsed - half) / half, 1.0f);
    Color3B color = fade->getFadeColor();
    return {color.r, color.g, color.b, static_cast<std::uint8_t>(std::lround(closed * 255))};
}

}  // namespace engine
