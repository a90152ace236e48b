/*
 * Keeps a requested scene until the next step, which then swaps at once or starts a fade. A fade
 * has two halves, told apart by `fadeTarget`: while that is set the old scene is being covered, at
 * the half the scenes trade places, and afterwards the new one is uncovered. A `fadeDuration`
 * above 0 marks a fade as running, and input is blocked from its start to its end.
 */
#include "platform/engine/runtime/SceneChanger.h"

#include "platform/engine/event/Input.h"
#include "platform/engine/node/Scene.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr float kTolerance = 0.0001f;

}  // namespace

void SceneChanger::request(Scene* scene) {
    requested = scene;
}

void SceneChanger::step(float seconds, float frameInterval) {
    RefPtr<Scene> next = std::move(requested);
    if (next && isFading()) {
        auto transition = dynamic_cast<FadeTransition*>(next.get());
        if (fadeTarget) {
            // The old scene is still closing: the cover opens on the latest choice.
            fadeTarget = transition ? transition->getTarget() : next.get();
            // The clock runs on, and a transition asked for now gives only its target: its own
            // duration and colour are dropped.
            next = nullptr;
        } else {
            // The new scene already runs, so its entry is completed before it is replaced in turn.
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
    if (!isFading()) return;

    // With an interval of 1/60 s, an unseen fade moves on by 1/60 s even when the frame took 0.5
    // s.
    fadeElapsed += fadeUnseen ? std::min(seconds, frameInterval) : seconds;
    fadeUnseen = false;
    float half = fadeDuration / 2;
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
    // Lets go of the old scene before the new one enters, so that both need not be held in memory
    // during `onEnter`.
    old = nullptr;
    next->onEnter();
    next->onEnterTransitionDidFinish();
}

void SceneChanger::startFade(FadeTransition* transition) {
    fadeTarget = transition->getTarget();
    fadeDuration = transition->getDuration();
    fadeColor = transition->getFadeColor();
    fadeElapsed = 0;
    fadeUnseen = true;
    input::cancelAllTouches();
    input::setBlocked(true);
}

void SceneChanger::swapUnderCover() {
    // Time past the half is dropped: a fade of 1 s that swaps at 0.53 goes on from 0.5, where the
    // cover is fully closed.
    fadeElapsed = fadeDuration / 2;
    fadeUnseen = true;
    leaving = running;
    if (leaving) leaving->onExit();
    running = std::move(fadeTarget);
    running->onEnter();
}

void SceneChanger::finishFade() {
    fadeDuration = 0;
    if (RefPtr<Scene> old = std::move(leaving)) old->cleanup();
    input::setBlocked(false);
    // Holds the scene while its own callback runs, even if that clears `running`.
    RefPtr<Scene> entered = running;
    entered->onEnterTransitionDidFinish();
}

void SceneChanger::takeDown() {
    requested = nullptr;
    fadeTarget = nullptr;
    if (isFading()) input::setBlocked(false);
    fadeDuration = 0;
    if (RefPtr<Scene> old = std::move(leaving)) old->cleanup();
    if (RefPtr<Scene> last = running) {
        last->onExit();
        last->cleanup();
        running = nullptr;
    }
}

Color4B SceneChanger::getCover() const {
    if (!isFading()) return {0, 0, 0, 0};
    float half = fadeDuration / 2;
    // For a fade of 1 s, 0.25 s in: |0.25 - 0.5| / 0.5 = 0.5, so the cover is half closed and
    // alpha is 128.
    float closed = 1 - std::min(std::abs(fadeElapsed - half) / half, 1.0f);
    return Color4B(fadeColor, static_cast<std::uint8_t>(std::lround(closed * 255)));
}

}  // namespace engine
