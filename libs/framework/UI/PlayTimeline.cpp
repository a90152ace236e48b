/*
 * Ties a waiting function to a timeline so that it runs once. The function sits in a Once held by
 * the layer's timeline-end callback. A Watcher child reports when the layer leaves the scene, and
 * the destructor of Once covers the case that the callback itself is dropped.
 */
#include "libs/framework/UI/PlayTimeline.h"

#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <memory>
#include <utility>

namespace Drelm::Framework::UI {
namespace {

constexpr const char* kWatcher = "timeline watcher";

void runSoon(std::function<void()> function) {
    engine::Director::getInstance()->getScheduler()->post(std::move(function));
}

// Calls its function once, at the latest when nothing is left that could.
class Once {
public:
    explicit Once(std::function<void()> function) : function(std::move(function)) {}
    ~Once() { callSoon(); }
    void call() {
        // The member is emptied before the call, so that a second end arriving meanwhile finds
        // nothing to run.
        if (auto taken = std::exchange(function, nullptr)) taken();
    }
    void callSoon() {
        if (function) runSoon(std::exchange(function, nullptr));
    }

private:
    std::function<void()> function;
};

// Timelines stop without a word when their layer leaves the scene.
class Watcher : public Node {
public:
    bool init(const std::shared_ptr<Once>& watched) {
        once = watched;
        return true;
    }
    void onExit() override {
        Node::onExit();
        if (auto waiting = once.lock()) waiting->callSoon();
    }

private:
    std::weak_ptr<Once> once;  // the callback has it
};

}  // namespace

void playTimelineThen(UILayer* layer, const std::string& timeline, std::function<void()> done) {
    // The next branch calls it untested, and an empty std::function would throw.
    if (!done) done = [] {};
    if (!layer || !layer->hasTimeline(timeline)) {
        runSoon([layer = engine::RefPtr<UILayer>(layer), done = std::move(done)] {
            done();
            if (layer && layer->getRemoveByComplete()) layer->removeFromParent();
        });
        return;
    }
    auto once = std::make_shared<Once>(std::move(done));
    // An earlier wait on this layer ends here: its watcher goes, and its Once follows when the
    // callback is replaced.
    layer->removeChildByName(kWatcher);
    layer->addChild(engine::make<Watcher>(once), 0, kWatcher);
    layer->setTimelineEndCallback([layer, timeline, once](const std::string& ended) {
        if (ended != timeline) return;
        layer->removeChildByName(kWatcher);
        // If the watcher's exit has already posted the function, this does nothing.
        once->call();
    });
    layer->playTimeline(timeline);
}

}  // namespace Drelm::Framework::UI
