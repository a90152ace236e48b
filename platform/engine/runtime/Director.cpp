/*
 * Drives the program frame by frame and holds what the frames share: scheduler, events, actions,
 * view and scenes. stepFrame() delivers input, advances timers and then the scene change, draws if
 * the picture is needed, and only then releases pooled objects and saves settings. While paused,
 * input, releasing and saving go on, but time and drawing stand still. An end is only noted by
 * end() and carried out at the close of a step.
 */
#include "platform/engine/runtime/Director.h"

#include "platform/engine/action/ActionManager.h"
#include "platform/engine/base/ReleasePool.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/base/Thread.h"
#include "platform/engine/drawing/Renderer.h"
#include "platform/engine/drawing/Surface.h"
#include "platform/engine/drawing/TextureCache.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Application.h"
#include "platform/engine/runtime/Notice.h"
#include "platform/engine/runtime/SceneChanger.h"
#include "platform/engine/runtime/Scheduler.h"
#include "platform/engine/runtime/StatsDisplay.h"
#include "platform/engine/runtime/View.h"

#include <cassert>

namespace engine {

// Members are destroyed in reverse order, so scheduler and dispatcher outlast the scenes and the
// actions.
struct Director::State {
    Scheduler scheduler;
    std::unique_ptr<EventDispatcher> dispatcher = std::make_unique<EventDispatcher>();
    RefPtr<ActionManager> actions;
    RefPtr<View> view;
    SceneChanger scenes;
    double animationInterval = 1.0 / 60;
    double frameClock = 0;
    unsigned long totalFrames = 0;
    std::unique_ptr<StatsDisplay> stats;  // while shown
    bool paused = false;
    // The first is the request, the second says that the scene has been taken down.
    bool ending = false, over = false;
};

Director* Director::getInstance() {
    // Never destroyed: nodes and timer targets in static storage go after main has returned.
    static Director* director = [] {
        auto* fresh = new Director;
        // Called on the fresh object: getInstance() in here would enter the unfinished
        // initialisation of the static again.
        fresh->setActionManager(RefPtr<ActionManager>::adopt(new ActionManager));
        return fresh;
    }();
    return director;
}

Director::Director() : state(std::make_unique<State>()) {}
Director::~Director() = default;

View* Director::getView() const {
    return state->view;
}
void Director::setView(View* view) {
    state->view = view;
}

Size Director::getWinSize() const {
    return state->view ? state->view->getDesignSize() : Size();
}
Size Director::getWinSizeInPixels() const {
    return state->view ? state->view->getFrameSize() : Size();
}

void Director::setAnimationInterval(double seconds) {
    // Zero, negative and NaN leave the old interval in place.
    if (seconds > 0) state->animationInterval = seconds;
}
double Director::getAnimationInterval() const {
    return state->animationInterval;
}

void Director::pause() {
    state->paused = true;
}
void Director::resume() {
    state->paused = false;
}
bool Director::isPaused() const {
    return state->paused;
}
void Director::setDisplayStats(bool shown) {
    // Asking again for what is already set keeps the display and its counts.
    if (shown == isDisplayStats()) return;
    state->stats = shown ? std::make_unique<StatsDisplay>() : nullptr;
}
bool Director::isDisplayStats() const {
    return state->stats != nullptr;
}

Scene* Director::getRunningScene() const {
    return state->scenes.getRunning();
}
bool Director::isFading() const {
    return state->scenes.isFading();
}
void Director::runWithScene(Scene* scene) {
    replaceScene(scene);
}
void Director::replaceScene(Scene* scene) {
    assert(isMainThread());
    state->scenes.request(scene);
}
void Director::end() {
    state->ending = true;
}
bool Director::isRunning() const {
    return !state->over;
}

Scheduler* Director::getScheduler() const {
    return &state->scheduler;
}
EventDispatcher* Director::getEventDispatcher() const {
    return state->dispatcher.get();
}
ActionManager* Director::getActionManager() const {
    return state->actions;
}

// The game installs its own manager inside an action's callback. All managers share one list of actions, so
// the new one goes on from the next frame; that the game schedules it once more changes nothing.
void Director::setActionManager(ActionManager* manager) {
    if (!manager || manager == state->actions) return;
    // Before the assignment, which may drop the last reference to the old manager. Left scheduled,
    // it would step the shared actions a second time in each frame.
    if (state->actions) state->scheduler.unscheduleUpdate(state->actions.get());
    state->actions = manager;
    state->scheduler.scheduleUpdate(manager, Scheduler::prioritySystem, false);
}

double Director::frameClock() const {
    return state->frameClock;
}
unsigned long Director::getTotalFrames() const {
    return state->totalFrames;
}

void Director::stepFrame(float seconds) {
    assert(isMainThread());
    if (state->over) return;
    input::deliver();
    if (!state->paused) {
        // Read once, so a timer that changes the scale affects the next frame and not half of this
        // one. At scale 0.5 a frame of 0.02 s adds 0.02 to the frame clock, but gives timers and
        // scenes 0.01.
        float scale = state->scheduler.getTimeScale();
        state->frameClock += seconds;
        ++state->totalFrames;
        if (state->stats) state->stats->count(seconds);
        notice::count(seconds);
        state->scheduler.update(seconds * scale);
        state->scenes.step(seconds * scale, static_cast<float>(state->animationInterval) * scale);
        // Where nobody watches, only frames that become pictures need drawing.
        const bool isWatched = runSurface() && runSurface()->getWindow();
        // The ending frame is drawn without a window too, which leaves a picture for saveShot().
        if (isWatched || state->ending) drawFrame();
    }
    // Late in the step, so that autoreleased objects last through timers and drawing.
    ReleasePool::drain();
    SettingsStore::flushIfChanged();
    // The order matters: beforeEnd still sees the scene, taking it down can release more objects,
    // and their farewell may change settings, which are therefore written last.
    if (state->ending) {
        if (runOptions().beforeEnd) runOptions().beforeEnd();
        state->scenes.takeDown();
        ReleasePool::drainUntilEmpty();
        SettingsStore::flush();
        state->over = true;
    }
}

void Director::drawFrame() {
    Surface* surface = runSurface();
    if (!surface || !state->view) return;
    Size design = state->view->getDesignSize();
    // What is drawn later lies on top: scene, fade colour, notice, statistics. Without a scene the
    // rest is still drawn.
    surface->beginFrame(state->view->getViewport(), design);
    if (Scene* scene = getRunningScene()) scene->visit();
    Color4B cover = state->scenes.getCover();
    if (cover.a) {
        // Corners in the order lower left, lower right, upper left, upper right.
        Quad quad{{Vec2(0, 0), {}, cover},
                  {Vec2(design.width, 0), {}, cover},
                  {Vec2(0, design.height), {}, cover},
                  {Vec2(design), {}, cover}};
        Renderer::get().drawQuads(&quad, 1, nullptr, BlendFunc(), nullptr);
    }
    notice::draw(design);
    if (state->stats) state->stats->draw();
    surface->endFrame();
}

void Director::resetForTest() {
    // The scene goes first, while the actions, timers and listeners its nodes may use are still
    // there.
    state->scenes.takeDown();
    state->actions->removeAllActions();
    state->scheduler.clear();
    TextureCache::getInstance()->unbindAllImageAsync();
    ReleasePool::drainUntilEmpty();
    input::reset();
    notice::reset();
    state = std::make_unique<State>();
    // A new State has no action manager, and the next reset would dereference null.
    setActionManager(RefPtr<ActionManager>::adopt(new ActionManager));
}

}  // namespace engine
