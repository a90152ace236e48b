/*
 * Keeps the tree of nodes, draws it and tells its members when they enter and leave the running
 * scene. Adding a child to a running node enters it at once; otherwise it waits until its parent
 * enters. Private functions mark each step before they call the virtual hook, and the base hooks
 * pass the step on to the children. Removal runs the exit hooks first and unlinks afterwards.
 * Since hooks may change the tree at any point, loops watch a change counter or work on a copy,
 * and parents are checked again after a hook.
 */
#include "platform/engine/node/Node.h"

#include "platform/engine/action/ActionManager.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/drawing/Program.h"
#include "platform/engine/drawing/Renderer.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/node/StageWatch.h"
#include "platform/engine/runtime/Director.h"

#include <atomic>

namespace engine {

namespace {

// Relaxed updates are enough, as the count orders no other memory.
std::atomic<int> liveNodes{0};

}  // namespace

Node* Node::create() {
    Node* node = new Node;
    if (!node->init()) {
        delete node;
        return nullptr;
    }
    node->autorelease();
    return node;
}

Node::Node() {
    liveNodes.fetch_add(1, std::memory_order_relaxed);
}

Node::~Node() {
    liveNodes.fetch_sub(1, std::memory_order_relaxed);
    if (runningActions) ActionManager::forgetTarget(this);
    getEventDispatcher()->nodeDestroyed(this);
    // A child that somebody else still references outlives this node and must not keep a pointer
    // to it.
    for (Node* child : children) child->parent = nullptr;
}

int Node::getLiveCount() {
    return liveNodes;
}

// ---- Look ----

void Node::setOpacity(std::uint8_t value) {
    opacity = value;
}

// Climbs until an ancestor doesn't cascade; that one and everything above it have no effect. The
// node's own flag isn't asked. Adding 127 rounds to nearest: 128 under a parent with 129 gives
// (16512 + 127) / 255 = 65, where plain division would give 64.
std::uint8_t Node::getDisplayedOpacity() const {
    unsigned shown = opacity;
    for (const Node* node = parent; node && node->cascadeOpacity; node = node->parent) {
        shown = (shown * node->opacity + 127) / 255;
    }
    return static_cast<std::uint8_t>(shown);
}

void Node::setColor(const Color3B& value) {
    color = value;
}

Color3B Node::getDisplayedColor() const {
    Color3B shown = color;
    auto tint = [](std::uint8_t a, std::uint8_t b) { return static_cast<std::uint8_t>((a * b + 127) / 255); };
    for (const Node* node = parent; node && node->cascadeColor; node = node->parent) {
        shown = {tint(shown.r, node->color.r), tint(shown.g, node->color.g), tint(shown.b, node->color.b)};
    }
    return shown;
}

void Node::setProgram(Program* value) {
    program = value;
}
Program* Node::getProgram() const {
    return program;
}

void Node::setUniform(const std::string& name, float value) {
    // Created with the first uniform, so getUniforms() returns null until then.
    if (!uniforms) uniforms = std::make_unique<UniformValues>();
    uniforms->entries[name] = {1, Vec2(value, 0)};
}

void Node::setUniform(const std::string& name, Vec2 value) {
    if (!uniforms) uniforms = std::make_unique<UniformValues>();
    uniforms->entries[name] = {2, value};
}

void Node::visit() {
    if (!visible) return;
    Renderer& renderer = Renderer::get();
    renderer.pushTransform(getNodeToParentTransform());
    // By index: drawing rarely changes the tree, but may.
    std::size_t i = 0;
    // The drawing order puts all children behind the parent at the front of the list, so one index
    // serves both loops. With local z of -1, 0 and 2 the first is drawn here, then the node
    // itself, then the other two.
    for (; i < children.size() && children[i]->isBehindParent(); ++i) children[i]->visit();
    draw();
    for (; i < children.size(); ++i) children[i]->visit();
    renderer.popTransform();
}

// ---- Tree ----

bool Node::isDrawnBefore(const Node* a, const Node* b) {
    // Equal nodes must compare false both ways; the binary search in reorder() depends on it.
    return a->globalZ != b->globalZ ? a->globalZ < b->globalZ : a->localZ < b->localZ;
}

// Puts a child at its place in the drawing order, last among equals.
void Node::reorder(Node* child) {
    auto last = std::find(children.begin(), children.end(), child);
    // The child must be in the list. Moving it to the end leaves the others sorted, which the
    // search needs. If the first of 0, 1, 2 changes to 1, the list becomes 1, 2, child, and then
    // 1, child, 2.
    std::rotate(last, last + 1, children.end());
    last = children.end() - 1;
    std::rotate(std::upper_bound(children.begin(), last, child, isDrawnBefore), last, children.end());
    ++childrenVersion;
}

void Node::setLocalZOrder(int z) {
    localZ = z;
    // Setting the value it already has still moves the node behind its equals.
    if (parent) parent->reorder(this);
}

void Node::setGlobalZOrder(float z) {
    globalZ = z;
    if (parent) parent->reorder(this);
}

void Node::addChild(Node* child) {
    if (child) {
        addChild(child, child->localZ);
    } else {
        logAssertion("Null was added to the node \"%s\"", name.c_str());
    }
}

void Node::addChild(Node* child, int z) {
    addChild(child, z, child ? child->tag : invalidTag);
}

void Node::addChild(Node* child, int z, const std::string& childName) {
    if (child) child->name = childName;
    addChild(child, z);
}

void Node::addChild(Node* child, int z, int childTag) {
    if (!child) {
        logAssertion("Null was added to the node \"%s\"", name.c_str());
        return;
    }
    // A loop of parents would leave walks up the tree, such as this one, without an end.
    for (const Node* node = this; node; node = node->parent) {
        if (node == child) {
            logAssertion("The node \"%s\" was added to itself or to its own descendant", child->name.c_str());
            return;
        }
    }
    // Leaving the old parent may drop the last other reference.
    RefPtr<Node> kept(child);
    // Without cleanup, so actions and timers survive the move. A child that is already here leaves
    // and enters again.
    if (child->parent) child->parent->detach(child, false);
    if (child->parent) return;  // its exit hook has found it another place

    child->tag = childTag;
    child->localZ = z;
    child->parent = this;
    ++childrenVersion;
    children.pushBack(child);
    // The rest is sorted, so comparing with the former last child is enough: 3 after 0, 5 has to
    // move, 7 would not.
    if (children.size() > 1 && isDrawnBefore(child, children[children.size() - 2])) reorder(child);

    // A node that is just entering its children comes to this one in turn.
    if (!running) return;
    child->enter();
    // The enter hook may have moved the child. If the transition is still going on,
    // onEnterTransitionDidFinish() reaches it later.
    if (child->parent == this && transitionFinished) child->finishEntering();
}

Node* Node::getChildByTag(int wanted) const {
    for (Node* child : children) {
        if (child->tag == wanted) return child;
    }
    return nullptr;
}

Node* Node::getChildByName(const std::string& wanted) const {
    for (Node* child : children) {
        if (child->name == wanted) return child;
    }
    return nullptr;
}

void Node::removeFromParentAndCleanup(bool cleanup) {
    if (parent) parent->removeChild(this, cleanup);
}

void Node::removeChild(Node* child, bool cleanup) {
    if (child && child->parent == this) detach(child, cleanup);
}

void Node::removeChildByTag(int wanted, bool cleanup) {
    removeChild(getChildByTag(wanted), cleanup);
}
void Node::removeChildByName(const std::string& wanted, bool cleanup) {
    removeChild(getChildByName(wanted), cleanup);
}

void Node::removeAllChildrenWithCleanup(bool cleanup) {
    RefPtr<Node> kept(this);
    // Detaching shortens the list, hence the copy. A child that a hook adds meanwhile stays.
    Vector<Node*> leaving = children;
    for (Node* child : leaving) {
        if (child->parent == this) detach(child, cleanup);
    }
}

void Node::detach(Node* child, bool cleanup) {
    // The hooks may drop the last reference to either.
    RefPtr<Node> kept(this), keptChild(child);
    // Comes before unlinking, so exit hooks still find their parent.
    child->leave();
    getEventDispatcher()->nodeSuspended(
        child);  // a tree outside the scene never entered, and so doesn't leave
    if (cleanup && child->parent == this) child->cleanup();
    if (child->parent != this) return;  // a hook has taken it away already
    child->parent = nullptr;
    ++childrenVersion;
    children.eraseObject(child);
}

void Node::cleanup() {
    stopAllActions();
    unscheduleAllCallbacks();
    if (children.empty()) return;
    Vector<Node*> all = children;
    for (Node* child : all) {
        if (child->parent == this) child->cleanup();
    }
}

// ---- Hooks ----

// The loops below call hooks that may add, remove and move children: after a change they look through the
// list again, and the children's own marks see to it that nobody is told twice.

void Node::enter() {
    if (entered) return;
    RefPtr<Node> kept(this);
    // Marked before the hook, so a nested call returns at once.
    entered = true;
    onEnter();
}

void Node::finishEntering() {
    if (!entered || finishTold) return;
    RefPtr<Node> kept(this);
    finishTold = true;
    onEnterTransitionDidFinish();
}

void Node::leave() {
    if (!entered) return;
    RefPtr<Node> kept(this);
    entered = finishTold = false;
    onExit();
}

void Node::onEnter() {
    entering = true;
    for (std::size_t i = 0; entering && i < children.size();) {
        unsigned version = childrenVersion;
        children[i]->enter();
        // After a change the index may point anywhere, so the loop starts over. If the second of
        // three children adds a sibling, the first two return at once and the third and the new
        // one enter.
        i = version == childrenVersion ? i + 1 : 0;
    }
    if (!entering) return;  // a child's hook has taken this node out of the scene, or out and in again
    entering = false;
    knownToScene = true;
    // A pause from before the entry ends here.
    pausedByCaller = false;
    wake();
    running = true;
    StageWatch::tell(this, true);
}

void Node::onEnterTransitionDidFinish() {
    // Set before the loop, so a child added by a hook during it is told by addChild().
    transitionFinished = true;
    for (std::size_t i = 0; transitionFinished && i < children.size();) {
        unsigned version = childrenVersion;
        children[i]->finishEntering();
        i = version == childrenVersion ? i + 1 : 0;
    }
}

void Node::onExit() {
    // Cleared first: this ends entry loops still under way further up the stack, and children
    // added during the exit don't enter.
    running = entering = transitionFinished = false;
    StageWatch::tell(this, false);
    suspend();
    for (std::size_t i = 0; i < children.size();) {
        unsigned version = childrenVersion;
        children[i]->leave();
        i = version == childrenVersion ? i + 1 : 0;
    }
}

}  // namespace engine
