/*
 * Keeps two stacks of screens, layers and overlays above them, of which only the current screen of
 * each is on the stage. A request fills a `Change`, and `begin` takes it if no other is under way.
 * It then passes through exit animation, consent to removal, the swap in `addLayer`, entry
 * animation and callback. The steps are joined by actions that the screens run, and `Step` keeps
 * them from running twice or getting lost. Touches are blocked throughout, except while a screen
 * is asked for its consent.
 */
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"

#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <string>
#include <utility>

namespace Quorvane {

using engine::Action;
using engine::CallFunc;
using engine::Director;
using engine::ScaleTo;
using engine::Sequence;

namespace {

constexpr int kBackdropZ = -10, kBackgroundZ = -1, kOverlayBackgroundZ = 5, kOverlayZ = 10;

HierarchicalScene* newest = nullptr;

HierarchicalScene::Delegate* delegateOf(Node* screen) {
    return dynamic_cast<HierarchicalScene::Delegate*>(screen);
}

// A screen that isn't there leaves the action to the running scene.
void runOn(Node* screen, Action* action) {
    // With no running scene either, the action is dropped unrun; if it carries a `Step`, that
    // one's destructor takes the change further.
    if (!screen) screen = Director::getInstance()->getRunningScene();
    if (screen) screen->runAction(action);
}

void scaleIn(Node* screen, Action* done) {
    if (!screen) return runOn(screen, done);
    screen->setScale(0);
    screen->runAction(Sequence::create(ScaleTo::create(0.12f, 1.1f), ScaleTo::create(0.04f, 1), done));
}

void scaleOut(Node* screen, Action* done) {
    if (!screen) return runOn(screen, done);
    screen->setScale(1);
    // Leaves the screen at scale 0, which matters when it comes back from the stack: `scaleIn` or
    // `addLayer` must enlarge it again.
    screen->runAction(Sequence::create(ScaleTo::create(0.04f, 1.1f), ScaleTo::create(0.12f, 0), done));
}

}  // namespace

// The white veil between layers and overlays. It takes the touches that the overlays leave.
class HierarchicalScene::OverlayBackground : public engine::ColorLayer {
public:
    static constexpr std::uint8_t kOpacity = 204;

    OverlayBackground() {
        initWithColor(engine::Color4B(255, 255, 255, kOpacity));
        setTouchMode(engine::TouchMode::oneByOne);
        setTouchEnabled(true);
    }
    void onEnter() override {
        ColorLayer::onEnter();
        setOpacity(0);
        runAction(engine::FadeTo::create(0.2f, kOpacity));
    }
};

// One request, from `begin` until its callback. Its lifetime is also the sign that it still
// counts: steps hold it weakly, so letting go of it disarms them. The references keep both screens
// alive after they have left stack and stage.
struct HierarchicalScene::Change {
    bool overlay = false;          // on the overlays' stack
    bool removesOutgoing = false;  // a pop or replace
    bool addsIncoming = false;     // to the stack: a push or replace
    bool clearsStack = false;
    bool returned = false;  // the incoming screen was there before
    RefPtr<Node> outgoing, incoming;
    bool animated = false;
    Callback callback;
};

// A change goes on in an action that a screen runs when it is ready. Where there are two to choose from, the
// first one run counts. When all were dropped unrun, the change goes on all the same.
class HierarchicalScene::Step {
public:
    Step(HierarchicalScene* scene, std::function<void()> ifDropped)
        : scene(scene), change(scene->change), ifDropped(std::move(ifDropped)) {}
    ~Step() {
        // The scene owns the change, so as long as the change lives the bare scene pointer is
        // good. That is why this is tested before the scene is used.
        if (taken || change.expired()) return;
        // The destructor may run while actions are being torn down, so the next step waits for the
        // scheduler. By then the change may be gone, hence the second test.
        auto later = [change = change, next = std::move(ifDropped)] {
            if (!change.expired()) next();
        };
        scene->getScheduler()->post(later);
    }
    void take(const std::function<void()>& next) {
        // The mark is set before `next` runs, so a second action finds the step taken. The
        // reference keeps the scene alive should a callback let go of it.
        if (std::exchange(taken, true) || change.expired()) return;
        RefPtr<HierarchicalScene> alive = scene;
        next();
    }

private:
    HierarchicalScene* scene;
    std::weak_ptr<Change> change;
    std::function<void()> ifDropped;
    bool taken = false;
};

HierarchicalScene::HierarchicalScene() {
    newest = this;
}

HierarchicalScene::~HierarchicalScene() {
    abandonChange();
    for (Node* layer : layers.nodes) layer->cleanup();
    if (newest == this) newest = nullptr;
}

// The scene is left for good. Its screens go at once, not when somebody lets go of it.
void HierarchicalScene::cleanup() {
    // Must come before the screens go: their dropped actions would otherwise push the change on.
    abandonChange();
    for (Stack* stack : {&overlays, &layers}) {
        if (stack->current) removeChild(stack->current);
        // The stack is emptied before its screens hear of it, so a screen that looks at the scene
        // from there finds none. The covered ones aren't children, and `Scene::cleanup` wouldn't
        // reach them.
        const Stack gone = std::exchange(*stack, Stack());
        for (Node* screen : gone.nodes) {
            screen->cleanup();
            screenGone(screen);
        }
    }
    Scene::cleanup();
}

HierarchicalScene* HierarchicalScene::currentScene() {
    return newest;
}

bool HierarchicalScene::init() {
    if (!Scene::init()) return false;
    addChild(engine::ColorLayer::create(engine::Color4B::white), kBackdropZ);
    return true;
}

void HierarchicalScene::onExit() {
    // The change ends here without its callback, and touches are free again.
    abandonChange();
    Scene::onExit();
}

// ---- What stands around the screens ----

void HierarchicalScene::setBackground(Node* node) {
    if (background) removeChild(background);
    background = node;
    if (node) addChild(node, kBackgroundZ);
}

void HierarchicalScene::addFloater(Node* node, int z) {
    addChild(node, z);
    floaters.pushBack(node);
}

void HierarchicalScene::removeFloater(Node* node) {
    // The scene may hold the last reference to the floater, and `removeChild` still needs it.
    RefPtr<Node> alive = node;
    floaters.eraseObject(node);
    removeChild(node);
}

// ---- Asking for a change ----

bool HierarchicalScene::pushLayer(Node* node, bool animated, const Callback& callback) {
    Change next;
    next.addsIncoming = true;
    next.incoming = node;
    return begin(std::move(next), animated, callback);
}

bool HierarchicalScene::popLayer(bool animated, const Callback& callback) {
    // The lowest layer can't be popped, as something has to stay on the stage. The lowest overlay
    // can: then nothing comes in.
    if (!getPreviousLayer() || !layers.current) return false;
    Change next;
    next.removesOutgoing = next.returned = true;
    next.incoming = getPreviousLayer();
    return begin(std::move(next), animated, callback);
}

bool HierarchicalScene::replaceLayer(Node* node, bool animated, bool clearStack, const Callback& callback) {
    Change next;
    next.removesOutgoing = next.addsIncoming = true;
    next.clearsStack = clearStack;
    next.incoming = node;
    return begin(std::move(next), animated, callback);
}

bool HierarchicalScene::pushOverlay(Node* node, bool animated, const Callback& callback) {
    Change next;
    next.overlay = next.addsIncoming = true;
    next.incoming = node;
    return begin(std::move(next), animated, callback);
}

bool HierarchicalScene::popOverlay(bool animated, const Callback& callback) {
    if (!overlays.current) return false;
    Change next;
    next.overlay = next.removesOutgoing = next.returned = true;
    next.incoming = getPreviousOverlay();
    return begin(std::move(next), animated, callback);
}

bool HierarchicalScene::replaceOverlay(Node* node, bool animated, bool clearStack, const Callback& callback) {
    Change next;
    next.overlay = next.removesOutgoing = next.addsIncoming = true;
    next.clearsStack = clearStack;
    next.incoming = node;
    return begin(std::move(next), animated, callback);
}

bool HierarchicalScene::begin(Change next, bool animated, const Callback& callback) {
    if (change || (next.addsIncoming && !next.incoming)) return false;
    // Overlays of an earlier layer change may still be waiting for their dismissal. They go now,
    // or the posted call would sweep away the new overlay with them.
    if (next.overlay && overlaysLeave) dismissOverlays();
    next.animated = animated;
    next.callback = callback;
    next.outgoing = next.overlay ? overlays.current : layers.current;
    change = std::make_shared<Change>(std::move(next));
    // Without animation and with immediate consent the whole change may be over here, its callback
    // included, before the caller sees the result.
    removeLayer();
    return true;
}

void HierarchicalScene::whenStill(Node* screen, std::function<void()> function) {
    if (!screen || !function) return;
    // The screen's own timers rest while it is off the stage and go with it.
    static unsigned long count = 0;
    const std::string key = "when still " + std::to_string(++count);
    // Looks again at each call of the timer, so the function never runs straight away, even if
    // nothing is changing.
    auto look = [screen, key, function = std::move(function)](float) {
        if (newest && newest->isChanging()) return;
        const std::function<void()> taken = function;  // the timer takes its own along
        // Unscheduling may destroy this function along with its key, so a copy of the key is
        // passed.
        screen->unschedule(std::string(key));
        taken();
    };
    screen->schedule(look, key);
}

// ---- The steps of a change ----

Action* HierarchicalScene::makeStep(void (HierarchicalScene::*next)()) {
    // Run or dropped, the action leads to the same next step; only the moment differs.
    auto go = [this, next] { (this->*next)(); };
    auto step = std::make_shared<Step>(this, go);
    return CallFunc::create([step, go] { step->take(go); });
}

// Starts the change, also for a push, where the outgoing screen only makes room. Overlays don't
// outlast a change of the layer below them.
void HierarchicalScene::removeLayer() {
    block();
    if (!change->overlay && overlays.current) {
        overlaysLeave = true;
        RefPtr<HierarchicalScene> alive = this;
        // Posted, so the overlays go after the current call. If `begin` dismisses them sooner, the
        // cleared flag makes this call do nothing.
        getScheduler()->post([alive] { alive->dismissOverlays(); });
    }
    if (!change->animated) return onExitEnd();
    Node *from = change->outgoing, *to = change->incoming;
    Action* done = makeStep(&HierarchicalScene::onExitEnd);
    if (auto* delegate = delegateOf(from))
        delegate->transitExit(from, to, done);
    else
        transitExit(from, to, done);
}

void HierarchicalScene::onExitEnd() {
    // A pushed-over screen stays on its stack and has nothing to consent to.
    if (!change->removesOutgoing) return addLayer();
    askToLeave(change->outgoing);
}

// The screen may ask the player first, so touches are free meanwhile.
void HierarchicalScene::askToLeave(Node* screen) {
    unblock();
    auto* delegate = delegateOf(screen);
    if (!delegate) return onRemoveCallback(false);
    auto cancel = [this] { onRemoveCallback(true); };
    auto proceed = [this] { onRemoveCallback(false); };
    // One step serves both answers, so only the first counts. If both actions are dropped unrun,
    // that is a refusal and the screen stays.
    auto step = std::make_shared<Step>(this, cancel);
    // While a stack is being cleared, the screen asked may be a covered one, yet the outgoing
    // screen is still passed: it is the one on the stage, where an action can run.
    delegate->removeFromStack(change->outgoing, change->incoming,
                              CallFunc::create([step, proceed] { step->take(proceed); }),
                              CallFunc::create([step, cancel] { step->take(cancel); }));
}

void HierarchicalScene::onRemoveCallback(bool cancelled) {
    block();
    Stack& stack = changingStack();
    if (cancelled) {
        // The refusing screen is on top and becomes the incoming one. Suppose A, B and C are to be
        // cleared for D: C agrees and is gone, B refuses, so B comes back and D is never added.
        change->incoming = stack.top();
        change->addsIncoming = false;
        change->returned = true;
    } else if (RefPtr<Node> gone = stack.top()) {
        stack.nodes.popBack();
        // One that takes its own place keeps its timers.
        if (gone != change->incoming) {
            gone->cleanup();
            screenGone(gone);
        }
        // Goes down the stack one consent at a time until it is empty or a screen refuses.
        if (change->clearsStack && stack.top()) return askToLeave(stack.top());
    }
    addLayer();
}

void HierarchicalScene::addLayer() {
    Stack& stack = changingStack();
    Node *leaving = stack.current, *arriving = change->incoming;
    if (leaving) {
        // The argument is true for a push, after which the screen stays on the stack.
        if (auto* delegate = delegateOf(leaving)) delegate->nodeDeactivated(!change->removesOutgoing);
        // Cleanup would end the screen's timers and actions. It is left out for a screen that is
        // only covered, or that comes straight back after a refusal.
        removeChild(leaving, change->removesOutgoing && leaving != arriving);
    }
    stack.current = arriving;
    // The last overlay has gone and nothing takes its place, so there is no entry to animate.
    if (change->overlay && !arriving) {
        onOverlayEnd(false);
        return onEnterEnd();
    }
    // One veil serves the whole stack of overlays, so it is made only for the first.
    if (change->overlay && !overlayBackground) {
        onOverlayBegin();
        RefPtr<OverlayBackground> veil = RefPtr<OverlayBackground>::adopt(new OverlayBackground);
        addChild(overlayBackground = veil, kOverlayBackgroundZ);
    }
    if (change->addsIncoming) stack.nodes.pushBack(arriving);  // before it enters: it may ask what lies below
    addChild(arriving, change->overlay ? kOverlayZ : arriving->getLocalZOrder());

    if (!change->animated) {
        // An earlier exit may have shrunk it to nothing.
        if (arriving->getScale() == 0) arriving->setScale(1);
        return onEnterEnd();
    }
    Action* done = makeStep(&HierarchicalScene::onEnterEnd);
    if (auto* delegate = delegateOf(arriving))
        delegate->transitEnter(change->outgoing, arriving, done);
    else
        transitEnter(change->outgoing, arriving, done);
}

void HierarchicalScene::onEnterEnd() {
    // Touches are free before the screen and the callback hear of the end. The change is still set
    // during `nodeActivated`, so a request made there is refused; one made in the callback is
    // accepted.
    unblock();
    if (auto* delegate = delegateOf(changingStack().current)) delegate->nodeActivated(change->returned);
    if (overlays.nodes.empty()) removeOverlayBackground();
    // The callback may ask for the next change.
    if (Callback done = std::exchange(change, nullptr)->callback) done();
}

void HierarchicalScene::abandonChange() {
    // Outstanding steps find their change expired and do nothing.
    change = nullptr;
    unblock();
}

// Needs a change under way; it doesn't test for one.
HierarchicalScene::Stack& HierarchicalScene::changingStack() {
    return change->overlay ? overlays : layers;
}

Node* HierarchicalScene::getOutgoingNode() const {
    return change ? change->outgoing.get() : nullptr;
}

Node* HierarchicalScene::getIncomingNode() const {
    return change ? change->incoming.get() : nullptr;
}

void HierarchicalScene::block() {
    // The flag lets a scene count as one interceptor, however often it blocks, and keeps begin and
    // end in pairs.
    if (!std::exchange(blocking, true)) TouchInterceptor::beginIntercept();
}

void HierarchicalScene::unblock() {
    if (std::exchange(blocking, false)) TouchInterceptor::endIntercept();
}

// ---- Overlays go with the layer below them ----

void HierarchicalScene::dismissOverlays() {
    // Whoever comes first, `begin` or the posted call, clears the flag and does the work. The
    // overlays aren't asked and don't animate.
    if (!std::exchange(overlaysLeave, false)) return;
    onOverlayEnd(true);
    if (overlays.current) removeChild(overlays.current);
    const Stack gone = std::exchange(overlays, Stack());
    for (Node* overlay : gone.nodes) {
        overlay->cleanup();
        screenGone(overlay);
    }
    removeOverlayBackground();
}

void HierarchicalScene::removeOverlayBackground() {
    if (overlayBackground) removeChild(overlayBackground);
    overlayBackground = nullptr;
}

// ---- How screens come and go by default ----

void HierarchicalScene::transitEnter(Node*, Node* to, Action* done) {
    scaleIn(to, done);
}

void HierarchicalScene::transitExit(Node* from, Node*, Action* done) {
    scaleOut(from, done);
}

void HierarchicalScene::Delegate::transitEnter(Node*, Node* to, Action* done) {
    scaleIn(to, done);
}

void HierarchicalScene::Delegate::transitExit(Node* from, Node*, Action* done) {
    scaleOut(from, done);
}

void HierarchicalScene::Delegate::removeFromStack(Node* removed, Node*, Action* proceed, Action*) {
    // Consents at once. The unused refusal is harmless, as the step they share has been taken.
    runOn(removed, proceed);
}

}  // namespace Quorvane
